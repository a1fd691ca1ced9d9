namespace MatchThree;

/// <summary>Chooses the cells that a charged magic box hits.</summary>
public sealed class MagicBoxControl(MatchDataPool pool) : ChargingControl<ItemMagicBox>(pool, Ele_MagicBox, fullLevel: 2)
{
    /// <summary>Hits the elements prioritised by the level first, then resting pieces and obstacles, then falling pieces, then any cell.</summary>
    protected override void strike(ItemMagicBox item)
    {
        List<(CoordinateInt pos, ulong id)> targets = [];
        foreach (List<BlockBase> group in groupByPriority()) pickTargets(group, targets, block => isFree(cellOf(block)), aimAt);

        List<CoordinateInt> cells = findCells();
        List<Pieces> falling = [];
        pickTargets(cells, targets, cell => isFree(cell) && isWorthStriking(cell, falling), aimAtPieces);
        pickTargets(falling, targets, pieces => isFree(cellOf(pieces)), static pieces => (cellOf(pieces), pieces.ObjUUID));
        pickTargets(cells, targets, cell => !isMagicBox(cell) && !targets.Exists(target => target.pos == cell), static cell => (cell, 0));

        GameDirector.getInstance()._matchControler.eleStrikeMatch_MagicBox(targets);
        post(new MsgStrikeMatchMagicBox(item, targets));
    }

    /// <summary>Adds random targets from the list until there are enough, or no more entries fit.</summary>
    void pickTargets<T>(
        List<T> from,
        List<(CoordinateInt pos, ulong id)> targets,
        Func<T, bool> fits,
        Func<T, (CoordinateInt pos, ulong id)> aim)
    {
        while (targets.Count < level.MagicboxMatchNum && from.Count > 0 && tryPickAtRandom(from, fits, out T picked))
        {
            (CoordinateInt pos, ulong id) target = aim(picked);
            level.increaseStateAtColumnRow(target.pos.column, target.pos.row, ChessBoardState_SingleMatch, 1);
            targets.Add(target);
        }
    }

    List<List<BlockBase>> groupByPriority()
    {
        OrderedDictionary<int, List<BlockBase>> groups = [];
        foreach ((MyElement kind, int priority) in level.magicboxMatchPriorityList)
        {
            if (!groups.TryGetValue(priority, out List<BlockBase>? group)) groups.Add(priority, group = []);
            group.AddRange(elements(kind));
        }

        return [.. groups.Values];
    }

    List<CoordinateInt> findCells()
    {
        List<CoordinateInt> cells = [];
        for (int column = level.Zone.StartColumn; column <= level.Zone.EndColumn; column++)
        {
            for (int row = level.Zone.StartRow; row <= level.Zone.EndRow; row++)
            {
                if (level._tiles[column, row] != null && isInPlay(column, row)) cells.Add(new CoordinateInt(column, row));
            }
        }

        return cells;
    }

    bool isFree(CoordinateInt cell) =>
        !level.getExistStateAtColumnRow(cell.column, cell.row, ChessBoardState_SingleMatch) && isInPlay(cell);

    /// <summary>Whether the cell contains a resting piece or an item to hit. Falling pieces are added to the list for later.</summary>
    bool isWorthStriking(CoordinateInt cell, List<Pieces> falling)
    {
        if (level._chessBoard[cell.column, cell.row] is not { } pieces) return itemsAt(cell).isHaveNeedEffectMatchItem() && !isMagicBox(cell);
        if (!pieces.isMatchStateNone()) return false;
        if (pieces.isDropStateNone()) return true;
        if (!falling.Contains(pieces)) falling.Add(pieces);
        return false;
    }

    bool isMagicBox(CoordinateInt cell) => itemsAt(cell).isHaveFixedItem(Ele_MagicBox);

    (CoordinateInt, ulong) aimAtPieces(CoordinateInt cell) => (cell, level._chessBoard[cell.column, cell.row]?.ObjUUID ?? 0);

    /// <summary>Returns the cell, and the id of the piece in it or below the item, so that the piece stays there until the hit.</summary>
    static (CoordinateInt, ulong) aimAt(BlockBase block) => block switch
    {
        Pieces => (cellOf(block), block.ObjUUID),
        IAttachedToPiece attached => (cellOf(block), attached.AttachPieces?.ObjUUID ?? 0),
        _ => (cellOf(block), 0),
    };

    static CoordinateInt cellOf(BlockBase block) => new(block.Column, block.Row);
}
