/*
 * Covers what follows from a match: which special piece a shape creates and where, how the score
 * grows, and how balloons and jam react. Many boards already contain a match, so running them is
 * enough to start it. How long a board runs matters: a short run shows the match in progress, a
 * full run the settled board.
 */
namespace MatchThree.Tests;

public class ChainTests
{
    /// <summary>
    /// One step at 60 frames per second, enough to find matches but too short to remove the pieces.
    /// </summary>
    const float Frame = 1f / 60;

    /// <summary>Boards that start with a match, how many pieces it clears, and which special piece replaces another one.</summary>
    [Theory]
    [InlineData("three in a row", 3, PiecesEffect_None, "A A A\nB C D")]
    [InlineData("four in a row", 3, PiecesEffect_Vertical, "A A A A\nB C D B")]
    [InlineData("four in a column", 3, PiecesEffect_Horizontal, "A B\nA C\nA D\nA B")]
    [InlineData("five in a row", 4, PiecesEffect_Color, "A A A A A\nB C D B C")]
    [InlineData("a square", 3, PiecesEffect_Fish, "A A B\nA A C\nB C D")]
    [InlineData("an L", 4, PiecesEffect_Bomb, "A B C\nA D B\nA A A")]
    [InlineData("a cross with a long row", 6, PiecesEffect_Color, "B C A C B\nA A A A A\nB C A C B")]
    [InlineData("a square on a row of three", 4, PiecesEffect_Fish, "A A B\nA A A\nB C D")]
    [InlineData("a row of four takes its pieces from a square", 3, PiecesEffect_Vertical, "A A B C\nA A A A\nB C D B")]
    [InlineData("a block of three by two leaves one piece", 4, PiecesEffect_Fish, "A A A\nA A A\nB C D")]
    [InlineData("two rows that a column joins", 8, PiecesEffect_Color, "A A A\nB A C\nC A B\nB A C\nA A A")]
    public void Each_shape_creates_its_special_piece(string shape, int cleared, PiecesEffectType effect, string cells)
    {
        using TestBoard board = new(cells);
        board.Run(Frame);
        PiecesEffectType made = board.Level.piecesNumberCache.Values.Select(pieces => pieces.EffectType).FirstOrDefault(type => type != PiecesEffect_None);
        // Matched pieces are still on the board and can be counted by their state. Four in a row
        // gives 3, because the fourth piece becomes the special one. The shape is compared only to
        // name the failing case.
        Assert.Equal((shape, cleared, effect), (shape, board.Level.piecesNumberCache.Values.Count(pieces => !pieces.isMatchStateNone()), made));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_special_piece_appears_where_the_player_swapped(bool takesTimeToCombine)
    {
        using TestBoard board = new("A A B A\nC D A C\nD C B D", () => Cof_NeedCombineProcess = takesTimeToCombine);
        // The A from row 1 completes four in the top row. After a quarter of a second the other
        // three are still visible, and the line piece must stand in the swapped cell.
        board.Run().Swap(2, 1, 2, 2).Run(0.25f);
        board.Shows("A A | A\nC D B C\nD C B D");
    }

    /// <summary>An A is falling towards the row, and the match waits for it. The special piece must still replace the swapped piece, not the A.</summary>
    [Fact]
    public void The_special_piece_appears_where_the_player_swapped_even_if_the_match_waits_for_a_falling_piece()
    {
        using TestBoard board = new("spawners none\nC D E B *\nD C A A E\nA A B F D");
        // Removing the F lets the A above it fall to (3, 0). The swap comes 0.1 seconds later,
        // while that A is on its way to become the fourth in the bottom row.
        board.Run().Director.useHammerItem(3, 0);
        board.Run(0.1f).Swap(2, 1, 2, 0).Run();
        Assert.Equal(PiecesEffect_Vertical, board.PieceAt(2, 0).EffectType);
    }

    [Fact]
    public void The_second_match_of_a_turn_counts_twice()
    {
        using TestBoard board = new("B B B C\nC D C D\nD A A A");
        board.Run(Frame);
        // Three pieces score 30 in the first match and twice that in the second.
        Assert.Equal(30 + 60, board.Director.getCurrentScore());
    }

    [Fact]
    public void Three_balloons_burst_once()
    {
        using TestBoard board = new("A B C D\nB o o o\nC D A B\no: balloon");
        board.Run(1);
        // The balloons touch each other, so each could set off the others again. A single message
        // shows that they burst together.
        Assert.Single(board.Sent<MsgBalloonBombMatch>());
    }

    [Fact]
    public void A_match_over_jam_covers_all_its_cells()
    {
        using TestBoard board = new("board:\nA A A B\nB C D C\njam:\n. 1 . .\n. . . .");
        board.Run(Frame);
        // One jam under the middle A is enough to spread it to the other two.
        board.Shows("jam", "1 1 1 .\n. . . .");
    }

    [Fact]
    public void A_line_spreads_jam_from_the_first_jam_to_the_next_obstacle()
    {
        using TestBoard board = new("""
            spawners none
            board:
            A B A D 2 C D w A
            2: horizontal
            w: walnut
            jam:
            . . 1 . . 1 . . .
            """);
        board.Run().Fire(4, 0).Run();
        // To the left, (3, 0) stays clean because jam only starts at column 2. To the right, it
        // runs from column 5 to 6 and stops at the walnut.
        board.Shows("jam", "1 1 1 . . 1 1 . .");
    }
}
