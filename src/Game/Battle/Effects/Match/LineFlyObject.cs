namespace Hedgerow;

public enum ElineFlyDirection { Top = 0, Bottom = 1, Left = 2, Right = 3 }

/// <summary>A flying rocket of a line piece, and its direction.</summary>
public sealed record LineFlyObject(Node FlyGo, ElineFlyDirection Dir)
{
    /// <summary>Removes the rocket before it reaches the edge of the board.</summary>
    public Action End { get; } = BattlePoolManager.instance.CreateReturnAction(FlyGo);
}
