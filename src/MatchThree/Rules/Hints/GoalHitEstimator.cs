/*
 * Plays a swap through on the unchanged board and returns a score for it. findExitPaths fills
 * exitPathCells, which countHits reads but doesn't clear, so it has to run first, and again once
 * collectables have moved. countHits starts from either the swapped special pieces or the matched
 * chains, then works off two queues until no blast is left. Blasts go through fire and strike,
 * matches through match and touch, and both end in countPieces and countItems, which fill
 * struckGoals and helpfulHits. The sets of struck cells and blocks are shared by these steps, so
 * that a block isn't counted twice.
 */
namespace MatchThree;

/// <summary>
/// Predicts how many hits of a move would help open goals, as far as a player can see before anything falls. Doesn't draw random numbers or
/// change the board.
/// </summary>
sealed class GoalHitEstimator(MatchDataPool level, MatchControl matchControl)
{
    /// <summary>The assumed hits of effects with an unpredictable target: a fish that carries a line or a bomb, or a magic box.</summary>
    const int AssumedHits = 3;

    readonly HashSet<CoordinateInt> exitPathCells = [];
    /// <summary>
    /// Cells that a blast may no longer hit. Since strike enters a cell just once, chained blasts
    /// can't set each other off forever.
    /// </summary>
    readonly HashSet<CoordinateInt> struckCells = [];
    /// <summary>
    /// Pieces and items already counted. Needed besides struckCells because touch doesn't mark its
    /// cell, and because one block can span several cells.
    /// </summary>
    readonly HashSet<BlockBase> struckBlocks = [];
    readonly Dictionary<MissionTypeEnum, int> struckGoals = [];
    readonly Queue<(PiecesEffectType effect, CoordinateInt cell)> fired = [];
    /// <summary>
    /// Cells hit by magic stones. They wait here until the current blast has finished.
    /// </summary>
    readonly Queue<CoordinateInt> struckLater = [];
    /// <summary>
    /// Scratch list, refilled for each piece. It may be looped over while cells are struck because
    /// strike and touch only queue new blasts and don't refill it.
    /// </summary>
    readonly List<CoordinateInt> neighbours = [];

    /// <summary>Useful hits that don't count towards a goal directly.</summary>
    int helpfulHits;

    /// <summary>Whether the blast started on jam or has passed over some.</summary>
    bool carriesJam;

    /// <summary>Finds the cells on the way of collectables to their exits. Call this before trying any move.</summary>
    public void findExitPaths()
    {
        exitPathCells.Clear();
        foreach (CoordinateInt cell in zoneCells())
        {
            if (level._chessBoard[cell.column, cell.row]?.isCollectionTypePieces() != true) continue;
            CoordinateInt pos = cell;
            // Follows the flow from cell to cell. Add returns false on a cell that is already
            // known, which ends the walk where two paths join and also stops it from circling. The
            // collectable's own cell isn't added by its own walk.
            while (level.findTargetColumnRow(pos, out int column, out int row) && exitPathCells.Add(pos = new CoordinateInt(column, row)))
            {
            }
        }
    }

    /// <summary>Counts the hits of a move that help open goals. The pair must already be swapped on the board.</summary>
    public int countHits(MatchSwap swap, MatchChain? chain, MatchChain? other)
    {
        struckCells.Clear();
        struckBlocks.Clear();
        struckGoals.Clear();
        fired.Clear();
        struckLater.Clear();
        helpfulHits = 0;
        carriesJam = false;

        if (swap.clickMatch || swap.isContainColorPieces() || swap.isBothEffectPiecesSwapMatch())
        {
            fireSwapped(swap);
        }
        else
        {
            match(chain);
            match(other);
        }

        // Hits can queue further blasts, so this runs until both queues are empty. Waiting cells
        // are struck before the next blast starts.
        while (fired.Count + struckLater.Count > 0)
        {
            if (struckLater.TryDequeue(out CoordinateInt cell)) strike(cell);
            else if (fired.TryDequeue(out var next)) fire(next.effect, next.cell);
        }

        int hits = helpfulHits;
        foreach ((MissionTypeEnum mission, int struck) in struckGoals)
        {
            if (level.missionTargetList.TryGetValue(mission, out int target))
                hits += Math.Clamp(target - level.missionProgressList[mission], 0, struck);
        }

        return hits;
    }

