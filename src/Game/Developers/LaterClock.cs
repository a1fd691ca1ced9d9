namespace Hedgerow;

/// <summary>The machine's clock, which a developer can put forward: all of the game's time goes along.</summary>
sealed class LaterClock(TimeProvider machine) : TimeProvider
{
    public TimeSpan Ahead { get; set; }

    public override TimeZoneInfo LocalTimeZone => machine.LocalTimeZone;

    public override long TimestampFrequency => machine.TimestampFrequency;

    public override DateTimeOffset GetUtcNow() => machine.GetUtcNow() + Ahead;

    public override long GetTimestamp() => machine.GetTimestamp() + (long)(Ahead.TotalSeconds * TimestampFrequency);
}
