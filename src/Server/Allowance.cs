using System.Diagnostics;

namespace Hedgerow.Server;

/// <summary>An amount that can be used at once, and again as it recovers.</summary>
sealed class Allowance(double atOnce, double perSecond)
{
    readonly Lock turn = new();

    long recoveredAt;

    /// <summary>The time at which everything has recovered, in ticks of <see cref="Stopwatch"/>.</summary>
    public long RecoveredAt => Volatile.Read(ref recoveredAt);

    public bool IsInUse => RecoveredAt > Stopwatch.GetTimestamp();

    /// <summary>What was used and hasn't recovered yet.</summary>
    public double Used => Math.Max(Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), RecoveredAt).TotalSeconds, 0) * perSecond;

    /// <summary>How long it takes until what was used is within the limit again. Negative if it is.</summary>
    public TimeSpan Excess => Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), RecoveredAt)
        - TimeSpan.FromSeconds(atOnce / perSecond) * Clock.RateLimitFactor;

    public void Use(double used)
    {
        lock (turn) recoveredAt = Math.Max(recoveredAt, Stopwatch.GetTimestamp()) + (long)(used / perSecond * Stopwatch.Frequency);
    }
}
