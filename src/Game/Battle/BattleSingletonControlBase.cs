namespace Hedgerow;

/// <summary>A part of the battle scene of which there is one a level, reachable from everywhere.</summary>
public abstract class BattleSingletonControlBase<T> : BattleControlBase where T : BattleSingletonControlBase<T>, new()
{
    /// <summary>The one of this level; null outside of levels.</summary>
    public static T instance { get; private set; } = null!;

    public static T getInstance() => instance;

    /// <summary>Makes it, or returns the one that is there.</summary>
    public static T CreateInstance() => instance ??= new T();

    protected sealed override void OnRelease()
    {
        DoRelease();
        instance = null!;
    }

    /// <summary>The level is over; it can still be reached.</summary>
    protected virtual void DoRelease() { }
}
