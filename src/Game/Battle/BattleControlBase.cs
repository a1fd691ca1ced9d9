namespace Hedgerow;

/// <summary>A part of the battle scene that lives as long as one level.</summary>
public abstract class BattleControlBase
{
    /// <summary>Ends it with its level.</summary>
    public void Release() => OnRelease();

    protected virtual void OnRelease() { }
}
