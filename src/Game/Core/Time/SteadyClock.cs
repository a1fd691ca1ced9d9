namespace Hedgerow;

/// <summary>A clock that advances by elapsed time and ignores short-lived changes to the machine's clock. A change is only
/// adopted after it has lasted for a minute, so that a brief mistake neither grants nor ends anything.</summary>
public sealed class SteadyClock
{
    static readonly TimeSpan Trial = TimeSpan.FromMinutes(1), Same = TimeSpan.FromSeconds(1);

    DateTimeOffset time;
    TimeSpan machineAhead;
    long setAt;

    /// <summary>The timestamp at which a change of the machine's clock was first seen; null if there is none.</summary>
    long? changedAt;

    /// <param name="machineAhead">How far the machine's clock is known to be ahead of the true time.</param>
    public SteadyClock(TimeSpan machineAhead = default) => Start(Device.Clock.GetUtcNow() - machineAhead);

    /// <summary>How far the machine's clock was ahead when the true time was last set.</summary>
    public TimeSpan MachineAhead => machineAhead;

    /// <summary>Whether the machine's clock has jumped since the true time was last set. Callers that can fetch the true time should do so.</summary>
    public bool NeedsSync { get; private set; }

    /// <summary>The total correction since the start. Corrected time did not really pass, so time limits must be shifted by it.</summary>
    public TimeSpan Corrected { get; private set; }

    public DateTimeOffset Now
    {
        get
        {
            long stamp = Device.Clock.GetTimestamp();
            DateTimeOffset now = time + Device.Clock.GetElapsedTime(setAt, stamp), shown = Device.Clock.GetUtcNow() - machineAhead;
            if ((shown - now).Duration() <= Same)
            {
                changedAt = null;
                return now;
            }
            NeedsSync = true;
            changedAt ??= stamp;
            if (Device.Clock.GetElapsedTime(changedAt.Value, stamp) < Trial) return now;
            Corrected += shown - now;
            (time, setAt, changedAt) = (shown, stamp, null);
            return shown;
        }
    }

    /// <summary>Seconds since 1970.</summary>
    public long Seconds => Now.ToUnixTimeSeconds();

    /// <summary>Sets the clock to the true time, as received from a trusted source.</summary>
    public void Set(DateTimeOffset trueTime)
    {
        // Read the time first, because this may adopt a change of the machine's clock, which is a correction too.
        DateTimeOffset now = Now;
        Corrected += trueTime - now;
        Start(trueTime);
    }

    void Start(DateTimeOffset now)
    {
        (time, machineAhead, NeedsSync) = (now, Device.Clock.GetUtcNow() - now, false);
        (setAt, changedAt) = (Device.Clock.GetTimestamp(), null);
    }
}
