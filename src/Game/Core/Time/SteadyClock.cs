namespace Hedgerow;

/// <summary>A monotonic clock, which goes on by the time that has passed, whatever the machine's clock does meanwhile. What that shows counts when it has
/// shown it for a minute: a moment's mistake gives nothing and ends nothing.</summary>
public sealed class SteadyClock
{
    static readonly TimeSpan Trial = TimeSpan.FromMinutes(1), Same = TimeSpan.FromSeconds(1);

    /// <summary>A machine that sleeps stands still for longer than this before and after; one whose clock is set does not.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    DateTimeOffset time;
    TimeSpan machineAhead, jump, asleep;
    long setAt, agreedAt, seenAt;

    /// <param name="machineAhead">By how much the machine's clock is known to be wrong.</param>
    public SteadyClock(TimeSpan machineAhead = default) => Start(Device.Clock.GetUtcNow() - machineAhead);

    /// <summary>By how much the machine's clock was ahead when the true time was told last.</summary>
    public TimeSpan MachineAhead => machineAhead;

    /// <summary>Whether the machine's clock has jumped since the true time was told last. Who can ask for it should.</summary>
    public bool IsDoubted { get; private set; }

    /// <summary>By how much it was set right since the start. Nobody has lived through that time: what lasts for a time moves along.</summary>
    public TimeSpan Corrected { get; private set; }

    /// <summary>The time. Who wants to know what is a correction asks in every frame.</summary>
    public DateTimeOffset Now
    {
        get
        {
            long stamp = Device.Clock.GetTimestamp();
            DateTimeOffset now = time + Device.Clock.GetElapsedTime(setAt, stamp), shown = Device.Clock.GetUtcNow() - machineAhead;
            TimeSpan difference = shown - now;
            if ((difference - jump).Duration() > Same)
            {
                if (difference > jump && Device.Clock.GetElapsedTime(seenAt, stamp) > Pause) asleep += difference - jump;
                jump = difference;
            }
            seenAt = stamp;
            if (difference.Duration() <= Same)
            {
                (agreedAt, asleep) = (stamp, TimeSpan.Zero);
                return now;
            }
            IsDoubted = true;
            if (Device.Clock.GetElapsedTime(agreedAt, stamp) < Trial) return now;
            Correct(now, shown);
            (time, setAt, agreedAt) = (shown, stamp, stamp);
            return shown;
        }
    }

    /// <summary>Seconds since 1970.</summary>
    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>Takes the true time from somebody who knows it.</summary>
    public void Set(DateTimeOffset trueTime)
    {
        Correct(Now, trueTime);
        Start(trueTime);
    }

    void Start(DateTimeOffset now)
    {
        (time, machineAhead, IsDoubted) = (now, Device.Clock.GetUtcNow() - now, false);
        setAt = agreedAt = seenAt = Device.Clock.GetTimestamp();
    }

    void Correct(DateTimeOffset now, DateTimeOffset right)
    {
        Corrected += right - now - asleep;
        jump = asleep = TimeSpan.Zero;
    }
}
