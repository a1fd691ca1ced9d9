using System.Collections;
using System.Diagnostics;

namespace Hedgerow;

/// <summary>Times named stretches of work on the main thread and reports them in the log.</summary>
public static class StopwatchHelper
{
    static readonly Dictionary<string, long> Starts = [];

    public static void StartStopwatch(string name)
    {
        if (LogUtil.CanShowLog()) Starts[name] = Stopwatch.GetTimestamp();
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
        if (!LogUtil.CanShowLog() || !Starts.Remove(name, out long start)) return 0;
        double milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        LogUtil.LogFormat("{0}耗费时长:{1}毫秒", name, milliseconds);
        return milliseconds;
    }
}
