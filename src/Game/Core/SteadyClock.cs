namespace Hedgerow;

/// <summary>A clock that goes on by the time that has passed, whatever the machine's clock does meanwhile.
/// Only what that has shown for a minute counts: a machine that slept, or one that was set right. A moment's mistake gives nothing and ends nothing.</summary>
public sealed class SteadyClock
{
    static readonly TimeSpan Trial = TimeSpan.FromMinutes(1), Same = TimeSpan.FromSeconds(1);

    DateTimeOffset time;
    TimeSpan machineAhead;
    long setAt, agreedAt;

    public SteadyClock() => Set(Device.Clock.GetUtcNow());

    /// <summary>Whether the machine's clock has jumped since the true time was told last. Who can ask for it should.</summary>
    public bool IsDoubted { get; private set; }

    public DateTimeOffset Now
    {
        get
        {
            long stamp = Device.Clock.GetTimestamp();
            DateTimeOffset now = time + Device.Clock.GetElapsedTime(setAt, stamp), shown = Device.Clock.GetUtcNow() - machineAhead;
            if ((shown - now).Duration() <= Same)
            {
                agreedAt = stamp;
                return now;
            }
            IsDoubted = true;
            if (Device.Clock.GetElapsedTime(agreedAt, stamp) < Trial) return now;
            (time, setAt, agreedAt) = (shown, stamp, stamp);
            return shown;
        }
    }

    /// <summary>Seconds since 1970.</summary>
    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>Takes the true time from somebody who knows it.</summary>
    public void Set(DateTimeOffset trueTime)
    {
        (time, machineAhead, IsDoubted) = (trueTime, Device.Clock.GetUtcNow() - trueTime, false);
        setAt = agreedAt = Device.Clock.GetTimestamp();
    }
}
