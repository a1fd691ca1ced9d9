/*
 * Keeps a list of the possible moves and hands out booster effects to plain pieces.
 * detectPossibleSwaps rebuilds possibleSwaps by trying each pair of neighbours in the colour grid
 * matchColours, without moving a piece. The list is a snapshot, so it must be rebuilt after the
 * board changes and before isExistCouldSwaps or getAllSwapEnableData is asked. The booster methods
 * take effects one at a time from the front of a caller's list, change it in place, and end with
 * such a rebuild.
 */
namespace MatchThree;

/// <summary>Finds the possible moves, and turns plain pieces into the special pieces of boosters.</summary>
public sealed partial class MatchControl
{
    readonly List<MatchSwap> possibleSwaps = [];

    public bool isExistCouldSwaps() => possibleSwaps.Count > 0;

    /// <summary>
    /// Returns the live list, which the next detectPossibleSwaps call clears and refills.
    /// </summary>
    public List<MatchSwap> getAllSwapEnableData() => possibleSwaps;

    /// <summary>Finds all swaps and clicks that would match right now.</summary>
    public void detectPossibleSwaps()
    {
        possibleSwaps.Clear();
        readMatchColours(false);
        for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
        {
            for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                if (!level.isPiecesCouldSwap(pieces)) continue;

                if (Cof_EffectWithColor == 2 && pieces!.isNormalEffectPieces())
                {
                    // A click is stored as a swap from a cell to itself, without a second piece.
                    possibleSwaps.Add(new MatchSwap(pieces, null, c, r, c, r) { clickMatch = true });
                }

                // Looking only right and up covers each pair once: a zone of 2 by 2 cells gives
                // four pairs. The bounds keep the neighbour inside the zone.
                if (c < level.Zone.EndColumn) detectSwap(pieces!, CoorDirection_Right);
                if (r < level.Zone.EndRow) detectSwap(pieces!, CoorDirection_Top);
            }
        }
    }

    public bool isCouldAddPiecesEffect(int column, int row) =>
        level.getPiecesWithPos(column, row) is { } pieces && pieces.isBaseColorTypePieces() && pieces.isEffectNone()
        && !level._items[column, row].isHaveTopOrderItem() && level.isMatchValidAtColumnRow(column, row);

    public int getCouldAddPiecesCount() => findPlainCells().Count;

    /// <summary>Turns random plain pieces into special ones. Each effect that was applied is removed from the list.</summary>
    public List<Pieces> randomAddPiecesEffect(
        List<(PiecesEffectType effect, int count)> addEffectList, List<CoordinateInt>? disableRandomEffectPiecesList)
    {
        List<CoordinateInt> candidates = findPlainCells();
        if (disableRandomEffectPiecesList != null) level.removeSameCoordinate(candidates, disableRandomEffectPiecesList);

        List<Pieces> changed = [];
        // A cell leaves the candidates once drawn, so no piece is changed twice. If the cells run
        // out first, the remaining effects stay in the caller's list.
        while (candidates.Count > 0 && addEffectList.Count > 0)
        {
            int index = MatchDataPool.RandomInt(0, candidates.Count - 1);
            CoordinateInt pos = candidates[index];
            candidates.RemoveAt(index);
            takeEffect(level._chessBoard[pos.column, pos.row]!, addEffectList, changed);
        }

        detectPossibleSwaps();
        return changed;
    }

    /// <summary>
    /// Turns the pieces in the given cells into special ones. If there is no plain piece in a cell, the effect goes to a random other cell.
    /// Effects for which no cell is left stay in the list.
    /// </summary>
    public List<Pieces> fixedPosAddPiecesEffect(List<(PiecesEffectType effect, int count)> addEffectList, List<CoordinateInt> fixedPosList)
    {
        List<Pieces> changed = [];
        List<(PiecesEffectType effect, int count)> displaced = [];
        foreach (CoordinateInt pos in fixedPosList)
        {
            if (addEffectList.Count == 0) break;
            if (isCouldAddPiecesEffect(pos.column, pos.row)) takeEffect(level._chessBoard[pos.column, pos.row]!, addEffectList, changed);
            else displaced.Add((useOne(addEffectList), 1));
        }

        // Pieces changed above are no longer plain, so they cannot be drawn again. The call
        // removes what it placed from displaced, and the rest goes back to the front of the
        // caller's list. It is needed even if displaced is empty, because it also rebuilds the
        // possible moves.
        changed.AddRange(randomAddPiecesEffect(displaced, null));
        addEffectList.InsertRange(0, displaced);
        return changed;
    }

    static void takeEffect(Pieces pieces, List<(PiecesEffectType effect, int count)> addEffectList, List<Pieces> changed)
    {
        pieces.changePiecesEffect(useOne(addEffectList));
        changed.Add(pieces);
    }

    /// <summary>
    /// The list must not be empty. Entries are value tuples, so a lower count has to be written
    /// back: an entry of count 3 becomes 2, and one of count 1 is removed.
    /// </summary>
    static PiecesEffectType useOne(List<(PiecesEffectType effect, int count)> addEffectList)
    {
        (PiecesEffectType effect, int count) = addEffectList[0];
        if (count > 1) addEffectList[0] = (effect, count - 1);
        else addEffectList.RemoveAt(0);
        return effect;
    }

    List<CoordinateInt> findPlainCells()
    {
        List<CoordinateInt> cells = [];
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                if (isCouldAddPiecesEffect(c, r)) cells.Add(new CoordinateInt(c, r));
            }
        }

        return cells;
    }

    void detectSwap(Pieces pieces, CoordinateInt step)
    {
        (int column, int row) = (pieces.Column + step.column, pieces.Row + step.row);
        Pieces? other = level._chessBoard[column, row];
        if (!level.isPiecesCouldSwap(other)) return;
        // A fence between the two cells rules out the swap, whatever the colours are.
        if (level.ExistFenceThisRound && level.checkItemFenceExist(pieces.Column, pieces.Row, step)) return;
        if (isMatchingPair(pieces, other!)) possibleSwaps.Add(new MatchSwap(pieces, other, pieces.Column, pieces.Row, column, row));
    }

    bool isMatchingPair(Pieces pieces, Pieces other)
    {
        if (pieces.couldSwapMatchDirectly() && other.couldSwapMatchDirectly()) return true;
        if (pieces.EffectType == PiecesEffect_Color && other.isCouldNormalMatchType()) return true;
        if (other.EffectType == PiecesEffect_Color && pieces.isCouldNormalMatchType()) return true;

        // Only the colours in the grid trade places, and the second exchange restores them.
        // Without it, all later pairs would be tested against a wrong grid. Both cells are
        // checked, because either piece may complete a run at its new place.
        exchangeColours(pieces, other);
        bool isMatch = isInMatch(pieces.Column, pieces.Row) || isInMatch(other.Column, other.Row);
        exchangeColours(pieces, other);
        return isMatch;
    }

    void exchangeColours(Pieces a, Pieces b) =>
        (matchColours[a.Column, a.Row], matchColours[b.Column, b.Row]) = (matchColours[b.Column, b.Row], matchColours[a.Column, a.Row]);
}
