namespace Levels.Soak;

/// <summary>What holds on every board that waits for a swap, whatever happened before.</summary>
static class BoardCheck
{
    /// <summary>The first thing that is wrong with the board; none when it is sound.</summary>
    public static string? FindFault(MatchDataPool level)
    {
        if (level.globalLockSwapTimes != 0) return $"the global swap lock is {level.globalLockSwapTimes}";
        if (level.transmitCopyList.Count > 0) return $"{level.transmitCopyList[0]} is still passing a portal";

        for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
        {
            for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
            {
                if (FindCellFault(level, column, row) is { } fault) return $"cell ({column}, {row}): {fault}";
            }
        }

        return FindRegistryFault(level);
    }

    static string? FindCellFault(MatchDataPool level, int column, int row)
    {
        if (level.getExistStateAtColumnRow(column, row, ChessBoardState_ForbidFill)) return "still closed for new pieces";
        if (level.getExistStateAtColumnRow(column, row, ChessBoardState_SingleMatch)) return "still aimed at";
        foreach (ItemBase item in level._items[column, row].getWholeItems())
        {
            if (FindItemFault(level, item, column, row) is { } fault) return $"{item}: {fault}";
        }

        if (level._chessBoard[column, row] is { } pieces) return FindPiecesFault(level, pieces, column, row) is { } fault ? $"{pieces}: {fault}" : null;
        return FindFeeder(level, column, row) is { } feeder ? $"empty, though {feeder} could fill it" : null;
    }

    static string? FindBlockFault(BlockBase block, int column, int row)
    {
        if (block.Column != column || block.Row != row) return "thinks that it stands elsewhere";
        if (!block.isMatchStateNone()) return $"is {block.MatchState}";
        if (!block.isMatchRecoverStateNone()) return "still recovers from a hit";
        if (block.beMatchLockedTimes != 0) return $"has {block.beMatchLockedTimes} match locks";
        return null;
    }

    static string? FindItemFault(MatchDataPool level, ItemBase item, int column, int row)
    {
        if (FindBlockFault(item, column, row) is { } fault) return fault;
        if (item is IPiecesRider rider && rider.AttachPieces != level._chessBoard[column, row]) return "sits on a piece that is not there";
        if (item is ItemCat cat && cat.getIsHide()) return "still hides";
        if (item is ItemCatNest nest && nest.ExistCat != level._items[column, row].isHaveFixedItem(Ele_Cat)) return "is wrong about its cat";
        return null;
    }

    static string? FindPiecesFault(MatchDataPool level, Pieces pieces, int column, int row)
    {
        if (FindBlockFault(pieces, column, row) is { } fault) return fault;
        if (level.getPiecesWithID(pieces.ObjUUID) != pieces) return "is not known to the board";
        if (!pieces.isDropStateNone()) return "still falls";
        if (pieces.dropLockedTimes != 0) return $"has {pieces.dropLockedTimes} drop locks";
        if (pieces.beSwapLockedTimes != 0) return $"has {pieces.beSwapLockedTimes} swap locks";
        if (pieces.beEffectMatchLockedTimes != 0) return $"has {pieces.beEffectMatchLockedTimes} effect locks";
        if (!pieces.NormalMatchEnable) return "is kept out of matches";
        if (pieces.BeInSwapping || pieces.BeInCombining || pieces.WillBeCollect || pieces.BeColorEffectHit) return "is still busy";
        if (!pieces.CurrentPos.Equals(level.pointForColumnRow(column, row))) return $"is drawn at {pieces.CurrentPos}";
        if (level._items[column, row].isHavePiecesOrderItem()) return "shares its cell with an obstacle";
        return pieces.isCollectionTypePieces() && IsWayOutOpen(level, column, row) ? "should have left through the exit" : null;
    }

    static bool IsWayOutOpen(MatchDataPool level, int column, int row) =>
        level.isMatchZoneColumnRow(column, row)
        && level._items[column, row].isHaveCollectionHole()
        && !level._items[column, row].isHaveTopOrderItem()
        && IsWayOpen(level, column, row);

    /// <summary>The piece of the cell may go where the flow leads.</summary>
    static bool IsWayOpen(MatchDataPool level, int column, int row) =>
        !level._items[column, row].isHaveForbidPiecesDrop()
        && !level.isUnderCurtain(column, row)
        && !level.checkItemFenceExist(column, row, level.getMoveDirection(column, row));

    /// <summary>What should have filled an empty cell by now: a spawner in it, or a piece that could flow in.</summary>
    static BlockBase? FindFeeder(MatchDataPool level, int column, int row)
    {
        MatchItem items = level._items[column, row];
        if (level._tiles[column, row] == null || items.isHaveOccupyTerrain() || level.isUnderCurtain(column, row)) return null;

        List<CoordinateInt> feeders = [];
        level.findSourceColumnRow(new CoordinateInt(column, row), feeders);
        foreach (CoordinateInt feeder in feeders)
        {
            if (level._chessBoard[feeder.column, feeder.row] is not { } pieces || !IsWayOpen(level, feeder.column, feeder.row)) continue;

            // Only one cover has room in a cell, and the piece would bring another one.
            if (!items.isHaveTopOrderItem() || !level._items[feeder.column, feeder.row].isHaveTopOrderItem()) return pieces;
        }

        return feeders.Count == 0 ? items.getFixedTypeItem(Ele_PiecesCreate) : null;
    }

    /// <summary>The registry lists every block of the board once, and nothing else.</summary>
    static string? FindRegistryFault(MatchDataPool level)
    {
        HashSet<BlockBase> onBoard = [];
        int piecesCount = 0;
        foreach (MatchItem items in level._items)
        {
            foreach (ItemBase item in items.getWholeItems())
            {
                if (item is not ItemMultiLink { RealityObject: not null }) onBoard.Add(item);
            }
        }

        foreach (Pieces? pieces in level._chessBoard)
        {
            if (pieces == null) continue;
            onBoard.Add(pieces);
            piecesCount++;
        }

        if (level.piecesNumberCache.Count != piecesCount) return $"{level.piecesNumberCache.Count} pieces are known, {piecesCount} are there";

        foreach ((MyElement kind, List<BlockBase> list) in level.recordElementMap)
        {
            foreach (BlockBase block in list)
            {
                if (block.ElementType != kind || !onBoard.Remove(block)) return $"{block} is listed under {kind}, but not there or listed twice";
            }
        }

        foreach (BlockBase block in onBoard)
        {
            if (level.getElementList(block.ElementType) != null) return $"{block} is on the board, but not listed";
        }

        return null;
    }
}
