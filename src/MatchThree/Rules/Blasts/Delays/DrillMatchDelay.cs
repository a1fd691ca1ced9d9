namespace MatchThree;

/// <summary>A drill that is moving through the board.</summary>
public sealed class DrillMatchDelay : MatchEffectDelay
{
    public readonly CoordinateInt MoveDirection;

    /// <summary>0 while the drill is moving, 1 when it has reached the edge.</summary>
    public int MatchProcessTag;

    /// <summary>The number of cells drilled so far, not counting those of the drill itself.</summary>
    public int MatchTimes;

    /// <summary>Cells that can't be refilled while the drill is moving.</summary>
    public readonly List<CoordinateInt> lockDropList = [];

    public DrillMatchDelay(int column, int row, CoordinateInt moveDirection, float timeSet)
        : base(column, row, timeSet, DelayMatch_Drill)
    {
        matchInfo.matchType = MatchType_Drill;
        MoveDirection = moveDirection;
    }
}
