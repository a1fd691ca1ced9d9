/*
 * Looks for anything left over on a board that should be at rest: locks, unfinished states, gaps
 * that should have been filled and blocks that the registry has wrong. FindFault tests the
 * board-wide state, then the cells column by column, and the registry last. The helpers return
 * null when they find nothing, and their callers put the cell or block in front of the text they
 * get. SoakRun calls this after RunToWait and before the next move. On a moving board, normal
 * intermediate states would be reported as faults.
 */
namespace Levels.Soak;

/// <summary>Checks the invariants of a board that is waiting for a swap.</summary>
static class BoardCheck
{
    /// <summary>Returns the first fault of the board, or null if there is none.</summary>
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

    /// <summary>
    /// Checks the cell's own state, then its items, then its piece. If there is no piece, the
    /// question is instead whether the cell may be empty.
    /// </summary>
    static string? FindCellFault(MatchDataPool level, int column, int row)
    {
        if (level.getExistStateAtColumnRow(column, row, ChessBoardState_ForbidFill)) return "still closed for new pieces";
        if (level.getExistStateAtColumnRow(column, row, ChessBoardState_SingleMatch)) return "still a target";
        foreach (ItemBase item in level._items[column, row].getWholeItems())
        {
            if (FindItemFault(level, item, column, row) is { } fault) return $"{item}: {fault}";
        }

        if (level._chessBoard[column, row] is { } pieces) return FindPiecesFault(level, pieces, column, row) is { } fault ? $"{pieces}: {fault}" : null;
        return FindFeeder(level, column, row) is { } feeder ? $"empty, though {feeder} could fill it" : null;
    }

    /// <summary>
    /// Holds the rules that items and pieces share. A block stores its own position, which has to
    /// agree with the array slot it was found in. The lock count must be exactly zero, so a
    /// negative count is a fault as well.
    /// </summary>
    static string? FindBlockFault(BlockBase block, int column, int row)
    {
        if (block.Column != column || block.Row != row) return "stores another position";
        if (!block.isMatchStateNone()) return $"is {block.MatchState}";
        if (!block.isMatchRecoverStateNone()) return "is still recovering from a hit";
        if (block.beMatchLockedTimes != 0) return $"has {block.beMatchLockedTimes} match locks";
        return null;
    }

    static string? FindItemFault(MatchDataPool level, ItemBase item, int column, int row)
    {
        if (FindBlockFault(item, column, row) is { } fault) return fault;
        // Null is compared like any other value: an item attached to nothing passes if the cell
        // has no piece.
        if (item is IAttachedToPiece attached && attached.AttachPieces != level._chessBoard[column, row]) return "is attached to a piece that is not there";
        if (item is ItemCat cat && cat.getIsHide()) return "is still hidden";
        // Fails in both directions: a nest that claims a cat the cell lacks, and a cat that the
        // nest doesn't know of.
        if (item is ItemCatNest nest && nest.ExistCat != level._items[column, row].isHaveFixedItem(Ele_Cat)) return "disagrees with the board about its cat";
        return null;
    }

    static string? FindPiecesFault(MatchDataPool level, Pieces pieces, int column, int row)
    {
        if (FindBlockFault(pieces, column, row) is { } fault) return fault;
        // Fails if the ID leads to nothing or to a different piece.
        if (level.getPiecesWithID(pieces.ObjUUID) != pieces) return "is not registered under its ID";
        if (!pieces.isDropStateNone()) return "is still falling";
        if (pieces.dropLockedTimes != 0) return $"has {pieces.dropLockedTimes} drop locks";
        if (pieces.beSwapLockedTimes != 0) return $"has {pieces.beSwapLockedTimes} swap locks";
        if (pieces.beEffectMatchLockedTimes != 0) return $"has {pieces.beEffectMatchLockedTimes} effect locks";
        if (!pieces.NormalMatchEnable) return "can't be matched";
        if (pieces.BeInSwapping || pieces.BeInCombining || pieces.WillBeCollect || pieces.BeColorEffectHit) return "is still busy";
        if (!pieces.CurrentPos.Equals(level.pointForColumnRow(column, row))) return $"is drawn at {pieces.CurrentPos}";
        if (level._items[column, row].isHavePiecesOrderItem()) return "shares its cell with an obstacle";
        // A collectable piece may rest anywhere except on an exit that it could leave through.
        return pieces.isCollectionTypePieces() && IsWayOutOpen(level, column, row) ? "should have left through the exit" : null;
    }

