using System.Runtime.InteropServices;

namespace Hedgerow;

/// <summary>The clocks of this machine. Timestamps include the time that it was asleep; without this class, they would only do so on Windows.</summary>
sealed class MachineClock : TimeProvider
{
    const int LinuxBootTime = 7, MacMonotonicRaw = 4;

    static readonly int? ClockId = OperatingSystem.IsLinux() ? LinuxBootTime : OperatingSystem.IsMacOS() ? MacMonotonicRaw : null;

    public override long TimestampFrequency => ClockId is null ? base.TimestampFrequency : TimeSpan.NanosecondsPerTick * TimeSpan.TicksPerSecond;

    public override long GetTimestamp()
    {
        if (ClockId is not { } id) return base.GetTimestamp();
        _ = GetTime(id, out Time time);
        return time.Seconds * TimestampFrequency + time.Nanoseconds;
    }

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out Time time);

    struct Time
    {
        public nint Seconds, Nanoseconds;
    }
}
