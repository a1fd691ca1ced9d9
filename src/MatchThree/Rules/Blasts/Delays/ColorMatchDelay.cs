namespace MatchThree;

/// <summary>A colour piece clears every piece of one colour.</summary>
public sealed class ColorMatchDelay : MatchEffectDelay
{
    /// <summary>The colour that the blast aims at.</summary>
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

/// <summary>A colour piece swapped with another special piece turns every piece of one colour into such a piece.</summary>
public sealed class ColorWithNormalEffectDelay(
    EffectSwapEnum effectSwapType, ulong colorPiecesID, List<Pieces> piecesRecrodList, PiecesType aimPiecesType)
    : MatchEffectDelay(-1, -1, Cof_EffectColorWithEffectWaitTime_1, DelayMatch_ColorWithNormalEffect)
{
    public readonly EffectSwapEnum EffectSwapType = effectSwapType;
    public readonly ulong ColorPiecesID = colorPiecesID;
    public readonly List<Pieces> piecesRecrodList = piecesRecrodList;
    public readonly PiecesType aimPiecesType = aimPiecesType;
    public int checkIndex;
}

/// <summary>Two colour pieces swapped with each other: rings run over the whole board.</summary>
public sealed class ColorWithColorMatchDelay : MatchEffectDelay
{
    public readonly int columnA;
    public readonly int rowA;
    public readonly int columnB;
    public readonly int rowB;
    public int MatchTimes;

    /// <summary>The left or upper half, and the right or lower half, have left the match zone.</summary>
    public bool completeA;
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
