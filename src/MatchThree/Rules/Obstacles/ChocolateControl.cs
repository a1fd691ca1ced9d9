/*
 * Grows black and white chocolate separately, each only if none of its colour was hit or created
 * since the last check. checkNeedGrowth turns the level's records into two flags, and tryGrow uses
 * them up. To spread, addSources gathers the starting cells in currentPosList, findCandidates
 * sorts the cells around them into normal and special pieces, and tryDiffusion replaces one at
 * random. White chocolate also raises one small piece to GrownUpLevel before it spreads.
 */
namespace MatchThree;

/// <summary>Spreads chocolate to a neighbouring piece after each move that didn't hit any. White chocolate grows to its full level first.</summary>
public sealed class ChocolateControl(MatchDataPool pool) : GrowingControl(pool)
{
    const int GrownUpLevel = 2;

    bool blackChocolateNeedDiffusion;
    bool WhiteChocolateNeedDiffusion;

    /// <summary>
    /// Cells that the current colour spreads from. It must be refilled for each colour, since both
    /// findCandidates and findSource read it.
    /// </summary>
    readonly List<CoordinateInt> currentPosList = [];
    readonly List<CoordinateInt> roundPosList = [];
    readonly List<CoordinateInt> validRoundPosWithEffectList = [];
    readonly List<CoordinateInt> validRoundPosWithNormalList = [];
    readonly List<CoordinateInt> sourceList = [];

    protected override bool IsGrowthDue => blackChocolateNeedDiffusion || WhiteChocolateNeedDiffusion;

    protected override void checkNeedGrowth()
    {
        if (level.HadChocolateMatched || level.CreateChocolateNum > 0)
        {
            // Resetting the records makes a hit or a new chocolate hold back growth for one check
            // only.
            level.HadChocolateMatched = false;
            level.CreateChocolateNum = 0;
        }
        else
        {
            blackChocolateNeedDiffusion = true;
        }

        if (level.HadWhiteChocMatched || level.CreateWhiteChocNum > 0)
        {
            level.HadWhiteChocMatched = false;
            level.CreateWhiteChocNum = 0;
        }
        else
        {
            WhiteChocolateNeedDiffusion = true;
        }
    }

    protected override bool tryGrow()
    {
        // Two separate statements, so that white still gets its turn when black has grown; a
        // single || would skip it.
        bool black = blackChocolateNeedDiffusion && tryBlackChocolateDiffusion();
        bool white = WhiteChocolateNeedDiffusion && tryWhiteChocolateDiffusion();
        // Cleared even if nothing could grow, so there is no further attempt until the next
        // checkNeedGrowth.
        blackChocolateNeedDiffusion = WhiteChocolateNeedDiffusion = false;
        return black || white;
    }

    bool tryBlackChocolateDiffusion()
    {
        currentPosList.Clear();
        addSources(Ele_Chocolate);
        addSources(Ele_ChocMachine);
        return tryDiffusion(Ele_Chocolate);
    }

    bool tryWhiteChocolateDiffusion()
    {
        // Comes before the sources are gathered, so a chocolate that has just reached level 2 can
        // already spread in the same turn.
        bool grown = tryLevelOneWhiteChocGrow();
        currentPosList.Clear();
        addSources(Ele_WhiteChoc, GrownUpLevel);
        // tryDiffusion stands first because it must run even if a chocolate has grown.
        return tryDiffusion(Ele_WhiteChoc) || grown;
    }

    bool tryLevelOneWhiteChocGrow()
    {
        // One of these is picked at random, so at most one small chocolate grows per turn.
        List<BlockBase> small = elements(Ele_WhiteChoc).FindAll(
            choc => choc.ItemLevel < GrownUpLevel && !((ItemWhiteChoc)choc).IsGrowing && isInPlay(choc));
        if (small.Count == 0) return false;

        var chocolate = (ItemWhiteChoc)small[MatchDataPool.RandomInt(0, small.Count - 1)];
        chocolate.ItemLevel = GrownUpLevel;
        protectWhileGrowing(chocolate, Cof_Time_ChocolateGrow);
        post(new MsgChocolateGrow(chocolate));
        return true;
    }

