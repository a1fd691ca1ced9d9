/*
 * Makes one matching move and checks what obstacles do at the end of the turn: chocolate,
 * marshmallow and lamps spread, grow or relight unless something prevents it. Corner keeps the
 * match away from the obstacle at (0, 0), so the obstacle is not hit; the boards with A pieces
 * beside an obstacle do the reverse. Results are read from the sent messages, the level's element
 * lists and pictures of element levels.
 */
namespace MatchThree.Tests;

public class SpreadingTests
{
    /// <summary>Creates a board with a move far from the lower left corner, which contains the obstacle x.</summary>
    static string Corner(string x) => $"""
        board:
          D E F A A B
          E D C E F A
          A B A C D E
          C D B A F C
          x B D F E D
        x: {x}
        """;

    [Theory]
    [InlineData("chocolate", Ele_Chocolate)]
    [InlineData("chocolate machine", Ele_Chocolate)]
    [InlineData("white chocolate 2", Ele_WhiteChoc)]
    public void Chocolate_spreads_to_a_neighbour_unless_it_is_hit(string obstacle, MyElement swallower)
    {
        using TestBoard board = new(Corner(obstacle));
        // Exchanges the B at the top right with the A below it, which completes A A A in columns 3
        // to 5 of the top row.
        board.Run().Swap(5, 4, 5, 3).Run();

        MsgChocolateSpread spread = Assert.Single(board.Sent<MsgChocolateSpread>());
        Assert.Equal((0, 0), (spread.sourceItem!.Column, spread.sourceItem.Row));
        Assert.Equal(swallower, spread.newChocolate.ElementType);
        // The level must agree with the message in three places: the cell holds the new chocolate,
        // no piece is found at that position, and the swallowed piece can no longer be looked up
        // by its id.
        Assert.Same(spread.newChocolate, board.Level._items[spread.newChocolate.Column, spread.newChocolate.Row].getPiecesOrderItem());
        Assert.Null(board.Level.getPiecesWithPos(spread.newChocolate.Column, spread.newChocolate.Row));
        Assert.Null(board.Level.getPiecesWithID(spread.beCoveredPieces!.ObjUUID));
    }

    [Fact]
    public void A_hit_stops_all_chocolate_from_spreading_for_the_turn()
    {
        using TestBoard board = new("""
            board:
              D E C F E
              E A D C F
              k B A A D
              C D E F k
            k: chocolate
            """);
        // The swap makes A A A in columns 1 to 3 of row 1, next to the chocolate at (0, 1), which
        // is destroyed. The one at (4, 0) touches no matched cell but must not spread either.
        board.Run().Swap(1, 1, 1, 2).Run();
        Assert.Empty(board.Sent<MsgChocolateSpread>());
        Assert.Equal(1, board.Level.getElementCount(Ele_Chocolate));
    }

    /// <summary>
    /// The chocolate at (0, 0) has two neighbours, a special piece above and a plain B to the
    /// right. The picture shows the new chocolate on the B.
    /// </summary>
    [Fact]
    public void Chocolate_replaces_a_special_piece_only_if_nothing_else_is_left()
    {
        using TestBoard board = new("""
            board:
              D E F A A B
              E D C E F A
              A B A C D E
              * D B A F C
              k B D F E D
            k: chocolate
            """);
        board.Run().Swap(5, 4, 5, 3).Run();
        board.Shows("chocolate", """
            . . . . . .
            . . . . . .
            . . . . . .
            . . . . . .
            1 1 . . . .
            """);
    }

    [Fact]
    public void White_chocolate_grows_and_spreads_in_the_same_turn()
    {
        using TestBoard board = new(Corner("white chocolate 1"));
        board.Run().Swap(5, 4, 5, 3).Run();
        // The old chocolate has grown from level 1 to 2, and the new one starts at level 1.
        Assert.Equal([2, 1], board.Level.getElementList(Ele_WhiteChoc)!.Select(chocolate => chocolate.ItemLevel));
    }

    [Fact]
    public void A_goal_for_all_chocolate_grows_with_the_chocolate()
    {
        using TestBoard board = new("goals all chocolate\n" + Corner("chocolate"));
        // The text gives no number, so the target starts as the count of chocolate on the board
        // and must rise from 1 to 2 with the spread.
        Assert.Equal(1, board.Level.missionTargetList[Mission_Chocolate]);
        board.Run().Swap(5, 4, 5, 3).Run();
        Assert.Equal(2, board.Level.missionTargetList[Mission_Chocolate]);
    }

    /// <summary>
    /// Ice covers (0, 1) and (1, 0), the only neighbours of the corner, so the marshmallow has
    /// nowhere to spread and a net appears in its own cell. The added text begins with an empty
    /// line because Corner ends without a line break.
    /// </summary>
    [Fact]
    public void Marshmallow_spreads_below_a_neighbour_or_throws_a_net_but_never_over_ice()
    {
        using TestBoard board = new(Corner("D, marshmallow") + """

            ice:
              . . . . . .
              . . . . . .
              . . . . . .
              1 . . . . .
              . 1 . . . .
            """);
        board.Run().Swap(5, 4, 5, 3).Run();
        Assert.Empty(board.Sent<MsgMarshmallowSpread>());
        Assert.NotNull(board.ItemAt(0, 0, Ele_Marshmallow_Net));
        Assert.Equal(2, board.Level.getElementCount(Ele_Ice));
    }

    [Fact]
    public void A_lamp_lights_up_again_unless_it_was_hit()
    {
        using TestBoard board = new("""
            board:
              D E C F E
              E A D C F
              l B A A D
              C D E F m
            l: lamp 2
            m: lamp 1
            """);
        board.Run().Swap(1, 1, 1, 2).Run();
        // The lamp at (0, 1) is next to the match and falls from 2 to 1, while the distant one at
        // (4, 0) rises from 1 to 2.
        board.Shows("lamp", """
            . . . . .
            . . . . .
            1 . . . .
            . . . . 2
            """);
    }
}
