/*
 * Asks the director for a swap hint on drawn boards and reads the answer from the MsgSwapTipsInfo
 * messages that TestBoard records. The boards are built so that several swaps would match, which
 * makes the chosen one reveal the ranking. The last test covers the separate tips that show the
 * direction of flow. Boards are run first, so the search sees a settled board.
 */
namespace MatchThree.Tests;

/// <summary>
/// Two of the cases differ in nothing but the moves, 6 or 5, and so fix the limit of the last
/// moves. With 6 left, swapping (2, 1) and (2, 0) for a line of four A wins; with 5, swapping (2,
/// 2) and (3, 2) for three B wins, because the goal asks for B.
/// </summary>
public class HintTests
{
    /// <summary>The expected hint: the two cells to swap, and the special piece that the swap creates.</summary>
    [Theory]
    [InlineData("the longest row", PiecesEffect_Color, 2, 1, 2, 0, """
        B D B C D B
        A A D A A C
        C D A C D B
        """)]
    [InlineData("a bomb before a line", PiecesEffect_Bomb, 0, 3, 1, 3, """
        A B A A
        C A D C
        D A C B
        C B D C
        """)]
    [InlineData("a row of four makes an upright line", PiecesEffect_Vertical, 2, 1, 2, 0, """
        B D B C
        A A D A
        C D A C
        """)]
    [InlineData("two special pieces before a plain match", PiecesEffect_None, 0, 2, 1, 2, """
        * * C B
        A A D C
        C D A B
        """)]
    [InlineData("a bomb and a line in a corner", PiecesEffect_None, 0, 2, 1, 2, """
        * = C B
        A A D C
        C D A B
        """)]
    [InlineData("of equals the one that a goal asks for", PiecesEffect_None, 2, 2, 3, 2, """
        board:
        B B D B
        C D C A
        A A C A

        goals 5 B
        """)]
    [InlineData("a line, while there are moves to use it", PiecesEffect_Vertical, 2, 1, 2, 0, """
        board:
        B B D B
        C D A C
        A A C A

        goals 5 B
        moves 6
        """)]
    [InlineData("with the last moves what a goal asks for", PiecesEffect_None, 2, 2, 3, 2, """
        board:
        B B D B
        C D A C
        A A C A

        goals 5 B
        moves 5
        """)]
    [InlineData("with the last moves a special piece that reaches a goal", PiecesEffect_None, 0, 2, 0, 2, """
        board:
        = B D s
        C D A C
        A A C A

        s: snow
        goals all snow
        moves 5
        """)]
    public void The_best_move_is_hinted(string what, PiecesEffectType made, int column, int row, int otherColumn, int otherRow, string cells)
    {
        using TestBoard board = new(cells);
        board.Run().Director.getSwapMatchInfoMsg();
        // The second request must send a message again, with the very same swap object as the
        // first.
        board.Director.getSwapMatchInfoMsg();

        List<MsgSwapTipsInfo> hints = [.. board.Sent<MsgSwapTipsInfo>()];
        Assert.Equal(2, hints.Count);
        Assert.Same(hints[0].matchSwap, hints[1].matchSwap);
        // The description is compared along with the effect so that a failure names its case. A
        // hint without a chain counts as creating no special piece.
        Assert.Equal((what, made), (what, hints[0].matchChain?.CreateEffectType ?? PiecesEffect_None));
        (int, int)[] cellsOfHint = [(hints[0].matchSwap.posA.column, hints[0].matchSwap.posA.row),
            (hints[0].matchSwap.posB.column, hints[0].matchSwap.posB.row)];
        // Both pairs are sorted, since it does not matter which cell of the swap is posA.
        Assert.Equal(new[] { (column, row), (otherColumn, otherRow) }.Order(), cellsOfHint.Order());
    }

    [Fact]
    public void A_board_with_a_match_is_not_searched()
    {
        using TestBoard board = new("A B A\nC A D\nD C B\nspawners none");
        // The swap completes A A A in the top row. The short run leaves that match unresolved when
        // the hint is requested.
        board.Run().Swap(1, 1, 1, 2).Run(0.1f).Director.getSwapMatchInfoMsg();
        Assert.Empty(board.Sent<MsgSwapTipsInfo>());
    }

    [Fact]
    public void Only_a_board_with_an_unusual_flow_shows_its_flow()
    {
        // A board without a flow picture has no unusual flow.
        using (TestBoard down = new("A B\nB C", () => Cof_MustSolutionGameStart = 1)) Assert.False(down.Director.isMoveWithMultiDirection());

        using TestBoard board = new("board:\nA B C\nB A *\nflow:\n> > v\n. . .");
        board.Run().Director.startMoveLineTips();
        // Drops what was sent up to here, so the count covers just the following run: 6 messages
        // on a board of 3 × 2 cells.
        board.Messages.Clear();
        board.Run(1);
        Assert.Equal(6, board.Sent<MsgMoveLineTipsInfo>().Count());
    }
}
