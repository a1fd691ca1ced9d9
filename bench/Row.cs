/*
 * Collects the time and allocated bytes of repeated runs and prints them as one table line. Begin
 * and End must bracket a run on the same thread, because the byte counter belongs to the current
 * thread, while Add takes values measured elsewhere. The heading and the rows share one layout,
 * which keeps their columns aligned.
 */
using System.Diagnostics;

namespace Benchmarks;

/// <summary>One row of the table: the cost of an operation over many runs. The median matters, because other programs disturb single runs.</summary>
sealed class Row(string name, string budget = "")
{
    const string Layout = "{0,-34} {1,8} {2,9} {3,9} {4,9} {5,8} {6,8}   {7}";

    readonly List<double> times = new(100_000);
    long allBytes;
    int clean;
    long start, startBytes;

    public int Count => times.Count;
    public double Median => At(0.5);

    public static void PrintHead()
    {
        string load = OperatingSystem.IsLinux() ? $", load {File.ReadAllText("/proc/loadavg").Split(' ')[0]}" : "";
        Console.WriteLine($"{Environment.ProcessorCount} processors{load}; times in ms, bytes: allocated per run, clean: runs without allocations");
        Console.WriteLine(Layout, "", "runs", "median", "99 %", "worst", "bytes", "clean", "budget");
    }

    public void Begin()
    {
        startBytes = GC.GetAllocatedBytesForCurrentThread();
        start = Stopwatch.GetTimestamp();
    }

    public void End()
    {
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Add(time, GC.GetAllocatedBytesForCurrentThread() - startBytes);
    }

    /// <summary>Discards the warm-up runs.</summary>
    public void Clear()
    {
        times.Clear();
        allBytes = 0;
        clean = 0;
    }

    public void Add(double time, long bytes)
    {
        times.Add(time);
        allBytes += bytes;
        if (bytes == 0) clean++;
    }

    /// <summary>
    /// The divisor is at least 1, so a row without runs prints zeros. The average is a whole-number
    /// division: 999 bytes over 1,000 runs show as 0.
    /// </summary>
    public void Print() =>
        Console.WriteLine(Layout, name, Count, $"{Median:0.0000}", $"{At(0.99):0.0000}", $"{At(1):0.00}",
            allBytes / Math.Max(Count, 1), $"{100.0 * clean / Math.Max(Count, 1):0.0} %", budget);

    /// <summary>
    /// Sorts the list in place and rounds the rank down: with 500 runs, 0.99 gives index 494.
    /// </summary>
    double At(double share)
    {
        if (times.Count == 0) return 0;
        times.Sort();
        return times[(int)((times.Count - 1) * share)];
    }
}
