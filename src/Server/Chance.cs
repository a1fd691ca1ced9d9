namespace Hedgerow.Server;

/// <summary>The source of all random numbers on the server.</summary>
public static class Chance
{
    /// <summary>The random number generator. Tests replace it by a predictable one.</summary>
#pragma warning disable RS0030 // The only place that may use the banned API.
    public static Random Source { get; set; } = Random.Shared;
#pragma warning restore RS0030
}
