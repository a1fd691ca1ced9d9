namespace MatchThree;

/// <summary>A drill on its way through the board.</summary>
public sealed class DrillMatchDelay : MatchEffectDelay
{
    public readonly CoordinateInt MoveDirection;

    /// <summary>0 while it bores, 1 when it has reached the edge.</summary>
    public int MatchProcessTag;

    /// <summary>Cells bored beyond the drill itself.</summary>
    public int MatchTimes;

    /// <summary>Nothing falls into these cells while the drill runs.</summary>
    public readonly List<CoordinateInt> lockDropList = [];

    public DrillMatchDelay(int column, int row, CoordinateInt moveDirection, float timeSet)
        : base(column, row, timeSet, DelayMatch_Drill)
    {
        matchInfo.matchType = MatchType_Drill;
        MoveDirection = moveDirection;
    }
}
