namespace MatchThree;

/// <summary>Sent when fish take off.</summary>
public sealed class MsgFishStartFly(
    List<FishFlyInfo> fishList,
    List<CoordinateInt> fishRoundMatchPosList) : MsgBase(Msg_FishStartFly)
{
    public List<FishFlyInfo> fishList = fishList;

    /// <summary>The cells that are cleared around their starting point.</summary>
    public List<CoordinateInt> fishRoundMatchPosList = fishRoundMatchPosList;
}

/// <summary>Sent when a line piece fires along its row.</summary>
public sealed class MsgHorizontalMatch(int centerColumn, int centerRow, MatchWayEnum matchWay) : MsgBase(Msg_HorizontalMatch)
{
    public int centerColumn = centerColumn;
    public int centerRow = centerRow;
    public MatchWayEnum matchWay = matchWay;

    /// <summary>The ids of the blasts that travel to both sides.</summary>
    public ulong left_id;
    public ulong right_id;
}

/// <summary>Sent when a line piece fires along its column.</summary>
public sealed class MsgVerticalMatch(int centerColumn, int centerRow, MatchWayEnum matchWay) : MsgBase(Msg_VerticalMatch)
{
    public int centerColumn = centerColumn;
    public int centerRow = centerRow;
    public MatchWayEnum matchWay = matchWay;

    /// <summary>The ids of the blasts that travel to both sides.</summary>
    public ulong top_id;
    public ulong bottom_id;
}

/// <summary>Sent when one blast of a line piece is stopped.</summary>
public sealed class MsgLineMatchBroken(ulong matchId, int column, int row) : MsgBase(Msg_LineMatchBroken)
{
    public ulong matchId = matchId;
    public int column = column;
    public int row = row;
}

/// <summary>Sent when a bomb explodes.</summary>
public sealed class MsgBombMatch(int centerColumn, int centerRow, List<CoordinateInt> bombMatchList) : MsgBase(Msg_BombMatch)
{
    public int centerColumn = centerColumn;
    public int centerRow = centerRow;

    /// <summary>The cells that the blast will clear.</summary>
    public List<CoordinateInt> bombMatchList = bombMatchList;
}

/// <summary>Sent when a colour piece targets a colour.</summary>
public sealed class MsgColorMatch(Pieces colorPieces, List<RecordColorMatch> willMatchRecordList) : MsgBase(Msg_ColorMatch)
{
    public Pieces colorPieces = colorPieces;

    /// <summary>The targeted cells, in the order in which they will be hit.</summary>
    public List<RecordColorMatch> willMatchRecordList = willMatchRecordList;
    public PiecesType targetPiecesType;
}

/// <summary>Sent when the beam of a colour piece reaches one of its targets.</summary>
public sealed class MsgColorMatchInProcess(Pieces pieces, bool beCovered) : MsgBase(Msg_ColorMatchInProcess)
{
    public Pieces pieces = pieces;

    /// <summary>Whether the piece is under a cover that is not breaking.</summary>
    public bool beCovered = beCovered;
    public ulong colorPiecesID;
    public bool isTheLastOne;
}

/// <summary>Sent when a colour piece has reached all its targets.</summary>
public sealed class MsgColorMatchEnd(List<ulong> targetPiecesIDList) : MsgBase(Msg_ColorMatchEnd)
{
    public List<ulong> targetPiecesIDList = targetPiecesIDList;
}

/// <summary>Sent when two line pieces fire as a cross.</summary>
public sealed class MsgLineWithLineMatch(
    Pieces piecesA,
    Pieces piecesB,
    int centerColumn,
    int centerRow) : MsgBase(Msg_LineWithLineMatch)
{
    public Pieces piecesA = piecesA;
    public Pieces piecesB = piecesB;
    public int centerColumn = centerColumn;
    public int centerRow = centerRow;
    public ulong left_id;
    public ulong right_id;
    public ulong top_id;
    public ulong bottom_id;
}

/// <summary>Sent when a fish takes a line piece along.</summary>
public sealed class MsgFishWithLineMatch(Pieces fishPieces, Pieces linePieces, int matchStep) : MsgBase(Msg_FishWithLineMatch)
{
    public Pieces fishPieces = fishPieces;
    public Pieces linePieces = linePieces;

    /// <summary>1 when the two pieces join, 2 when they take off.</summary>
    public int matchStep = matchStep;
}

/// <summary>Sent when two fish turn into a swarm.</summary>
public sealed class MsgFishWithFishMatch(Pieces fishPiecesA, Pieces fishPiecesB, int matchStep) : MsgBase(Msg_FishWithFishMatch)
{
    public Pieces fishPiecesA = fishPiecesA;
    public Pieces fishPiecesB = fishPiecesB;

