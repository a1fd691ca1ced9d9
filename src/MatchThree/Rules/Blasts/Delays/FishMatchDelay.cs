/*
 * Holds the state of blasts that involve fish: a group in flight, the ring hit at take-off, and a
 * fish swapped with a line piece, another fish or a bomb. The classes carry data and no step
 * logic; each hands its first waiting time to MatchEffectDelay, whose countdown tells when the
 * next step is due.
 */
namespace MatchThree;

/// <summary>A group of flying fish that hit their targets at the same time.</summary>
public sealed class FishMatchDelay(float flyTime) : MatchEffectDelay(-1, -1, flyTime, DelayMatch_Fish)
{
    public readonly List<FishFlyInfo> FishFlyList = [];

    /// <summary>
    /// All flights in the list share the one countdown set from flyTime, so fish that land at
    /// different times need separate groups.
    /// </summary>
    public void increaseFishFly(
        PiecesType piecesType, FishMixType fishMixType, int startColumn, int startRow,
        int targetColumn, int targetRow, bool attachJam) =>
        FishFlyList.Add(new FishFlyInfo(piecesType, fishMixType, startColumn, startRow, targetColumn, targetRow, attachJam));
}

/// <summary>The blast on the cells around a fish that is taking off.</summary>
public sealed class FishRoundMatchDelay : MatchEffectDelay
{
    public readonly List<CoordinateInt> matchPosList = [];
    public int matchStep;

    public FishRoundMatchDelay(int column, int row, FishMixType fishMixType)
        : base(column, row, Cof_FishRoundWaitTime, DelayMatch_FishRound)
    {
        matchInfo.matchType = MatchType_FishRound;
        FishMixType = fishMixType;
    }

    public FishMixType FishMixType { get; set; }
}

/// <summary>
/// Keeps both pieces, as the base class stores only the centre cell. The hits keep MatchType_None,
/// because no type is set here.
/// </summary>
public sealed class FishWithLineMatchDelay(Pieces fishPieces, Pieces linePieces, int centerColumn, int centerRow)
    : MatchEffectDelay(centerColumn, centerRow, Cof_FishWithLineWaitTime_1, DelayMatch_FishWithLine)
{
    public readonly Pieces fishPieces = fishPieces;
    public readonly Pieces linePieces = linePieces;
}

/// <summary>
/// Both pieces are fish, so A and B only reflect the order of the arguments.
/// </summary>
public sealed class FishWithFishMatchDelay(Pieces fishPiecesA, Pieces fishPiecesB, int centerColumn, int centerRow)
    : MatchEffectDelay(centerColumn, centerRow, Cof_FishWithFishWaitTime_1, DelayMatch_FishWithFish)
{
    public readonly Pieces fishPiecesA = fishPiecesA;
    public readonly Pieces fishPiecesB = fishPiecesB;
}

public sealed class FishWithBombMatchDelay(Pieces fishPieces, Pieces bombPieces, int centerColumn, int centerRow)
    : MatchEffectDelay(centerColumn, centerRow, Cof_FishWithBombWaitTime_1, DelayMatch_FishWithBomb)
{
    public readonly Pieces fishPieces = fishPieces;
    public readonly Pieces bombPieces = bombPieces;
}
