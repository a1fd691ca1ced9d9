using System.Collections;
using System.Diagnostics;

namespace Hedgerow;

/// <summary>Measures named operations on the main thread and logs their duration. Does nothing while logging is off.</summary>
public static class StopwatchHelper
{
    static readonly Dictionary<string, long> Starts = [];

    public static void StartStopwatch(string name)
    {
        if (LogUtil.CanShowLog()) Starts[name] = Stopwatch.GetTimestamp();
    }

    /// <summary>A routine that runs another one and measures it.</summary>
    public static IEnumerator Timed(string name, IEnumerator steps)
    {
        StartStopwatch(name);
        yield return steps;
        StopStopwatch(name);
    }

    /// <summary>Stops a measurement, logs it and returns the milliseconds, or 0 if it was never started.</summary>
    public static double StopStopwatch(string name)
    {
        if (!LogUtil.CanShowLog() || !Starts.Remove(name, out long start)) return 0;
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        LogUtil.Log($"{name} took {milliseconds:0} ms");
        return milliseconds;
    }
}