    void fireSwapped(MatchSwap swap)
    {
        Pieces first = swap.PiecesA!;
        CoordinateInt centre = new(first.Column, first.Row);
        // Marks the swapped cells as struck, so that the blast doesn't set off the same two pieces
        // again.
        struckCells.Add(centre);
        if (swap.PiecesB is not { } second)
        {
            fire(first.EffectType, centre);
            return;
        }

        struckCells.Add(new CoordinateInt(second.Column, second.Row));
        // Matters for the cases below that strike cells directly. Those that go through fire set
        // the flag anew for each blast.
        carriesJam = matchControl.isJamAt(first.Column, first.Row) || matchControl.isJamAt(second.Column, second.Row);
        (Pieces strong, Pieces weak) = first.EffectType > second.EffectType ? (first, second) : (second, first);
        // The cases rely on the order of the enum values: colour above the rest, bomb above the
        // lines, and fish below both. With another order, a pair would end up in the wrong case.
        switch (strong.EffectType, weak.EffectType)
        {
            case (PiecesEffect_Color, PiecesEffect_Color):
                foreach (CoordinateInt cell in zoneCells()) strike(cell);
                break;
            case (PiecesEffect_Color, _):
                // The partner's effect is queued at each aimed piece, so a colour piece with a
                // line sets off a line from each of them.
                strikeColour(matchControl.getColorAimWithPartner(weak), weak.EffectType);
                break;
            case (PiecesEffect_Bomb, PiecesEffect_Bomb):
                strikeArea(centre, Cof_Match_BombWithBomb_Range);
                break;
            case (_, PiecesEffect_Fish):
                fire(PiecesEffect_Fish, centre);
                // fire has already counted one hit for the fish, so adding 2 makes 3 in total.
                helpfulHits += AssumedHits - 1;
                break;
            default:
                // Two lines make one cross through the centre. A bomb with a line gives a width of
                // 1, so i runs from -1 to 1 and makes three rows and three columns.
                int width = strong.EffectType == PiecesEffect_Bomb ? 1 : 0;
                for (int i = -width; i <= width; i++)
                {
                    fire(PiecesEffect_Horizontal, centre + new CoordinateInt(0, i));
                    fire(PiecesEffect_Vertical, centre + new CoordinateInt(i, 0));
                }

                break;
        }
    }

    void fire(PiecesEffectType effect, CoordinateInt cell)
    {
        // If a bomb is combined with a line, the outer lines may be outside the board.
        if (!level.isMatchZoneColumnRow(cell.column, cell.row)) return;
        // Read anew from the blast's own cell, so that jam picked up by an earlier blast isn't
        // carried over.
        carriesJam = matchControl.isJamAt(cell.column, cell.row);
        switch (effect)
        {
            case PiecesEffect_Vertical:
                strikeLine(cell, CoorDirection_Top);
                strikeLine(cell, CoorDirection_Bottom);
                break;
            case PiecesEffect_Horizontal:
                strikeLine(cell, CoorDirection_Left);
                strikeLine(cell, CoorDirection_Right);
                break;
            case PiecesEffect_Bomb:
                strikeArea(cell, Cof_Match_Bomb_Range);
                break;
            case PiecesEffect_Fish:
                // Stands for the one target that the fish flies to. Its four neighbours are struck
                // as well.
                helpfulHits++;
                foreach (CoordinateInt direction in FourCoorDirectionList) strike(cell + direction);
                break;
            case PiecesEffect_Color:
                // With no effect to pass on, the entries queued by strikeColour hit nothing
                // further.
                strikeColour(matchControl.getColorAimPiecesType(false, false), PiecesEffect_None);
                break;
        }
    }

    void strikeLine(CoordinateInt cell, CoordinateInt step)
    {
        bool startsOnJam = carriesJam;
        // Steps before the first hit, so the starting cell is left out. Cells that strike turns
        // down don't stop the line; only the edge of the zone and liquorice do, and the liquorice
        // itself is still hit.
        for (cell += step; level.isMatchZoneColumnRow(cell.column, cell.row); cell += step)
        {
            carriesJam |= matchControl.isJamAt(cell.column, cell.row);
            strike(cell);
            if (level._chessBoard[cell.column, cell.row]?.PiecesType == PiecesType_Liquorice) break;
        }

        // Restores the flag for the opposite half of the line, which must not spread jam that was
        // found only on this side.
        carriesJam = startsOnJam;
    }

