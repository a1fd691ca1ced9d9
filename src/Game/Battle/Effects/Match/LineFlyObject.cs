namespace Hedgerow;

public enum ElineFlyDirection { Top = 0, Bottom = 1, Left = 2, Right = 3 }

/// <summary>A rocket of a line piece on its way, and where it flies.</summary>
public sealed record LineFlyObject(Node FlyGo, ElineFlyDirection Dir)
{
    /// <summary>Takes it back before it has reached its edge.</summary>
    public Action End { get; } = BattlePoolManager.instance.Returning(FlyGo);
}
