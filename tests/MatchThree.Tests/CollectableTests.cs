/*
 * Follows collectables through their life: placed at the start, thrown by a creator, uncovered,
 * and leaving through an exit. Most tests hit cells with the hammer, let the board run, and then
 * look at the messages sent and at the level's counters. Rows count from the bottom, so (0, 0) is
 * the lower left cell. The last tests do the same for gifts, which turn into other contents when
 * hit.
 */
namespace MatchThree.Tests;

public class CollectableTests
{
    /// <summary>
    /// The collectable starts at (0, 2) with two pieces between it and the bottom, the lower of
    /// them on the exit at (0, 0). The goal of 99 B stays open, so that one collected A doesn't win
    /// the level.
    /// </summary>
    const string Exit = """
        goals 1 collect A, 99 B
        board:
          D E A C B
          k D C B A
          E F B F D
          x D E A C
        k: collect A
        x: A, exit
        """;

    [Fact]
    public void A_collectable_leaves_through_an_exit_below_it()
    {
        using TestBoard board = new(Exit);
        // Removing E at (0, 1) lowers the collectable by one cell only. It now rests above the
        // exit, which must not be enough.
        board.Run().Director.useHammerItem(0, 1);
        board.Run();
        Assert.Empty(board.Sent<MsgDropCollectOccur>());

        // With the piece on the exit gone, the collectable falls onto the exit itself and leaves.
        board.Director.useHammerItem(0, 0);
        board.Run();
        Assert.Single(board.Sent<MsgDropCollectOccur>());
        Assert.Equal(1, board.Level.missionProgressList[Mission_CollectA]);
        Assert.Equal(0, board.Level.getElementCount(Ele_CollectA));
    }

    [Fact]
    public void No_collectable_starts_in_a_hole()
    {
        using TestBoard board = new("""
            goals 2 collect A
            collect keep 2
            board:
              - . - . -
              . . . . .
              . . . . .
            spawner:
              1 1 1 1 1
              . . . . .
              . . . . .
            """);
        // Of the five cells in the top row, three are holes, so two collectables fit only at
        // columns 1 and 3. There is no Run before this, because they are placed while the board is
        // set up.
        Assert.Equal(["(1, 2)", "(3, 2)"], board.Level.getElementList(Ele_CollectA)!.Select(piece => $"({piece.Column}, {piece.Row})").Order());
    }

    [Fact]
    public void A_fence_at_the_exit_stops_a_collectable()
    {
        using TestBoard board = new(Exit + """

            fence:
              . . . . .
              . . . . .
              . . . . .
              _ . . . .
            """);
        // The same two hits as without a fence bring the collectable down to (0, 0), where the
        // fence closes the lower edge of the cell.
        board.Run().Director.useHammerItem(0, 1);
        board.Run().Director.useHammerItem(0, 0);
        board.Run();
        Assert.Equal(PiecesType_CollectA, board.PieceAt(0, 0).PiecesType);
        // The collectable stays an ordinary movable piece while it waits.
        Assert.False(board.PieceAt(0, 0).isMoveLocked());
    }

    [Theory]
    [InlineData("ice box 1")]
    [InlineData("fly 1")]
    [InlineData("ice brick 1")]
    public void A_covered_collectable_waits_at_the_exit(string cover)
    {
        using TestBoard board = new($"""
            goals 1 collect A, 99 B
            board:
              D E A C B
              E D C B A
              k B F D F
            k: collect A, exit, {cover}
            """);
        // The collectable is on the exit from the start, so only the cover can hold it back here.
        board.Run();
        Assert.Empty(board.Sent<MsgDropCollectOccur>());
        // The covers have one layer, so a single hit opens them. The collectable must then leave
        // without a further move.
        board.Director.useHammerItem(0, 0);
        board.Run();
        Assert.Single(board.Sent<MsgDropCollectOccur>());
        Assert.Null(board.Level._items[0, 0].topOrderItem);
    }

