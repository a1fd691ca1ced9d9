namespace MatchThree;

/// <summary>Sent when two pieces swap places or return to their old ones.</summary>
public sealed class MsgSwapPieces(Pieces? piecesA, Pieces? piecesB, int fromColumn, int fromRow, int toColumn, int toRow)
    : MsgBase(Msg_SwapPieces)
{
    /// <summary>The piece that the player moved.</summary>
    public Pieces? piecesA = piecesA;

    /// <summary>The piece at the target; null if that cell was empty.</summary>
    public Pieces? piecesB = piecesB;

    /// <summary>The position of each piece after this move.</summary>
    public CoordinateInt posA = new(fromColumn, fromRow);
    public CoordinateInt posB = new(toColumn, toRow);

    /// <summary>Whether the swap made no match and is undone.</summary>
    public bool swapBack;
    public bool swapWithEmptyTile;

    /// <summary>Whether a prop forced the swap, which then costs no move.</summary>
    public bool forceSwap;
    public bool samePiecesType;
}

/// <summary>Sent when something at the target prevents a swap.</summary>
public sealed class MsgPiecesSwapBeObstruct(Pieces targetPieces, CoordinateInt moveDirection) : MsgBase(Msg_PiecesSwapBeObstruct)
{
    /// <summary>The piece that the player tried to move.</summary>
    public Pieces targetPieces = targetPieces;
    public CoordinateInt moveDirection = moveDirection;
}

/// <summary>The chains of matching pieces that were found in one scan of the board.</summary>
public sealed class MsgPiecesNormalMatch(List<MatchChain>? normalMatchList) : MsgBase(Msg_NormalMatchChain)
{
    public List<MatchChain>? normalMatchList = normalMatchList;

    public override void Reset() => normalMatchList = null;
}

/// <summary>Sent when a piece is hit by anything other than a plain match.</summary>
public sealed class MsgPiecesMatch(
    Pieces? matchedPieces,
    MatchTypeEnum matchType,
    MatchWayEnum matchWay) : MsgBase(Msg_PiecesMatch)
{
    public Pieces? matchedPieces = matchedPieces;
    public MatchTypeEnum matchType = matchType;
    public MatchWayEnum matchWay = matchWay;

    public override void Reset()
    {
        matchedPieces = null;
        matchType = MatchType_None;
        matchWay = MatchWay_None;
    }
}

/// <summary>The pieces that are falling in a frame.</summary>
public sealed class MsgPiecesDrop(List<Pieces>? piecesDropList) : MsgBase(Msg_PiecesDrop)
{
    public List<Pieces>? piecesDropList = piecesDropList;

    public override void Reset() => piecesDropList = null;
}

/// <summary>Sent when a piece enters a portal.</summary>
public sealed class MsgTransmitStart(ItemTransmit itemTransmitIn, ItemTransmit itemTransmitOut) : MsgBase(Msg_TransmitStart)
{
    public ItemTransmit itemTransmitIn = itemTransmitIn;
    public ItemTransmit itemTransmitOut = itemTransmitOut;
}

/// <summary>Sent when a collectable piece leaves the board through a hole.</summary>
public sealed class MsgDropCollectOccur(ItemCollectionHole itemCollectionHole) : MsgBase(Msg_DropCollectOccur)
{
    public ItemCollectionHole itemCollectionHole = itemCollectionHole;
}

/// <summary>Sent when the pieces are shuffled.</summary>
public sealed class MsgShuffle(List<Pieces> shuffleList, bool useItem) : MsgBase(Msg_Shuffle)
{
    public List<Pieces> shuffleList = shuffleList;

    /// <summary>Whether the player used the shuffle prop. Otherwise there was no possible move left.</summary>
    public bool useItem = useItem;
}

/// <summary>Sent when boosters have turned plain pieces into special ones.</summary>
public sealed class MsgRandomChangeToEffectPieces(List<Pieces> effectPiecesList) : MsgBase(Msg_RandomChangeToEffectPieces)
{
    public List<Pieces> effectPiecesList = effectPiecesList;
}

/// <summary>Sent when chameleon pieces have changed to their next colour.</summary>
public sealed class MsgChameleonEffect(List<Pieces> chameleonList) : MsgBase(Msg_ChameleonEffect)
{
    public List<Pieces> chameleonList = chameleonList;
}

/// <summary>Sent when a gift piece has opened.</summary>
public sealed class MsgGiftPiecesMatch(List<BlockBase?> newCreateList) : MsgBase(Msg_GiftPiecesMatch)
{
    /// <summary>The new blocks in the order of their creation; null where an element could not be created.</summary>
    public List<BlockBase?> newCreateList = newCreateList;
}

/// <summary>A hint: the best swap, and the chain of pieces that it matches.</summary>
public sealed class MsgSwapTipsInfo(MatchSwap matchSwap, MatchChain? matchChain) : MsgBase(Msg_SwapTipsInfo)
{
    public MatchSwap matchSwap = matchSwap;
    public MatchChain? matchChain = matchChain;
}

/// <summary>One step of the hint that shows the flow of the board.</summary>
public sealed class MsgMoveLineTipsInfo(MatchTile? matchTile, Pieces? pieces) : MsgBase(Msg_MoveLineTipsInfo)
{
    public MatchTile? matchTile = matchTile;
    public Pieces? pieces = pieces;
}
