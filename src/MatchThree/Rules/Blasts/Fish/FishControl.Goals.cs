/*
 * Picks the cell a fish should fly to for a given goal. findTargetPosWithMission maps the goal to
 * a search by element, by piece type, for cells without jam, or for collectable pieces and their
 * way out. Each search gathers candidates in play and lets findFreeFrom or findFirstFrom choose
 * among them; CoordinateInt.None means that there is no target. The element search keeps its
 * candidates in the shared list elementInMatchZoneList, so it must not be started again while that
 * list is in use.
 */
namespace MatchThree;

/// <summary>Finds the targets where a fish helps a given goal.</summary>
public sealed partial class FishControl
{
    static readonly List<MyElement> AnyChocolate = [Ele_Chocolate, Ele_WhiteChoc];

    /// <summary>
    /// The explicit arms come before the GoalElement lookup and win over it. Mission_FirstLevelFly
    /// therefore gives no target, whatever the table contains.
    /// </summary>
    CoordinateInt findTargetPosWithMission(MissionTypeEnum mission) => mission switch
    {
        Mission_CollectA or Mission_CollectB => findTargetPosWithMissionCollect(),
        Mission_Chocolate => findFirstFrom(AnyChocolate, findTargetPosWithElement),
        Mission_Jam => findTargetPosWithNoneJam(),
        Mission_Cat => findTargetPosWithElement(Ele_CatNest),
        Mission_SecondLevelFly => findTargetPosWithElement(Ele_Fly),
        Mission_FirstLevelFly => CoordinateInt.None,
        _ when GoalElement.Of(mission) is { } goal => findTargetPosWithElement(goal.Element),
        _ => CoordinateInt.None,
    };

    CoordinateInt findTargetPosWithPiecesType(PiecesType piecesType)
    {
        List<CoordinateInt> candidates = [];
        foreach (CoordinateInt pos in zoneCells())
        {
            if (level._chessBoard[pos.column, pos.row] is not { } pieces || pieces.PiecesType != piecesType) continue;
            // Skips pieces that are already being matched, carry a gift or are locked by another
            // effect.
            if (!pieces.isMatchStateNone() || pieces.EffectType == PiecesEffect_Gift || pieces.isBeEffectMatchLocked()) continue;
            candidates.Add(pos);
        }

        return findFreeFrom(candidates);
    }

    CoordinateInt findTargetPosWithElement(MyElement element)
    {
        if (GoalElement.Pieces.TryGetValue(element, out PiecesType piecesType))
        {
            // Elements that stand for pieces are searched on the chess board and never reach the
            // block list below. The fallback recurses only once, since the second call asks for
            // eggs.
            CoordinateInt target = findTargetPosWithPiecesType(piecesType);
            // Eggs hatch pieces of this colour.
            return target == CoordinateInt.None && element == Ele_ColorB ? findTargetPosWithElement(Ele_Egg) : target;
        }

        // Entries left from an earlier search would become candidates here. The second clearing
        // drops the references to the blocks once the choice is made.
        elementInMatchZoneList.Clear();
        foreach (BlockBase block in elementsOf(element)) gatherCandidates(block);
        CoordinateInt found = findFirstFrom(elementInMatchZoneList, block =>
        {
            CoordinateInt pos = new(block.Column, block.Row);
            return isWorthHitting(block) && isFree(pos) ? pos : CoordinateInt.None;
        });
        elementInMatchZoneList.Clear();
        return found;
    }

    /// <summary>
    /// Adds the blocks a fish could hit for this one, which need not be the block itself.
    /// </summary>
    void gatherCandidates(BlockBase block)
    {
        if (block is ItemBearBottomIce bear)
        {
            // A bear is reached through the ice on its cells, so each icy cell in play is added
            // instead. With ice on three of four cells, that makes three candidates.
            foreach (CoordinateInt pos in bear.getHoldPositionList())
            {
                if (isInPlay(pos) && level._items[pos.column, pos.row].getFixedTypeItem(Ele_Ice) is { } ice) elementInMatchZoneList.Add(ice);
            }

            return;
        }

        if (block is not ItemMultiLink multi)
        {
            if (isInPlay(new CoordinateInt(block.Column, block.Row))) elementInMatchZoneList.Add(block);
            return;
        }

        // An item that spans several cells is entered part by part, since some parts may be out of
        // play or not valid as targets.
        foreach (ItemMultiLink part in multi.getAllObject())
        {
            if (isItemMultiLinkBeTargetEnable(part) && isInPlay(new CoordinateInt(part.Column, part.Row))) elementInMatchZoneList.Add(part);
        }
    }

    /// <summary>
    /// The order of the arms matters, as the special cases must be decided before the general
    /// ItemBase test. If no honey is left above a bear, the comparison with null gives false and
    /// the bear is skipped.
    /// </summary>
    bool isWorthHitting(BlockBase block) => block switch
    {
        // The honey above the bear takes the hit.
        ItemBearInHoney => level._items[block.Column, block.Row].getFixedTypeItem(Ele_Honey)?.itemNeedEffectMatch() == true,
        ItemMushroom { ItemLevel: < 2 } or ItemCatNest { ExistCat: false } => false,
        ItemBase item => item.itemNeedEffectMatch(),
        _ => true,
    };

