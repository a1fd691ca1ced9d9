namespace MatchThree;

/// <summary>
/// Keeps pieces from going round for ever. Where a portal leads back above a blocker, slides can send pieces round in a circle, and
/// the turn would never end. Until more pieces are cleared, no piece needs to slide into the same cell twice, and no more pieces
/// slide into a cell than there were gaps to fill.
/// </summary>
sealed class CircleGuard(MatchDataPool level)
{
    /// <summary>The pieces that slid into each cell since pieces were last cleared.</summary>
    List<Pieces>?[,] visitors = new List<Pieces>?[0, 0];

    int piecesCount;
    int gapCount;

    public void initData() => visitors = new List<Pieces>?[MatchDataPool.TotalNumColumns, MatchDataPool.TotalNumRows];

    /// <summary>Starts anew when pieces were cleared: other pieces than the new ones have come or gone.</summary>
    public void update()
    {
        if (level.piecesNumberCache.Count == piecesCount) return;
        piecesCount = level.piecesNumberCache.Count;
        gapCount = countGaps();
        foreach (List<Pieces>? cellVisitors in visitors) cellVisitors?.Clear();
    }

    public void countNewPieces(int count) => piecesCount += count;

    public void countSlide(Pieces pieces, CoordinateInt pos) => (visitors[pos.column, pos.row] ??= []).Add(pieces);

    public bool isGoingRound(Pieces pieces, CoordinateInt pos) =>
        visitors[pos.column, pos.row] is { } cellVisitors
        && (cellVisitors.Count > gapCount || cellVisitors.Contains(pieces));

    /// <summary>Cells of obstacles count too: they open when the obstacle breaks.</summary>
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
