using System.Collections;
using System.Diagnostics;

namespace Hedgerow;

/// <summary>Times named stretches of work on the main thread and reports them in the log.</summary>
public static class StopwatchHelper
{
    static readonly Dictionary<string, long> Starts = [];

    public static void StartStopwatch(string name)
    {
        Starts[name] = Stopwatch.GetTimestamp();
    }

    /// <summary>A routine that times another one.</summary>
    public static IEnumerator Timed(string name, IEnumerator steps)
    {
        StartStopwatch(name);
        yield return steps;
        StopStopwatch(name);
    }

    /// <summary>Ends a stretch, reports it and returns its milliseconds; 0 for one that never began.</summary>
    public static double StopStopwatch(string name)
    {
        if (!Starts.Remove(name, out long start)) return 0;
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        LogUtil.Log($"{name} took {milliseconds:0} ms");
        return milliseconds;
    }
}
