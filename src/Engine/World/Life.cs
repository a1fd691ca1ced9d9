namespace Engine;

/// <summary>Something that can own tweens, delayed calls, routines and listeners: they end silently when it is gone.</summary>
public abstract class Life
{
    /// <summary>Whether this life has ended. Whoever keeps a reference asks this, never null alone.</summary>
    public bool IsGone { get; private protected set; }
}

/// <summary>A life that its maker ends by hand, for work that belongs to no single node, like one attempt at a level.</summary>
public sealed class Span : Life
{
    /// <summary>Ends it and all that it owns.</summary>
    public void End() => IsGone = true;
}
