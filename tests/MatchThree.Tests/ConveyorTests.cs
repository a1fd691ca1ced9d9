/*
 * Checks when a conveyor belt moves and what it carries along. The belt is a ring of four cells in
 * the lower left corner, and the swap in the upper right corner matches three A in the top row
 * without touching it. After such a move each cell's contents go one cell on in the direction of
 * its arrow. The remaining tests cover the cases in which the belt has to stand still.
 */
namespace MatchThree.Tests;

public class ConveyorTests
{
    /// <summary>A board with a move in the upper right corner that doesn't affect the belt in the lower left corner.</summary>
    const string Belt = """
        board:
          D E A A B
          E D C B A
          A B F D F
          C D E F D
        conveyor:
          . . . . .
          . . . . .
          > v . . .
          ^ < . . .
        ice:
          . . . . .
          . . . . .
          2 . . . .
          . . . . .
        """;

    [Fact]
    public void After_a_move_the_belt_moves_pieces_and_what_is_below_them_by_one_cell()
    {
        using TestBoard board = new(Belt);
        board.Run().Swap(4, 3, 4, 2).Run();
        // The ring turns clockwise: A goes right to (1, 1), B down, D left and C up. The other
        // columns are left open, since new pieces fall there.
        board.Shows("""
            D E . . .
            E D . . .
            C A . . .
            D B . . .
            """);
        board.Shows("ice", """
            . . . . .
            . . . . .
            . 2 . . .
            . . . . .
            """);
        // One message for each of the four belt cells.
        Assert.Equal(4, board.Sent<MsgItemTransBoard>().Count());
    }

    [Fact]
    public void A_prop_does_not_move_the_belt()
    {
        using TestBoard board = new(Belt);
        board.Run().Director.useHammerItem(4, 3);
        board.Run();
        Assert.Empty(board.Sent<MsgItemTransBoard>());
    }

    [Fact]
    public void A_cat_moves_with_its_nest_and_can_be_caught()
    {
        using TestBoard board = new("goals 1 cat, 99 A\n" + Belt.Replace("A B F D F", "n B F D F") + "\nn: cat nest 1 with cat");
        // The nest starts at (0, 1) and the hit goes to (1, 1), so the cat is caught only if the
        // belt has carried the nest there.
        board.Run().Swap(4, 3, 4, 2).Run().Director.useHammerItem(1, 1);
        board.Run();
        Assert.Equal(1, board.Level.missionProgressList[Mission_Cat]);
    }

    [Fact]
    public void A_belt_below_a_large_object_stands_still()
    {
        using TestBoard board = new(Belt.Replace("A B F D F", "A s s D F").Replace("C D E F D", "C s s F D") + "\ns: safe box 2");
        // The safe box covers columns 1 and 2 of the two lower rows, and with them half of the
        // ring. The warning is there before the first Run.
        Assert.Contains(board.Warnings, warning => warning.Contains("(1, 1)"));
        board.Run().Swap(4, 3, 4, 2).Run();
        Assert.Empty(board.Sent<MsgItemTransBoard>());
    }

    [Fact]
    public void A_belt_with_an_open_end_stands_still_instead_of_losing_pieces()
    {
        using TestBoard board = new(Belt);
        board.Run();
        // These two cells lead to the right and out of the board, so the last piece would have
        // nowhere to go.
        board.Level.createElementAtColumnRow(3, 0, Ele_TransBoard, 0, 4, 0);
        board.Level.createElementAtColumnRow(4, 0, Ele_TransBoard, 0, 4, 1);
        board.Director._itemControler.processTransBoard();
        Assert.Contains("(3, 0)", Assert.Single(board.Warnings));

        Assert.True(board.Director._itemControler.checkTransBoard());
        // The closed ring has moved as usual, while F and D on the open belt are still in their
        // places. One faulty belt doesn't stop the others.
        board.Shows("""
            . . . . .
            . . . . .
            C A F D F
            D B E F D
            """);
    }
}