    void addSources(MyElement kind, int minLevel = 0)
    {
        foreach (BlockBase source in elements(kind))
        {
            if (source.ItemLevel >= minLevel && isInPlay(source)) currentPosList.Add(new CoordinateInt(source.Column, source.Row));
        }
    }

    /// <summary>Creates one new chocolate next to the sources. Special pieces are only replaced if there are no others.</summary>
    bool tryDiffusion(MyElement kind)
    {
        findCandidates();
        List<CoordinateInt> cells = validRoundPosWithNormalList.Count > 0 ? validRoundPosWithNormalList : validRoundPosWithEffectList;
        if (cells.Count == 0) return false;

        CoordinateInt cell = cells[MatchDataPool.RandomInt(0, cells.Count - 1)];
        // Read before the new chocolate is created, as the message and the deletion below both
        // need the old piece.
        Pieces? replaced = level._chessBoard[cell.column, cell.row];
        // New chocolate starts at level 1, so a white one has to grow before it can spread itself.
        ItemBase chocolate = level.createElementAtColumnRow(cell.column, cell.row, kind, 1)!;
        protectWhileGrowing(chocolate, Cof_Time_ChocolateSpread);
        // When the goal is to remove all chocolate, each new one raises the target by 1.
        if (level.NeedRemoveAllChocolate) GameDirector.getInstance().addMissionTargetNum(Mission_Chocolate, 1);

        post(new MsgChocolateSpread(findSource(cell, kind), replaced, chocolate));
        // The piece is deleted only after the message that refers to it has been posted.
        level.deletePieces(replaced);
        return true;
    }

    void findCandidates()
    {
        roundPosList.Clear();
        validRoundPosWithEffectList.Clear();
        validRoundPosWithNormalList.Clear();
        level.getMultipleRoundPos(currentPosList, roundPosList, level.ExistFenceThisRound);
        foreach (CoordinateInt cell in roundPosList)
        {
            if (!chocolateCouldCoverAtColumnRow(cell.column, cell.row)) continue;
            // The check above has ruled out cells without a piece, so the value can't be null
            // here.
            bool special = level._chessBoard[cell.column, cell.row]!.couldSwapMatchDirectly();
            (special ? validRoundPosWithEffectList : validRoundPosWithNormalList).Add(cell);
        }
    }

    /// <summary>
    /// The position is tested before the board is read. The piece must be at rest and either have a
    /// base colour or be a special one, with no top order item over it and no single match on its
    /// cell.
    /// </summary>
    bool chocolateCouldCoverAtColumnRow(int column, int row) =>
        isInPlay(column, row)
        && level._chessBoard[column, row] is { } pieces
        && isUndisturbed(pieces) && pieces.isDropStateNone()
        && (pieces.isBaseColorTypePieces() || pieces.couldSwapMatchDirectly())
        && !level._items[column, row].isHaveTopOrderItem()
        && !level.getExistStateAtColumnRow(column, row, ChessBoardState_SingleMatch);

    /// <summary>
    /// Returns the item in the first neighbouring cell that was a source: chocolate of this kind
    /// or, failing that, the machine. The result is null if no neighbour was a source.
    /// </summary>
    ItemBase? findSource(CoordinateInt cell, MyElement kind)
    {
        sourceList.Clear();
        level.getSingleRoundPos(cell, sourceList, false);
        foreach (CoordinateInt source in sourceList)
        {
            if (currentPosList.Contains(source)) return itemsAt(source).getFixedTypeItem(kind) ?? itemsAt(source).getFixedTypeItem(Ele_ChocMachine);
        }

        return null;
    }
}
