namespace Hedgerow;

/// <summary>The machine's clock, which developers can set forward. It determines all time in the game.</summary>
sealed class OffsetClock(TimeProvider machine) : TimeProvider
{
    public TimeSpan Ahead { get; set; }

    public override TimeZoneInfo LocalTimeZone => machine.LocalTimeZone;

    public override long TimestampFrequency => machine.TimestampFrequency;

    public override DateTimeOffset GetUtcNow() => machine.GetUtcNow() + Ahead;

    public override long GetTimestamp() => machine.GetTimestamp() + (long)(Ahead.TotalSeconds * TimestampFrequency);
}