    [Fact]
    public void A_creator_makes_collectables_until_it_is_used_up()
    {
        using TestBoard board = new("""
            goals 5 collect A
            board:
              D E A C B
              E c c B A
              F c c D F
              E F B C D
            creator place:
              . . . . 1
              . . . . 1
              . . . . .
              . . . . .
            c: collection creator 2
            """);
        board.Run();
        // Six hits make two collectables, three hits for each. The creator must still be there
        // before the sixth hit and be gone after it.
        for (int hit = 0; hit < 6; hit++)
        {
            Assert.Equal(1, board.Level.getElementCount(Ele_CollectionCreator));
            board.Director.useHammerItem(1, 1);
            board.Run();
        }

        Assert.Equal(2, board.Sent<MsgCollectionCreate>().Count());
        Assert.Equal(2, board.Level.getElementCount(Ele_CollectA));
        Assert.Equal(0, board.Level.getElementCount(Ele_CollectionCreator));
        // (2, 1) was one of the four cells under the creator. A piece there shows that the cells
        // are open again, not just the one that was hit.
        Assert.NotNull(board.PieceAt(2, 1));
    }

    [Fact]
    public void A_collectable_thrown_onto_an_exit_lands_before_it_leaves()
    {
        using TestBoard board = new("""
            goals 1 collect A
            board:
              c c B D A
              c c D B C
              A D A C D
            exit:
              . . . . .
              . . . . .
              1 1 1 1 1
            creator place:
              . . . . .
              . . . . .
              1 1 1 1 1
            c: collection creator 2
            """);
        // If either message is missing, its time stays 0 and the difference falls outside the
        // range below.
        float thrown = 0, left = 0;
        board.MessageSent += message =>
        {
            if (message is MsgCollectionCreate) thrown = board.Time;
            if (message is MsgDropCollectOccur) left = board.Time;
        };
        for (int hit = 0; hit < 3; hit++)
        {
            board.Run().Director.useHammerItem(0, 1);
            // Other pieces are still falling.
            if (hit == 2) board.Run(0.05f).Director.updatePiecesMoveComplete();
        }

        board.Run();
        // The lower limit is the flight time: leaving any earlier would mean leaving before
        // landing.
        Assert.InRange(left - thrown, Cof_Time_CollectionCreateFly, 2);
    }

    /// <summary>
    /// The number in the gift's text is not the number of blocks made: marshmallow 2 gives three
    /// blocks in the cell, while snow 2 gives one.
    /// </summary>
    [Theory]
    [InlineData("1 bomb", 1)]
    [InlineData("1 vine 2", 2)]
    [InlineData("1 marshmallow 2", 3)]
    [InlineData("1 snow 2", 1)]
    public void A_gift_turns_into_one_of_the_level_s_contents(string gifts, int created)
    {
        using TestBoard board = new($"""
            gifts {gifts}
            board:
              D E A A B
              E D C B A
              g F E D F
            g: C gift
            """);
        board.Run().Director.useHammerItem(0, 0);
        board.Run();
        List<BlockBase?> made = Assert.Single(board.Sent<MsgGiftPiecesMatch>()).newCreateList;
        Assert.Equal(created, made.Count);
        // Whatever the gift holds, its blocks are created in the gift's own cell.
        Assert.All(made, block => Assert.Equal((0, 0), (block!.Column, block.Row)));
    }

    [Fact]
    public void A_gift_without_contents_leaves_its_cell_to_the_next_piece()
    {
        using TestBoard board = new("""
            board:
              D E A A B
              E D C B A
              g F E D F
            g: C gift
            """);
        board.Run().Director.useHammerItem(0, 0);
        board.Run();
        Assert.Empty(board.Sent<MsgGiftPiecesMatch>());
        // E was directly above the gift. It can only be here if the gift left nothing behind in
        // the cell.
        Assert.Equal(PiecesType_E, board.PieceAt(0, 0).PiecesType);
    }
}
