namespace MatchThree;

/// <summary>
/// Prevents pieces from circulating forever. If a portal leads back above a blocker, slides can send pieces round in a loop, and the turn
/// would never end. As long as no more pieces are cleared, no piece needs to slide into the same cell twice, and a cell never needs more
/// slides than there were gaps to fill.
/// </summary>
sealed class SlideLoopGuard(MatchDataPool level)
{
    /// <summary>The pieces that have slid into each cell since pieces were last cleared.</summary>
    List<Pieces>?[,] visitors = new List<Pieces>?[0, 0];

    int piecesCount;
    int gapCount;

    public void initData() => visitors = new List<Pieces>?[MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows];

    /// <summary>Resets the counts if pieces have been cleared: the number of pieces then differs from the expected one.</summary>
    public void update()
    {
        if (level.piecesNumberCache.Count == piecesCount) return;
        piecesCount = level.piecesNumberCache.Count;
        gapCount = countGaps();
        foreach (List<Pieces>? cellVisitors in visitors) cellVisitors?.Clear();
    }

    public void countNewPieces(int count) => piecesCount += count;

    public void countSlide(Pieces pieces, CoordinateInt pos) => (visitors[pos.column, pos.row] ??= []).Add(pieces);

    public bool isRepeatedSlide(Pieces pieces, CoordinateInt pos) =>
        visitors[pos.column, pos.row] is { } cellVisitors
        && (cellVisitors.Count > gapCount || cellVisitors.Contains(pieces));

    /// <summary>Counts the cells without a piece. This includes cells of obstacles, which become free when the obstacle breaks.</summary>
    int countGaps()
    {
        int gaps = 0;
        for (int column = level.Board.StartColumn; column <= level.Board.EndColumn; column++)
        {
            for (int row = level.Board.StartRow; row <= level.Board.EndRow; row++)
            {
                if (level._chessBoard[column, row] == null && level._tiles[column, row] != null) gaps++;
            }
        }

        return gaps;
    }
}
