namespace Hedgerow.Server;

/// <summary>The source of all random numbers on the server.</summary>
public static class Chance
{
    /// <summary>The random number generator. Tests replace it by a predictable one.</summary>
#pragma warning disable RS0030 // The only place that may use the banned API.
    public static Random Source { get; set; } = Random.Shared;
#pragma warning restore RS0030

    /// <summary>Returns a time that is up to half as long again. Use it for all time limits of clients:
    /// if thousands of them reached the same limit at once, everybody would wait until they are disconnected.</summary>
    public static TimeSpan Spread(TimeSpan time) => time * (1 + Source.NextDouble() / 2);
}
