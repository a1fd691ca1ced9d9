/*
 * Checks which pieces fill a board from above and where they come to rest. A board text sets up
 * the plan, drops or goals, and the lambda changes tuning after TestBoard has reset the
 * process-wide state, so a value set here does not reach the next test. Run(2) only lets two
 * seconds pass, while Run() also demands that the board comes to rest.
 */
namespace MatchThree.Tests;

public class SpawnerTests
{
    [Fact]
    public void Planned_pieces_fall_first_and_in_order()
    {
        using TestBoard board = new("""
            _ A
            _ B
            _ C
            next:
            D .
            F .
            E .
            """, () => Cof_MustSolutionGameStart = 1);
        // The lowest line of the plan falls first: E lands in row 0, F on it and D on top, so the
        // plan reads like the finished column.
        board.Run(2);
        board.Shows("""
            D A
            F B
            E C
            """);
    }

    [Fact]
    public void Walnuts_drop_after_their_interval_and_only_while_the_board_needs_them()
    {
        using TestBoard board = new("""
            drops 1 walnut every 3-3
            _
            _
            _
            _
            _
            _
            """, () => Cof_MustSolutionGameStart = 1);
        board.Run(3);
        // Rows count from the bottom, so row 3 holds the fourth piece to land, after three others
        // in rows 0 to 2.
        int[] walnuts = [.. Enumerable.Range(0, 6).Where(row => board.PieceAt(0, row).PiecesType == PiecesType_Walnut)];
        Assert.Equal([3], walnuts);
    }

    [Fact]
    public void A_collectable_appears_at_the_top_and_leaves_at_the_bottom()
    {
        using TestBoard board = new("""
            goals 1 collect A
            collect keep 1
            . . . .
            . . . .
            . . . .
            x x x x
            x: exit
            """);
        board.Run();
        int column = Enumerable.Range(0, 4).Single(c => board.PieceAt(c, 3).PiecesType == PiecesType_CollectA);
        // A hammer hit at row 0 lowers the column by one cell, so the collectable goes from row 3
        // to 2, 1 and 0, where the exit is. The game must still be open before each hit.
        for (int i = 0; i < 3; i++)
        {
            Assert.Null(board.Result);
            board.Director.useHammerItem(column, 0);
            board.Run();
        }

        Assert.True(board.Result!.victory);
        Assert.Single(board.Sent<MsgDropCollectOccur>());
    }

    [Fact]
    public void A_spawner_makes_no_collectable_that_no_goal_requires()
    {
        using TestBoard board = new("""
            goals 1 collect A
            a _
            B A
            A B
            a: collect A
            """, () => Cof_MustSolutionGameStart = 1);
        // The level still asks for three collectables, but the goal of one is already counted as
        // met, so the gap at (1, 2) must get a plain colour.
        board.Level.NeedCreateCollectNum = 3;
        board.Level.collectCurrentList[Mission_CollectA] = 1;
        board.Run(2);
        Assert.True(board.PieceAt(1, 2).isBaseColorTypePieces());
    }
}