    /// <summary>1 when the two pieces join, 2 when they take off.</summary>
    public int matchStep = matchStep;
}

/// <summary>Sent when a fish takes a bomb along.</summary>
public sealed class MsgFishWithBombMatch(Pieces fishPieces, Pieces bombPieces, int matchStep) : MsgBase(Msg_FishWithBombMatch)
{
    public Pieces fishPieces = fishPieces;
    public Pieces bombPieces = bombPieces;

    /// <summary>1 when the two pieces join, 2 when they take off.</summary>
    public int matchStep = matchStep;
}

/// <summary>Sent when a bomb and a line piece fire as a cross three cells wide.</summary>
public sealed class MsgBombWithLineMatch(Pieces bombPieces, Pieces linePieces, Pieces? centerPieces) : MsgBase(Msg_BombWithLineMatch)
{
    public Pieces bombPieces = bombPieces;
    public Pieces linePieces = linePieces;
    public Pieces? centerPieces = centerPieces;

    // The ids of the blasts, three for each side.
    public ulong left_1_id, left_2_id, left_3_id;
    public ulong right_1_id, right_2_id, right_3_id;
    public ulong top_1_id, top_2_id, top_3_id;
    public ulong bottom_1_id, bottom_2_id, bottom_3_id;
}

/// <summary>Sent when two bombs explode as one.</summary>
public sealed class MsgBombWithBombMatch(
    Pieces piecesA,
    Pieces piecesB,
    int centerColumn,
    int centerRow,
    List<CoordinateInt> bombMatchList) : MsgBase(Msg_BombWithBombMatch)
{
    public Pieces piecesA = piecesA;
    public Pieces piecesB = piecesB;
    public int centerColumn = centerColumn;
    public int centerRow = centerRow;

    /// <summary>The cells that the blast clears.</summary>
    public List<CoordinateInt> bombMatchList = bombMatchList;
}

/// <summary>Sent when a colour piece gives the effect of another special piece to all pieces of a colour.</summary>
public sealed class MsgColorWithNormalEffectMatch(
    Pieces colorPieces,
    Pieces effectPieces,
    List<Pieces> piecesRecordList) : MsgBase(Msg_ColorWithNormalEffectMatch)
{
    public Pieces colorPieces = colorPieces;
    public Pieces effectPieces = effectPieces;

    /// <summary>The pieces that will get the effect.</summary>
    public List<Pieces> piecesRecordList = piecesRecordList;
    public PiecesType targetPiecesType;
}

/// <summary>Sent when one of the pieces in <see cref="MsgColorWithNormalEffectMatch"/> gets the effect.</summary>
public sealed class MsgColorWithNormalEffectMatchInProcess(
    Pieces pieces,
    bool willAutoMatch) : MsgBase(Msg_ColorWithNormalEffectMatchInProcess)
{
    public Pieces pieces = pieces;

    /// <summary>Whether the piece fires immediately. Otherwise it stays on the board.</summary>
    public bool willAutoMatch = willAutoMatch;
    public ulong colorPiecesID;
    public bool isTheLastOne;
}

/// <summary>Sent when two colour pieces clear the board.</summary>
public sealed class MsgColorWithColorMatch(Pieces piecesA, Pieces piecesB) : MsgBase(Msg_ColorWithColorMatch)
{
    public Pieces piecesA = piecesA;
    public Pieces piecesB = piecesB;
}

/// <summary>Sent for each wave of the bomb prop.</summary>
public sealed class MsgBombPropMatch(List<CoordinateInt> bombPropMatchPosList) : MsgBase(Msg_BombPropMatch)
{
    public List<CoordinateInt> bombPropMatchPosList = bombPropMatchPosList;
}

/// <summary>Sent when balloons burst at a point on the board.</summary>
public sealed class MsgBalloonBombMatch(float posX, float posY) : MsgBase(Msg_BalloonBombMatch)
{
    public float posX = posX;
    public float posY = posY;
}

/// <summary>Sent when a blast reaches a cell.</summary>
public sealed class MsgMatchPosHighLight(int column, int row, MatchTypeEnum matchType) : MsgBase(Msg_MatchPosHighLight)
{
    public int column = column;
    public int row = row;
    public MatchTypeEnum matchType = matchType;
}

/// <summary>Sent when a leftover move turns a piece into a special one.</summary>
public sealed class MsgStepToEffect(Pieces toPieces) : MsgBase(Msg_StepToEffect)
{
    public Pieces toPieces = toPieces;
}
