namespace MatchThree;

/// <summary>The blast of two line pieces that were swapped with each other: a row and a column through the centre.</summary>
public sealed class LineWithLineMatchDelay(int column, int row, int otherColumn, int otherRow)
    : MatchEffectDelay(column, row, Cof_LineWithLineWaitTime_1, DelayMatch_LineWithLine)
{
    public readonly int OtherColumn = otherColumn;
    public readonly int OtherRow = otherRow;
    public int MatchStep;

    public readonly ulong left_id = MatchUUIDCreator.getInstance().getUUID();
    public readonly ulong right_id = MatchUUIDCreator.getInstance().getUUID();
    public readonly ulong top_id = MatchUUIDCreator.getInstance().getUUID();
    public readonly ulong bottom_id = MatchUUIDCreator.getInstance().getUUID();
}

/// <summary>The blast of a bomb swapped with a line piece: three rows and three columns through the centre.</summary>
public sealed class BombWithLineMatchDelay(int column, int row, int otherColumn, int otherRow)
    : MatchEffectDelay(column, row, Cof_BombWithLineWaitTime_1, DelayMatch_BombWithLine)
{
    public readonly int OtherColumn = otherColumn;
    public readonly int OtherRow = otherRow;
    public int MatchStep;

    /// <summary>Seconds until jam spreads over the square in the centre. Independent of the steps of the blast.</summary>
    public float centerRoundMatchRemainTime = Cof_BombWithLineCenterBombWaitTime;
    public readonly List<CoordinateInt> centerRoundPosList = [];

    /// <summary>The ids of the twelve line heads: three each to the left, to the right, up and down.</summary>
    public readonly ulong[] leftIds = drawIds();
    public readonly ulong[] rightIds = drawIds();
    public readonly ulong[] topIds = drawIds();
    public readonly ulong[] bottomIds = drawIds();

    static ulong[] drawIds()
    {
        MatchUUIDCreator creator = MatchUUIDCreator.getInstance();
        return [creator.getUUID(), creator.getUUID(), creator.getUUID()];
    }
}