    /// <summary>Finds a cell without jam, preferably one that jam can spread to.</summary>
    CoordinateInt findTargetPosWithNoneJam()
    {
        List<CoordinateInt> open = [];
        List<CoordinateInt> closed = [];
        foreach (CoordinateInt pos in zoneCells())
        {
            MatchItem items = level._items[pos.column, pos.row];
            if (level._tiles[pos.column, pos.row] == null || items.isHaveFixedItem(Ele_Jam) || !isFree(pos)) continue;

            // A cell without a piece counts as open unless one of its items stops the jam.
            bool stopsJam = items.isHaveBreakJamSpread() || level._chessBoard[pos.column, pos.row]?.isBreakJamSpread() == true;
            (stopsJam ? closed : open).Add(pos);
        }

        // Closed cells are used only when there is no open one: with one open and twenty closed
        // cells, the open one is the sole candidate.
        return findFirstFrom(open.Count > 0 ? open : closed, pos => pos);
    }

    /// <summary>Finds a target that uncovers a collectable piece, or clears its way to an exit.</summary>
    CoordinateInt findTargetPosWithMissionCollect()
    {
        // A creator is preferred to pieces already on the board. If none can be targeted, the
        // search goes on with those pieces.
        if (level.getElementCountInMatchZone(Ele_CollectionCreator) > 0)
        {
            CoordinateInt creator = findTargetPosWithElement(Ele_CollectionCreator);
            if (creator != CoordinateInt.None) return creator;
        }

        List<CoordinateInt> collectCells = [];
        List<CoordinateInt> covered = [];
        foreach (CoordinateInt pos in zoneCells())
        {
            if (level._chessBoard[pos.column, pos.row] is not { } pieces) continue;
            if (!pieces.isCollectionTypePieces() || !pieces.isMatchStateNone()) continue;
            collectCells.Add(pos);
            // A covered piece makes its own cell a target, because the hit removes what lies on
            // top. An uncovered one gains nothing from a hit, so its cell is excluded before any
            // path is searched.
            if (level._items[pos.column, pos.row].isHaveTopOrderItem()) covered.Add(pos);
            else exclude(pos);
        }

        CoordinateInt target = findFreeFrom(covered);
        // collectCells also contains the covered pieces, so their paths are still tried when none
        // of their own cells is free.
        return target == CoordinateInt.None ? findFirstFrom(collectCells, findTargetOnWayOut) : target;
    }

    /// <summary>Follows the path along which the piece will fall, and chooses a target on it. Obstacles are preferred.</summary>
    CoordinateInt findTargetOnWayOut(CoordinateInt from)
    {
        List<CoordinateInt> first = [];
        List<CoordinateInt> ordinary = [];
        CoordinateInt pos = from;

        // Limit the steps to the size of the board, as the flow may run in a loop.
        for (int steps = currentNotBeTargetPosList.Length; steps > 0; steps--)
        {
            // True only in the first round, when the piece already stands at the end of its line,
            // because the check at the bottom stops the loop on reaching an end. A piece three
            // cells before the end looks at those three cells; one at the end looks at a single
            // diagonal cell.
            bool isLastStep = level.isEndPosInMoveLine(pos.column, pos.row);
            if (isLastStep)
            {
                pos = findValidSlatMoveTargetPos(pos);
                if (pos == CoordinateInt.None) break;
            }
            else
            {
                if (!level.findTargetColumnRow(pos, out int column, out int row)) break;
                pos = new CoordinateInt(column, row);
                if (!isInPlay(pos)) break;
            }

            MatchItem items = level._items[pos.column, pos.row];
            Pieces? pieces = level._chessBoard[pos.column, pos.row];
            // Cells with neither a piece nor an item that needs a hit are passed over, but the
            // path continues behind them.
            if (items.isHaveFishFirstMatchTarget() || pieces?.isFishFirstMatchTarget() == true) first.Add(pos);
            else if (pieces != null || items.isHaveNeedEffectMatchItem()) ordinary.Add(pos);

            if (isLastStep || level.isEndPosInMoveLine(pos.column, pos.row)) break;
        }

        // An obstacle anywhere on the path wins over ordinary cells, even nearer ones.
        CoordinateInt target = findFreeFrom(first);
        return target == CoordinateInt.None ? findFreeFrom(ordinary) : target;
    }

    /// <summary>Finds the cell that a piece slides to from the end of its line: the next one diagonally along the flow.</summary>
    CoordinateInt findValidSlatMoveTargetPos(CoordinateInt pos)
    {
        CoordinateInt flow = level.getMoveDirection(pos.column, pos.row);
        return findFirstFrom(FourSlatDirectionList, direction =>
        {
            CoordinateInt next = pos + direction;
            // The dot product keeps the two diagonals that lead along the flow. For flow (0, -1),
            // direction (1, -1) gives 1 and stays, while (1, 1) gives -1 and is dropped.
            if (direction.column * flow.column + direction.row * flow.row != 1) return CoordinateInt.None;
            if (!isInPlay(next) || level._tiles[next.column, next.row] == null) return CoordinateInt.None;
            // A neighbour that flows the opposite way would carry the piece back, so it doesn't
            // count as a way on.
            return level.getMoveDirection(next.column, next.row) == -flow ? CoordinateInt.None : next;
        });
    }
}
