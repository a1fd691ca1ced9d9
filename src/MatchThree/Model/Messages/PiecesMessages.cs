namespace MatchThree;

/// <summary>Two pieces change places, or go back where they came from.</summary>
public sealed class MsgSwapPieces(Pieces? piecesA, Pieces? piecesB, int fromColumn, int fromRow, int toColumn, int toRow)
    : MsgBase(Msg_SwapPieces)
{
    /// <summary>The piece that the player moved.</summary>
    public Pieces? piecesA = piecesA;

    /// <summary>The piece at the target; none when that cell was empty.</summary>
    public Pieces? piecesB = piecesB;

    /// <summary>Where each piece stands after this move.</summary>
    public CoordinateInt posA = new(fromColumn, fromRow);
    public CoordinateInt posB = new(toColumn, toRow);

    /// <summary>The swap made no match and is undone.</summary>
    public bool swapBack;
    public bool swapWithEmptyTile;

    /// <summary>A prop forced the swap; it costs no move.</summary>
    public bool forceSwap;
    public bool samePiecesType;
}

/// <summary>Something at the target refuses a swap.</summary>
public sealed class MsgPiecesSwapBeObstruct(Pieces targetPieces, CoordinateInt moveDirection) : MsgBase(Msg_PiecesSwapBeObstruct)
{
    /// <summary>The piece that the player tried to move.</summary>
    public Pieces targetPieces = targetPieces;
    public CoordinateInt moveDirection = moveDirection;
}

/// <summary>The chains that one look at the board found.</summary>
public sealed class MsgPiecesNormalMatch(List<MatchChain>? normalMatchList) : MsgBase(Msg_NormalMatchChain)
{
    public List<MatchChain>? normalMatchList = normalMatchList;

    public override void Reset() => normalMatchList = null;
}

/// <summary>A piece was hit by anything but a plain match.</summary>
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

/// <summary>The pieces that fall in this frame.</summary>
public sealed class MsgPiecesDrop(List<Pieces>? piecesDropList) : MsgBase(Msg_PiecesDrop)
{
    public List<Pieces>? piecesDropList = piecesDropList;

    public override void Reset() => piecesDropList = null;
}

/// <summary>A piece enters a portal.</summary>
public sealed class MsgTransmitStart(ItemTransmit itemTransmitIn, ItemTransmit itemTransmitOut) : MsgBase(Msg_TransmitStart)
{
    public ItemTransmit itemTransmitIn = itemTransmitIn;
    public ItemTransmit itemTransmitOut = itemTransmitOut;
}

/// <summary>A collectable leaves the board through a hole.</summary>
public sealed class MsgDropCollectOccur(ItemCollectionHole itemCollectionHole) : MsgBase(Msg_DropCollectOccur)
{
    public ItemCollectionHole itemCollectionHole = itemCollectionHole;
}

/// <summary>The pieces were mixed.</summary>
public sealed class MsgShuffle(List<Pieces> shuffleList, bool useItem) : MsgBase(Msg_Shuffle)
{
    public List<Pieces> shuffleList = shuffleList;

    /// <summary>By the prop, not because no move was left.</summary>
    public bool useItem = useItem;
}

/// <summary>Boosters turned plain pieces into special ones.</summary>
public sealed class MsgRandomChangeToEffectPieces(List<Pieces> effectPiecesList) : MsgBase(Msg_RandomChangeToEffectPieces)
{
    public List<Pieces> effectPiecesList = effectPiecesList;
}

/// <summary>Chameleon pieces took their next colour.</summary>
public sealed class MsgChameleonEffect(List<Pieces> chameleonList) : MsgBase(Msg_ChameleonEffect)
{
    public List<Pieces> chameleonList = chameleonList;
}

/// <summary>A gift piece opened.</summary>
public sealed class MsgGiftPiecesMatch(List<BlockBase?> newCreateList) : MsgBase(Msg_GiftPiecesMatch)
{
    /// <summary>In the order they were made; none where an element could not be built.</summary>
    public List<BlockBase?> newCreateList = newCreateList;
}

/// <summary>A hint: the best swap, and the chain it makes.</summary>
public sealed class MsgSwapTipsInfo(MatchSwap matchSwap, MatchChain? matchChain) : MsgBase(Msg_SwapTipsInfo)
{
    public MatchSwap matchSwap = matchSwap;
    public MatchChain? matchChain = matchChain;
}

/// <summary>One step of the hint that runs along the flow of the board.</summary>
public sealed class MsgMoveLineTipsInfo(MatchTile? matchTile, Pieces? pieces) : MsgBase(Msg_MoveLineTipsInfo)
{
    public MatchTile? matchTile = matchTile;
    public Pieces? pieces = pieces;
}
