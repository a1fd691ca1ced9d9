namespace Hedgerow;

/// <summary>A clock that advances by elapsed time and ignores short-lived changes to the machine's clock. A change is only
/// adopted after it has lasted for a minute, so that a brief mistake neither grants nor ends anything.</summary>
public sealed class SteadyClock
{
    static readonly TimeSpan Trial = TimeSpan.FromMinutes(1), Same = TimeSpan.FromSeconds(1);

    /// <summary>A longer gap between two readings means that the machine was stopped without its timestamps advancing, such as a virtual machine;
    /// a shorter one that its clock was changed.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    DateTimeOffset time;
    TimeSpan machineAhead, jump, asleep;
    long setAt, agreedAt, seenAt;

    /// <param name="machineAhead">How far the machine's clock is known to be ahead of the true time.</param>
    public SteadyClock(TimeSpan machineAhead = default) => Start(Device.Clock.GetUtcNow() - machineAhead);

    /// <summary>How far the machine's clock was ahead when the true time was last set.</summary>
    public TimeSpan MachineAhead => machineAhead;

    /// <summary>Whether the machine's clock has jumped since the true time was last set. Callers that can fetch the true time should do so.</summary>
    public bool NeedsSync { get; private set; }

    /// <summary>The total correction since the start, without time asleep. Corrected time did not really pass, so time limits must be shifted by it.</summary>
    public TimeSpan Corrected { get; private set; }

    /// <summary>The current time. Must be read in every frame to tell time asleep from a change of the clock.</summary>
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
                // The minute starts when the change is seen, even if the last reading was long ago, such as before the machine slept.
                if (agreedAt == seenAt) agreedAt = stamp;
                jump = difference;
            }
            seenAt = stamp;
            if (difference.Duration() <= Same)
            {
                (agreedAt, asleep) = (stamp, TimeSpan.Zero);
                return now;
            }
            NeedsSync = true;
            if (Device.Clock.GetElapsedTime(agreedAt, stamp) < Trial) return now;
            Correct(now, shown);
            (time, setAt, agreedAt) = (shown, stamp, stamp);
            return shown;
        }
    }

    /// <summary>Seconds since 1970.</summary>
    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>Sets the clock to the true time, as received from a trusted source.</summary>
    public void Set(DateTimeOffset trueTime)
    {
        Correct(Now, trueTime);
        Start(trueTime);
    }

    void Start(DateTimeOffset now)
    {
        (time, machineAhead, NeedsSync) = (now, Device.Clock.GetUtcNow() - now, false);
        setAt = agreedAt = seenAt = Device.Clock.GetTimestamp();
    }

    void Correct(DateTimeOffset now, DateTimeOffset right)
    {
        Corrected += right - now - asleep;
        jump = asleep = TimeSpan.Zero;
    }
}
