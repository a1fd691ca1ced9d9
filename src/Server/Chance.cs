namespace Hedgerow.Server;

/// <summary>All chance of the server.</summary>
public static class Chance
{
    /// <summary>Where it comes from. A test sets one that it knows.</summary>
#pragma warning disable RS0030 // Here everybody gets it.
    public static Random Source { get; set; } = Random.Shared;
#pragma warning restore RS0030
}
