namespace MatchThree;

/// <summary>The blast of a colour piece, which clears all pieces of one colour.</summary>
public sealed class ColorMatchDelay : MatchEffectDelay
{
    /// <summary>The target colour.</summary>
    public readonly PiecesType PiecesType;
    public readonly ulong ColorPiecesID;
    public readonly List<RecordColorMatch> willMatchRecordList;
    public int matchStep;
    public int checkIndex;

    public ColorMatchDelay(
        int column, int row, PiecesType piecesType, ulong colorPiecesID, List<RecordColorMatch> willMatchRecordList, float time)
        : base(column, row, time, DelayMatch_Color)
    {
        matchInfo.matchType = MatchType_Color;
        PiecesType = piecesType;
        ColorPiecesID = colorPiecesID;
        this.willMatchRecordList = willMatchRecordList;
    }
}

/// <summary>The effect of a colour piece swapped with another special piece: all pieces of one colour turn into such pieces.</summary>
public sealed class ColorWithNormalEffectDelay(
    EffectSwapEnum effectSwapType, ulong colorPiecesID, List<Pieces> piecesRecrodList, PiecesType aimPiecesType)
    : MatchEffectDelay(-1, -1, Cof_EffectColorWithEffectWaitTime_1, DelayMatch_ColorWithNormalEffect)
{
    public readonly EffectSwapEnum EffectSwapType = effectSwapType;
    public readonly ulong ColorPiecesID = colorPiecesID;
    public readonly List<Pieces> piecesRecrodList = piecesRecrodList;
    public readonly PiecesType aimPiecesType = aimPiecesType;
    public int matchStep;
    public int checkIndex;
}

/// <summary>The blast of two colour pieces that were swapped with each other. It spreads in rings over the whole board.</summary>
public sealed class ColorWithColorMatchDelay : MatchEffectDelay
{
    public readonly int columnA;
    public readonly int rowA;
    public readonly int columnB;
    public readonly int rowB;
    public int MatchTimes;

    /// <summary>Whether the left or upper half has left the match zone.</summary>
    public bool completeA;

    /// <summary>Whether the right or lower half has left the match zone.</summary>
    public bool completeB;
    public readonly bool horizontalRelation;

    public ColorWithColorMatchDelay(int columnA, int rowA, int columnB, int rowB, float time)
        : base(columnA, rowA, time, DelayMatch_ColorWithColor)
    {
        matchInfo.matchType = MatchType_ColorWithColor;
        this.columnA = columnA;
        this.rowA = rowA;
        this.columnB = columnB;
        this.rowB = rowB;
        horizontalRelation = rowA == rowB;
    }
}