    void strikeArea(CoordinateInt centre, List<int> range)
    {
        // The range is a flat list of column and row offsets in pairs: -1, 0, 1, 0 strikes the
        // cells to the left and right of the centre. strike drops cells outside the board.
        for (int i = 0; i + 1 < range.Count; i += 2) strike(centre + new CoordinateInt(range[i], range[i + 1]));
    }

    void strikeColour(PiecesType colour, PiecesEffectType effect)
    {
        foreach (CoordinateInt cell in zoneCells())
        {
            if (level._chessBoard[cell.column, cell.row] is not { } pieces || pieces.PiecesType != colour) continue;
            if (!matchControl.isPiecesCouldAimedByColorEffect(pieces)) continue;
            strike(cell);
            fired.Enqueue((effect, cell));

            neighbours.Clear();
            level.getSingleRoundPos(cell, neighbours, level.ExistFenceThisRound);
            foreach (CoordinateInt neighbour in neighbours)
            {
                MatchItem items = level._items[neighbour.column, neighbour.row];
                // A cover hides what lies below, so only the topmost item decides whether the
                // colour blast reaches the neighbour.
                if ((items.topOrderItem ?? items.piecesOrderItem)?.itemNeedEffectRoundMatch(MatchType_Color, colour) == true) strike(neighbour);
            }
        }
    }

    void match(MatchChain? chain)
    {
        if (chain == null) return;
        List<Pieces> piecesList = chain.getPiecesList();
        bool isJam = piecesList.Exists(pieces => matchControl.isJamAt(pieces.Column, pieces.Row));
        // Marks the whole chain before any neighbour is looked at. Otherwise touch would count
        // matched pieces as neighbours of each other.
        foreach (Pieces pieces in piecesList) struckCells.Add(new CoordinateInt(pieces.Column, pieces.Row));
        foreach (Pieces pieces in piecesList)
        {
            // One piece on jam is enough to spread it to the whole chain: with 1 of 4 pieces on
            // jam, 3 hits are counted.
            if (isJam && !matchControl.isJamAt(pieces.Column, pieces.Row)) count(Mission_Jam);
            // A covered piece only damages its cover. It isn't counted itself and doesn't affect
            // its neighbours.
            if (level._items[pieces.Column, pieces.Row].topOrderItem != null)
            {
                countItems(pieces.Column, pieces.Row);
                continue;
            }

            countPieces(pieces);
            neighbours.Clear();
            level.getSingleRoundPos(new CoordinateInt(pieces.Column, pieces.Row), neighbours, level.ExistFenceThisRound);
            foreach (CoordinateInt cell in neighbours) touch(cell, chain.ChainPiecesType);
        }

        // One of the balloons bursts.
        if (chain.ChainPiecesType != PiecesType_Balloon) return;
        foreach (CoordinateInt direction in EightCoorDirectionList)
            strike(new CoordinateInt(piecesList[0].Column, piecesList[0].Row) + direction);
    }

    /// <summary>Counts what a match next to the cell would hit in it.</summary>
    void touch(CoordinateInt cell, PiecesType colour)
    {
        if (struckCells.Contains(cell) || !level.isMatchValidAtColumnRow(cell.column, cell.row)) return;
        MatchItem items = level._items[cell.column, cell.row];
        ItemBase? cover = items.topOrderItem;
        bool isReached = cover?.itemNeedPiecesRoundMatch(colour) == true;
        // A cover that doesn't react to the match shields the cell, unless it is thin. Below a
        // thin one, the item or piece can still be reached.
        if (!isReached && cover != null && !EliminateChainRoundControl.isThinCover(cover)) return;

        if (isReached || items.piecesOrderItem?.itemNeedPiecesRoundMatch(colour) == true) countItems(cell.column, cell.row);
        else if (items.piecesOrderItem == null && level._chessBoard[cell.column, cell.row] is { } pieces
            && EliminateChainRoundControl.isPiecesByChainRoundEliminate(pieces)) countPieces(pieces);
    }

