namespace MatchThree;

/// <summary>Two line pieces swapped with each other: a row and a column through the centre.</summary>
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

/// <summary>A bomb swapped with a line piece: three rows and three columns through the centre.</summary>
public sealed class BombWithLineMatchDelay(int column, int row, int otherColumn, int otherRow)
    : MatchEffectDelay(column, row, Cof_BombWithLineWaitTime_1, DelayMatch_BombWithLine)
{
    public readonly int OtherColumn = otherColumn;
    public readonly int OtherRow = otherRow;
    public int MatchStep;

    /// <summary>Runs on its own: jam covers the centre square when it ends.</summary>
    public float centerRoundMatchRemainTime = Cof_BombWithLineCenterBombWaitTime;
    public readonly List<CoordinateInt> centerRoundPosList = [];

    /// <summary>The ids of the twelve heads: three rows to the left, to the right, three columns up and down.</summary>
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
