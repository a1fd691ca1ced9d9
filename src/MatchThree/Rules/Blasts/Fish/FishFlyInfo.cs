namespace MatchThree;

/// <summary>What a fish carries to its target.</summary>
public enum FishMixType
{
    FishMix_None = 0,
    FishMix_FishFish = 1,
    FishMix_LineVertical = 2,
    FishMix_LineHorizontal = 3,
    FishMix_Bomb = 4,
}

/// <summary>A flying fish.</summary>
public struct FishFlyInfo(
    PiecesType piecesType, FishMixType fishMixType, int startColumn, int startRow,
    int targetColumn, int targetRow, bool attachJam)
{
    /// <summary>The id of the piece that launched the fish, or -1.</summary>
    public long fishPiecesID = -1;
    public PiecesType piecesType = piecesType;
    public FishMixType fishMixType = fishMixType;

    /// <summary>The goal that the target was chosen for.</summary>
    public MissionTypeEnum targetForMission = Mission_None;
    public bool attachJam = attachJam;
    public int startColumn = startColumn;
    public int startRow = startRow;
    public int targetColumn = targetColumn;
    public int targetRow = targetRow;

    public FishFlyInfo(PiecesType piecesType, FishMixType fishMixType, int startColumn, int startRow)
        : this(piecesType, fishMixType, startColumn, startRow, -1, -1, false)
    {
    }
}
