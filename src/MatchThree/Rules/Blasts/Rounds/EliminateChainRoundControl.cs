namespace MatchThree;

/// <summary>Hits each neighbour of a matched chain once.</summary>
public sealed class EliminateChainRoundControl(MatchDataPool level, MatchControl matchControl)
{
    readonly List<CoordinateInt> neighbours = [];
    readonly List<HandleRoundMatch> targets = [];

    /// <summary>Hits the neighbours of the given pieces, which belong to one chain.</summary>
    public void handleChainRoundEliminate(List<CreateRoundMatch> createList)
    {
        targets.Clear();
        getHandleRoundMatchWithCreate(createList, targets);
        foreach (HandleRoundMatch target in targets) fixedPosHappenChainRoundEliminate(target);
    }

    /// <summary>Collects the neighbours of the chain. Each is hit with the colour of the first piece that touches it.</summary>
    public void getHandleRoundMatchWithCreate(List<CreateRoundMatch> createList, List<HandleRoundMatch> targetList)
    {
        foreach (CreateRoundMatch create in createList)
        {
            neighbours.Clear();
            level.getSingleRoundPos(create.coordinate, neighbours, level.ExistFenceThisRound);
            foreach (CoordinateInt neighbour in neighbours)
            {
                if (checkRoundMatchContainPos(createList, neighbour) || checkRoundMatchContainPos(targetList, neighbour)) continue;
                targetList.Add(new HandleRoundMatch(neighbour, MatchType_NormalRound, create.piecesType));
            }
        }
    }

    public static bool checkRoundMatchContainPos(List<CreateRoundMatch> createList, CoordinateInt pos)
    {
        foreach (CreateRoundMatch create in createList)
        {
            if (create.coordinate == pos) return true;
        }

        return false;
    }

    public static bool checkRoundMatchContainPos(List<HandleRoundMatch> targetList, CoordinateInt pos)
    {
        foreach (HandleRoundMatch target in targetList)
        {
            if (target.coordinate == pos) return true;
        }

        return false;
    }

    /// <summary>Hits one neighbour. Returns the item or piece that was hit, if any.</summary>
    public BlockBase? fixedPosHappenChainRoundEliminate(HandleRoundMatch target)
    {
        (int column, int row) = (target.coordinate.column, target.coordinate.row);
        if (!level.isMatchZoneColumnRow(column, row, true) || !level.isMatchValidAtColumnRow(column, row)) return null;

        MatchInfoDef matchInfo = new(MatchType_NormalRound);
        MatchItem items = level._items[column, row];

        if (items.topOrderItem is { } cover)
        {
            if (cover.itemNeedPiecesRoundMatch(target.piecesType)) return hit(cover, matchInfo);
            if (cover.ElementType == Ele_Fly)
            {
                MsgDispatch.getInstance().postMsg(Msg_ItemFlyParry, new MsgBase(Msg_ItemFlyParry, cover.ObjUUID));
            }

            if (!isThinCover(cover)) return null;
        }

        if (items.piecesOrderItem is { } item)
        {
            if (!item.itemNeedPiecesRoundMatch(target.piecesType)) return null;
            matchInfo.matchPiecesType = target.piecesType;
            return hit(items.topOrderItem ?? item, matchInfo);
        }

        Pieces? pieces = level._chessBoard[column, row];
        if (!isPiecesByChainRoundEliminate(pieces)) return null;
        if (items.topOrderItem != null) return hit(items.topOrderItem, matchInfo);
        matchControl.tryMakePiecesMatch(pieces, matchInfo);
        return pieces;
    }

    /// <summary>Whether a match next to the piece breaks it.</summary>
    public static bool isPiecesByChainRoundEliminate(Pieces? pieces) =>
        pieces is { PiecesType: PiecesType_Liquorice or PiecesType_Shell or PiecesType_Coin, BeInSwapping: false };

    /// <summary>Whether the cover takes the hit if a match would otherwise hit the item or piece below it.</summary>
    public static bool isThinCover(ItemBase cover) =>
        cover.ElementType is Ele_Vine or Ele_Marshmallow_Net or Ele_IceBox;

    ItemBase hit(ItemBase item, MatchInfoDef matchInfo)
    {
        matchControl.itemIntoMatchStart(item, matchInfo);
        return item;
    }
}
