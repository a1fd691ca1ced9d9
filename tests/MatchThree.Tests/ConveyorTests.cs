namespace MatchThree.Tests;

public class ConveyorTests
{
    /// <summary>The move of the upper right corner leaves the belt of the lower left corner alone.</summary>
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
    public void After_a_move_the_belt_carries_pieces_and_what_lies_under_them_one_step_on()
    {
        using TestBoard board = new(Belt);
        board.Run().Swap(4, 3, 4, 2).Run();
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
    public void A_belt_with_an_open_end_stands_still_instead_of_losing_pieces()
    {
        using TestBoard board = new(Belt);
        board.Run();
        board.Level.createElementAtColumnRow(3, 0, Ele_TransBoard, 0, 4, 0);
        board.Level.createElementAtColumnRow(4, 0, Ele_TransBoard, 0, 4, 1);
        board.Director._itemControler.processTransBoard();
        Assert.Contains("(3, 0)", Assert.Single(board.Warnings));

        Assert.True(board.Director._itemControler.checkTransBoard());
        board.Shows("""
            . . . . .
            . . . . .
            C A F D F
            D B E F D
            """);
    }
}
