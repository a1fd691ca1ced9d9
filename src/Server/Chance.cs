namespace Hedgerow.Server;

/// <summary>The source of all random numbers on the server.</summary>
public static class Chance
{
    /// <summary>The random number generator. Tests replace it by a predictable one.</summary>
#pragma warning disable RS0030 // The only place that may use the banned API.
    public static Random Source { get; set; } = Random.Shared;
#pragma warning restore RS0030

    /// <summary>Extends a time limit by a random amount, at most by half. Thousands of clients would otherwise reach it at the same moment,
    /// and all others would wait until these are disconnected.</summary>
    public static TimeSpan Spread(TimeSpan time) => time * (1 + Source.NextDouble() / 2);
}
