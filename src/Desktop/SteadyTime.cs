namespace Hedgerow;

/// <summary>What the game's own server goes by: as the game does, it takes no jump of the machine's clock before that has stood for a minute.</summary>
sealed class SteadyTime : TimeProvider
{
    readonly SteadyClock clock = new();

    /// <summary>The server asks from several threads.</summary>
    public override DateTimeOffset GetUtcNow()
    {
        lock (clock) return clock.Now;
    }
}
