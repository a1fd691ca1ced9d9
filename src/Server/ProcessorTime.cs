using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Hedgerow.Server;

/// <summary>Measures the processor time of a thread. Unlike the elapsed time, it excludes the time in which other threads interrupted it.</summary>
static class ProcessorTime
{
    /// <summary>The number of CLOCK_THREAD_CPUTIME_ID in Linux.</summary>
    const int ThreadClock = 3;

    /// <summary>The processor time that the current thread has used until now. On other systems than Linux, this is the elapsed time.</summary>
    public static TimeSpan Used => OperatingSystem.IsLinux() && ReadClock(ThreadClock, out Time time) == 0
        ? TimeSpan.FromTicks(time.Seconds * TimeSpan.TicksPerSecond + time.Nanoseconds / TimeSpan.NanosecondsPerTick) : Stopwatch.GetElapsedTime(0);

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int ReadClock(int clock, out Time time);

    struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}
