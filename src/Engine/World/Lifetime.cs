namespace Engine;

/// <summary>An object that can own tweens, delayed calls, routines and event subscriptions. They end silently when it is destroyed.</summary>
public abstract class Lifetime
{
    /// <summary>Whether the object has been destroyed. Check this for every stored reference: a null check alone isn't enough.</summary>
    public bool IsGone { get; private protected set; }
}

/// <summary>An owner that is ended manually, for work that doesn't belong to a single node, such as one attempt at a level.</summary>
public sealed class ManualLifetime : Lifetime
{
    /// <summary>Ends it and everything that it owns.</summary>
    public void End() => IsGone = true;
}