    /// <summary>Counts what a blast would hit in the cell.</summary>
    void strike(CoordinateInt cell)
    {
        if (!level.isExistTileMatchZone(cell.column, cell.row) || !level.isMatchValidAtColumnRow(cell.column, cell.row)) return;
        // Comes after the checks, so that only cells which can be hit are marked.
        if (!struckCells.Add(cell)) return;

        MatchItem items = level._items[cell.column, cell.row];
        if (carriesJam && !matchControl.isJamAt(cell.column, cell.row) && !items.isHaveBreakJamSpread()) count(Mission_Jam);
        if ((items.topOrderItem ?? items.piecesOrderItem) is { } item)
        {
            // An item that blasts can't hurt still absorbs this one: nothing is counted, and a
            // piece below it isn't set off.
            if (item.itemNeedEffectMatch()) countItems(cell.column, cell.row);
        }
        else if (level._chessBoard[cell.column, cell.row] is { } pieces)
        {
            if (pieces.couldMatchByEffect()) countPieces(pieces);
            // Queued rather than fired at once, so that the current blast keeps its own
            // carriesJam.
            if (pieces.couldSwapMatchDirectly()) fired.Enqueue((pieces.EffectType, cell));
        }
        else
        {
            // Without an item or piece in the way, the blast hits whatever else lies in the cell.
            countItems(cell.column, cell.row);
        }
    }

    void countPieces(Pieces pieces)
    {
        if (!struckBlocks.Add(pieces)) return;
        count(MissionControl.goalOf(pieces.PiecesType));
        // A piece that a curtain or drill still collects is useful even if its colour isn't a
        // goal.
        if (isCollected(Ele_Curtain, pieces.PiecesType) || isCollected(Ele_Drill, pieces.PiecesType)) helpfulHits++;
        countItems(pieces.Column, pieces.Row);
    }

    /// <summary>Counts a hit on everything in the cell, including items under a cover.</summary>
    void countItems(int column, int row)
    {
        if (exitPathCells.Contains(new CoordinateInt(column, row))) helpfulHits++;
        foreach (ItemBase item in level._items[column, row].getWholeItems())
        {
            // The parts of an item that spans several cells share one RealityObject, so a blast
            // over several parts counts it once.
            if (!struckBlocks.Add((item as ItemMultiLink)?.RealityObject ?? item)) continue;
            if (ItemGoal.TryGetForHit(item, out ItemGoal goal)) count(goal.Mission);
            if (item.ItemType == ItemType_IceCake && isOverBear(new CoordinateInt(column, row))) count(Mission_BearBottomIce);
            if (item is ItemJellyBomb or ItemBlackCandy) helpfulHits++;
            // At level 1, this hit is the last one. The item is already in struckBlocks, so it
            // can't trigger twice.
            if (item.ItemLevel == 1) trigger(item);
        }
    }

    /// <summary>Triggers items that blast with their last hit.</summary>
    void trigger(ItemBase item)
    {
        switch (item)
        {
            case ItemRocketShell shell:
                PiecesEffectType line = shell.PlaceType == Place_Vertical ? PiecesEffect_Vertical : PiecesEffect_Horizontal;
                fired.Enqueue((line, new CoordinateInt(item.Column, item.Row)));
                break;
            case ItemMagicStone stone:
                foreach (CoordinateInt cell in stone.Arrow()) struckLater.Enqueue(cell);
                break;
            case ItemMagicBox or ItemJellyBomb or ItemBlackCandy:
                helpfulHits += AssumedHits;
                break;
        }
    }

    /// <summary>
    /// Counts missions even if the level doesn't have them. countHits sorts these out at the end.
    /// </summary>
    void count(MissionTypeEnum mission) => struckGoals[mission] = struckGoals.GetValueOrDefault(mission) + 1;

    bool isOverBear(CoordinateInt cell) => level.getElementList(Ele_BearBottomIce)?.Exists(
        block => block is ItemBearBottomIce { beFound: false } bear && bear.getHoldPositionList().Contains(cell)) == true;

    bool isCollected(MyElement collector, PiecesType colour) => level.getElementList(collector)?.Exists(
        block => block is IPiecesCollector { CollectCount: > 0 } one && one.CollectType == colour) == true;

    /// <summary>
    /// Both ends of the zone are included. Cells are produced column by column, and some may have
    /// no piece.
    /// </summary>
    IEnumerable<CoordinateInt> zoneCells()
    {
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++) yield return new CoordinateInt(c, r);
        }
    }
}
