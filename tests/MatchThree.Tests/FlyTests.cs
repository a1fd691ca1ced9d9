/*
 * Checks that a fly stays tied to the piece it sits on, hops after a move, and splits when hit.
 * The link is kept on both sides, by the cell that holds the fly and by its AttachPieces, so the
 * tests compare the two after each change.
 */
namespace MatchThree.Tests;

public class FlyTests
{
    const string Flies = """
        board:
          D E A A B
          E D C B A
          f B F D F
          C D E F D
        f: A, fly 2
        """;

    [Fact]
    public void A_fly_falls_with_its_piece()
    {
        using TestBoard board = new(Flies);
        Pieces carrier = board.Run().PieceAt(0, 1);
        // Removes C below the carrier, which then falls from (0, 1) to (0, 0).
        board.Director.useHammerItem(0, 0);
        board.Run();
        Assert.Same(carrier, ((ItemFly)board.ItemAt(0, 0, Ele_Fly)!).AttachPieces);
        Assert.Same(carrier, board.PieceAt(0, 0));
    }

    [Fact]
    public void After_a_move_a_fly_hops_to_a_neighbour()
    {
        using TestBoard board = new(Flies);
        board.Run().Swap(4, 3, 4, 2).Run();

        ItemFly fly = Assert.Single(Assert.Single(board.Sent<MsgItemFlyJump>()).flyJumpList);
        // Exactly one step from (0, 1), sideways or up or down, but not diagonally.
        Assert.Equal(1, Math.Abs(fly.Column - 0) + Math.Abs(fly.Row - 1));
        Assert.Same(fly, board.ItemAt(fly.Column, fly.Row, Ele_Fly));
        Assert.Null(board.ItemAt(0, 1, Ele_Fly));
        Assert.Same(board.PieceAt(fly.Column, fly.Row), fly.AttachPieces);
    }

    [Fact]
    public void A_big_fly_splits_in_two_when_hit()
    {
        using TestBoard board = new(Flies);
        board.Run().Director.useHammerItem(0, 1);
        board.Run();
        // The fly of level 2 is replaced by two of level 1.
        Assert.Equal([1, 1], board.Level.getElementList(Ele_Fly)!.Select(fly => fly.ItemLevel));
        Assert.NotNull(Assert.Single(board.Sent<MsgItemFlyBreakDown>()).newCreateFly);
    }
}
