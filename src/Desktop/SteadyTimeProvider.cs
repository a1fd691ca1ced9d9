namespace Hedgerow;

/// <summary>The clock of the game's own server. Like the game, it only adopts a jump of the machine's clock after it has lasted for a minute.</summary>
sealed class SteadyTimeProvider : TimeProvider
{
    readonly SteadyClock clock = new();

    /// <summary>Thread-safe, because the server calls it from several threads.</summary>
    public override DateTimeOffset GetUtcNow()
    {
        lock (clock) return clock.Now;
    }
}