    /// <summary>
    /// If any one of these conditions fails, the piece may stay where it is.
    /// </summary>
    static bool IsWayOutOpen(MatchDataPool level, int column, int row) =>
        level.isMatchZoneColumnRow(column, row)
        && level._items[column, row].isHaveCollectionHole()
        && !level._items[column, row].isHaveTopOrderItem()
        && IsWayOpen(level, column, row);

    /// <summary>Whether the cell's piece can move in the flow direction.</summary>
    static bool IsWayOpen(MatchDataPool level, int column, int row) =>
        !level._items[column, row].isHaveForbidPiecesDrop()
        && !level.isUnderCurtain(column, row)
        && !level.checkItemFenceExist(column, row, level.getMoveDirection(column, row));

    /// <summary>Returns what should have filled an empty cell by now, if anything: its spawner, or a piece that could flow in.</summary>
    static BlockBase? FindFeeder(MatchDataPool level, int column, int row)
    {
        MatchItem items = level._items[column, row];
        // These cells may stay empty: those without a tile, those taken up by terrain and those
        // under a curtain.
        if (level._tiles[column, row] == null || items.isHaveOccupyTerrain() || level.isUnderCurtain(column, row)) return null;

        List<CoordinateInt> feeders = [];
        level.findSourceColumnRow(new CoordinateInt(column, row), feeders);
        foreach (CoordinateInt feeder in feeders)
        {
            // A source that is itself empty is no feeder. FindFault judges that cell separately,
            // so in a row of gaps the fault is reported for the one next to a movable piece or a
            // spawner.
            if (level._chessBoard[feeder.column, feeder.row] is not { } pieces || !IsWayOpen(level, feeder.column, feeder.row)) continue;

            // A cell can have only one cover, and the piece would bring its own.
            if (!items.isHaveTopOrderItem() || !level._items[feeder.column, feeder.row].isHaveTopOrderItem()) return pieces;
        }

        // The cell's own spawner counts only if no source cell exists. With sources that are all
        // blocked, the cell may stay empty.
        return feeders.Count == 0 ? items.getFixedTypeItem(Ele_PiecesCreate) : null;
    }

    /// <summary>Checks that the registry lists every block on the board exactly once, and nothing else.</summary>
    static string? FindRegistryFault(MatchDataPool level)
    {
        // Holds the blocks not yet matched with a registry entry. It is filled from the board,
        // then emptied by the registry, and whatever remains was not listed.
        HashSet<BlockBase> onBoard = [];
        int piecesCount = 0;
        foreach (MatchItem items in level._items)
        {
            foreach (ItemBase item in items.getWholeItems())
            {
                // A link that has a RealityObject is left out, so finding it in the registry is a
                // fault.
                if (item is not ItemMultiLink { RealityObject: not null }) onBoard.Add(item);
            }
        }

        foreach (Pieces? pieces in level._chessBoard)
        {
            if (pieces == null) continue;
            onBoard.Add(pieces);
            piecesCount++;
        }

        // Compares the numbers only, not which pieces are cached.
        if (level.piecesNumberCache.Count != piecesCount) return $"{level.piecesNumberCache.Count} pieces are counted, {piecesCount} are on the board";

        foreach ((MyElement kind, List<BlockBase> list) in level.recordElementMap)
        {
            foreach (BlockBase block in list)
            {
                // Remove returns false for a block that isn't in the set. A block listed twice is
                // removed the first time and fails the second time.
                if (block.ElementType != kind || !onBoard.Remove(block)) return $"{block} is listed under {kind}, but not there or listed twice";
            }
        }

        foreach (BlockBase block in onBoard)
        {
            // A leftover block is a fault only if the registry keeps a list for its type.
            if (level.getElementList(block.ElementType) != null) return $"{block} is on the board, but not listed";
        }

        return null;
    }
}
