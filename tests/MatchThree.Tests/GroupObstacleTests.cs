/*
 * Checks obstacles whose cells wait for one another and are then removed together. Both tests
 * lower the obstacles with real play, a swap or the hammer, run the board until it settles, and
 * then look at the messages sent and at the cells, which must hold new pieces.
 */
namespace MatchThree.Tests;

/// <summary>Obstacles that are removed in groups.</summary>
public class GroupObstacleTests
{
    [Theory]
    [InlineData(1, new[] { 4 })]
    [InlineData(0, new[] { 1, 1, 1, 1 })]
    public void An_emptied_black_candy_clears_its_row(int mode, int[] groups)
    {
        using TestBoard board = new("""
            board:
              A C D E F
              B A D F E
              A D E C D
              n m m m F
            n: black candy 1
            m: black candy 3
            """, () => Cof_BlackCandyMatchMode = mode);

        // Copy the list in the message, because the rules clear it afterwards.
        List<int[]> broken = [];
        board.MessageSent += msg =>
        {
            if (msg is MsgBlackCandyMatch match) broken.Add([.. match.blackCandyMatchList.Select(candy => candy.Column)]);
        };
        // The swap puts A on top of two cells with A in column 0. That match touches n at (0, 0),
        // whose single level drops to 0, while the others still have 3.
        board.Run().Swap(0, 2, 1, 2).Run();
        Assert.Equal(groups, broken.Select(group => group.Length));
        // Flattened, both modes give columns 0 to 3: one message with four candies, or four
        // messages with one candy, from left to right.
        Assert.Equal([0, 1, 2, 3], broken.SelectMany(group => group));
        Assert.Equal(0, board.Level.getElementCount(Ele_BlackCandy));
        Assert.NotNull(board.PieceAt(3, 0));
    }

    [Fact]
    public void Mushrooms_wait_for_the_last_big_one()
    {
        using TestBoard board = new("""
            board:
              A C D E F
              m A D F m
              A D E C D
            m: mushroom 2
            """);
        board.Run().Director.useHammerItem(0, 1);
        // The first mushroom is down to 1 but stays, because the other is still at 2.
        board.Run().Shows("mushroom", """
            . . . . .
            1 . . . 2
            . . . . .
            """);
        board.Director.useHammerItem(4, 1);
        board.Run();
        // One message covers both mushrooms.
        Assert.Single(board.Sent<MsgMushroomWholeMatch>());
        Assert.Equal(0, board.Level.getElementCount(Ele_Mushroom));
        Assert.NotNull(board.PieceAt(0, 1));
    }
}
