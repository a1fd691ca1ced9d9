/*
 * Grows marshmallow by at most one lump or net per request. checkNeedGrowth decides from the
 * level's counters whether growth is due, and tryGrow uses up that flag and tries both kinds of
 * growth in random order. Both kinds need a cell that passes marshmallowCouldCreateAtColumnRow,
 * and protect the new item while it grows.
 */
namespace MatchThree;

/// <summary>Spreads marshmallow after each move that didn't hit any: as a new lump below a piece, or as a net over a piece above a lump.</summary>
public sealed class MarshmallowControl(MatchDataPool pool) : GrowingControl(pool)
{
    bool marshmallowNeedDiffusion;

    protected override bool IsGrowthDue => marshmallowNeedDiffusion;

    protected override void checkNeedGrowth()
    {
        // A hit or a newly created marshmallow cancels this growth. Both records are reset here,
        // so that they don't cancel the next one as well.
        if (level.HadMarshmallowMatched || level.CreateMarshmallowNum > 0)
        {
            level.HadMarshmallowMatched = false;
            level.CreateMarshmallowNum = 0;
        }
        else
        {
            marshmallowNeedDiffusion = true;
        }
    }

    protected override bool tryGrow()
    {
        if (!marshmallowNeedDiffusion) return false;
        // Cleared before the attempt, so growth that finds no place isn't retried until it is
        // requested again.
        marshmallowNeedDiffusion = false;
        return tryCreateMarshmallow();
    }

    bool tryCreateMarshmallow()
    {
        if (elements(Ele_Marshmallow_Lump).Count == 0) return false;
        // Of the 100 values, 51 to 99 try a lump first, a chance of 49%; 0 to 50 try a net first.
        // The second kind is only tried if the first finds no place.
        return MatchDataPool.RandomInt(0, 99) > 50
            ? checkCreateNewLevel1() || checkCreateNewLevel2()
            : checkCreateNewLevel2() || checkCreateNewLevel1();
    }

    /// <summary>Creates a new lump below a piece next to the existing lumps.</summary>
    bool checkCreateNewLevel1()
    {
        List<CoordinateInt> sources = [];
        foreach (BlockBase lump in elements(Ele_Marshmallow_Lump))
        {
            if (isInPlay(lump)) sources.Add(new CoordinateInt(lump.Column, lump.Row));
        }

        // Skip cells with ice: if it were replaced, it would never count towards its goal.
        List<CoordinateInt> cells = [];
        level.getMultipleRoundPos(sources, cells, level.ExistFenceThisRound);
        cells.RemoveAll(cell => !marshmallowCouldCreateAtColumnRow(cell.column, cell.row) || itemsAt(cell).getBottomOrderItem() != null);
        if (cells.Count == 0) return false;

        CoordinateInt picked = cells[MatchDataPool.RandomInt(0, cells.Count - 1)];
        ItemBase newLump = level.createElementAtColumnRow(picked.column, picked.row, Ele_Marshmallow_Lump, 1)!;
        protectWhileGrowing(newLump, Cof_Time_MarshmallowSpread);
        // If all marshmallow must be removed, the new lump has to go too, so the goal rises by 1
        // with it.
        if (level.NeedRemoveAllMarshmallow) GameDirector.getInstance().addMissionTargetNum(Mission_Marshmallow, 1);
        post(new MsgMarshmallowSpread(findSource(picked, sources), newLump));
        return true;
    }

    /// <summary>Creates a net over the piece above one of the lumps.</summary>
    bool checkCreateNewLevel2()
    {
        // The list can't be empty here, because tryCreateMarshmallow has checked it. The search
        // wraps around, so false means that no lump has a suitable piece above it.
        if (!tryPickAtRandom(elements(Ele_Marshmallow_Lump), isFreeForNet, out BlockBase lump)) return false;
        ItemBase net = level.createElementAtColumnRow(lump.Column, lump.Row, Ele_Marshmallow_Net, 1)!;
        protectWhileGrowing(net, Cof_Time_MarshmallowSpread);
        post(new MsgMarshmallowGrow(net));
        return true;
    }

    bool isFreeForNet(BlockBase lump) => marshmallowCouldCreateAtColumnRow(lump.Column, lump.Row);

    /// <summary>
    /// isInPlay comes first, so the board arrays are only read for cells in the active zone. A cell
    /// without a piece fails.
    /// </summary>
    bool marshmallowCouldCreateAtColumnRow(int column, int row) =>
        isInPlay(column, row)
        && level._chessBoard[column, row] is { } pieces
        && isUndisturbed(pieces) && pieces.isDropStateNone()
        && !pieces.isCollectionTypePieces()
        && !level._items[column, row].isHaveTopOrderItem();

    /// <summary>
    /// Returns null if none of the cell's neighbours is among the sources.
    /// </summary>
    ItemBase? findSource(CoordinateInt cell, List<CoordinateInt> sources)
    {
        List<CoordinateInt> neighbours = [];
        level.getSingleRoundPos(cell, neighbours, false);
        int index = neighbours.FindIndex(sources.Contains);
        return index < 0 ? null : itemsAt(neighbours[index]).getFixedTypeItem(Ele_Marshmallow_Lump);
    }
}
