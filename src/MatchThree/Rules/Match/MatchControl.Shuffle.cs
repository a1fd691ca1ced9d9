namespace MatchThree;

/// <summary>Shuffles the plain pieces until a move is possible again.</summary>
public sealed partial class MatchControl
{
    const int MaxShuffles = 10_000;

    /// <summary>Shuffles the board and lists the pieces that took part. Returns false and moves nothing if no playable order was found.</summary>
    public bool shuffle(List<Pieces> partakeShuffleList)
    {
        partakeShuffleList.Clear();
        List<CoordinateInt> cells = [];
        for (int c = level.Zone.StartColumn; c <= level.Zone.EndColumn; c++)
        {
            for (int r = level.Zone.StartRow; r <= level.Zone.EndRow; r++)
            {
                Pieces? pieces = level._chessBoard[c, r];
                if (!level.isPiecesCouldSwap(pieces) || !isShuffled(pieces!)) continue;
                partakeShuffleList.Add(pieces!);
                cells.Add(new CoordinateInt(c, r));
            }
        }

        if (!couldAnyOrderMatch()) return false;
        List<CoordinateInt> order = [.. cells];
        for (int attempt = 0; attempt < MaxShuffles && order.Count > 1; attempt++)
        {
            for (int i = 0; i < order.Count; i++)
            {
                int j = MatchDataPool.RandomInt(0, order.Count - 1);
                (order[i], order[j]) = (order[j], order[i]);
            }

            place(partakeShuffleList, order);
            if (isExistCouldMatchs()) continue;
            detectPossibleSwaps();
            if (isExistCouldSwaps()) return true;
        }

        place(partakeShuffleList, cells);
        detectPossibleSwaps();
        return false;
    }

    /// <summary>Whether any order could be playable: a special piece can fire, or one colour has enough pieces for a run.</summary>
    bool couldAnyOrderMatch()
    {
        Dictionary<PiecesType, int> counts = [];
        foreach (Pieces pieces in level.piecesNumberCache.Values)
        {
            if (!isInPlay(pieces.Column, pieces.Row)) continue;
            if (pieces.couldSwapMatchDirectly() && level.isPiecesCouldSwap(pieces)) return true;
            if (!piecesCouldMatchByNormal(pieces, false)) continue;
            int count = counts[pieces.PiecesType] = counts.GetValueOrDefault(pieces.PiecesType) + 1;
            if (count == MinRunLength) return true;
        }

        return false;
    }

    static bool isShuffled(Pieces pieces) =>
        (pieces.isBaseColorTypePieces() && pieces.couldBeCombine()) || pieces.PiecesType == PiecesType_Coin;

    void place(List<Pieces> pieces, List<CoordinateInt> cells)
    {
        for (int i = 0; i < pieces.Count; i++) level.addPiecesAtColumnRow(pieces[i], cells[i].column, cells[i].row);
    }
}
