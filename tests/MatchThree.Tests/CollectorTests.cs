/*
 * Checks curtains, drills and mail boxes, which count what they collect and act when the count is
 * reached. In the tests for curtains and drills, swapping column 4 between the top two rows puts
 * three A side by side in the top row, so exactly three pieces are on offer. Mail boxes are hit
 * with the hammer instead.
 */
namespace MatchThree.Tests;

/// <summary>Obstacles that collect matched pieces.</summary>
public class CollectorTests
{
    /// <summary>
    /// The match delivers three A. A curtain that wants three is finished, one that wants four
    /// still lacks one and keeps its cells closed.
    /// </summary>
    [Theory]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void A_curtain_counts_down_its_colour_and_opens_the_cells_behind_it(int count, bool opens)
    {
        using TestBoard board = new($"""
            board:
              D E A A B
              E D C B A
              F B F D F
            curtain:
              c c . . .
              c c . . .
              . . . . .
            c: curtain {count} A
            """);
        Assert.False(board.Run().Director.isExistSwapEnablePieces(0, 2));
        board.Swap(4, 2, 4, 1).Run();
        Assert.Equal(opens, board.Director.isExistSwapEnablePieces(0, 2));
        Assert.Equal(opens, board.ItemAt(0, 2, Ele_Curtain) == null);
    }

    [Fact]
    public void The_host_can_end_the_opening_of_a_curtain_early()
    {
        using TestBoard board = new("""
            board:
              D E A A B
              E D C B A
            curtain:
              c . . . .
              . . . . .
            c: curtain 3 A
            """);
        board.Run();
        // The id is read before the swap, while the curtain is certainly in the list.
        ulong id = board.Level.getElementList(Ele_Curtain)![0].ObjUUID;
        // Half a second is too short for the opening to end by itself, as the count of 1 below
        // confirms. The call by the host then removes the curtain.
        board.Swap(4, 1, 4, 0).Run(0.5f);
        Assert.Equal(1, board.Level.getElementCount(Ele_Curtain));
        board.Director.completeCurtainDestroy(id);
        board.Run(0.1f);
        Assert.Equal(0, board.Level.getElementCount(Ele_Curtain));
    }

    /// <summary>A piece can only fly to one place. An obstacle waiting for a piece that never arrives would not open.</summary>
    [Fact]
    public void A_piece_collected_by_a_curtain_does_not_count_for_a_drill()
    {
        using TestBoard board = new("""
            board:
              D E A A B
              E D C B A
              d . B F D
            curtain:
              c . . . .
              . . . . .
              . . . . .
            c: curtain 2 A
            d: drill 1 right A 9 0
            """);
        board.Run().Swap(4, 2, 4, 1).Run();
        // The curtain takes two of the three A, so only one is left for the drill: 9 - 1 = 8.
        // Counting all three for both would give 6.
        Assert.Equal(8, ((ItemDrill)board.ItemAt(0, 0, Ele_Drill)!).CollectCount);
    }

    [Fact]
    public void A_charged_drill_clears_everything_in_front_of_it()
    {
        using TestBoard board = new("""
            board:
              D E A A B
              E D C B A
              d . s F D
            d: drill 1 right A 3 0
            s: snow 3
            """);
        // The piece is remembered before the shot and later looked up by its id, because new
        // pieces fall into the row and the cell alone would prove nothing.
        Pieces last = board.Run().PieceAt(4, 0);
        board.Swap(4, 2, 4, 1).Run();
        // The snow has three layers and is gone after one shot, so the drill doesn't just take off
        // a layer.
        Assert.Null(board.ItemAt(2, 0, Ele_Snow));
        Assert.Null(board.Level.getPiecesWithID(last.ObjUUID));
        Assert.Equal(0, board.Level.getElementCount(Ele_Drill));
        // The drill disappears after firing, and its own cell is open for pieces again.
        Assert.NotNull(board.PieceAt(0, 0));
    }

    [Fact]
    public void Mail_boxes_close_when_enough_letters_are_posted()
    {
        using TestBoard board = new("""
            goals 2 mail, 99 A
            board:
              D E A C B
              m D C B m
              E F B F D
            m: mail box 1
            """);
        board.Run().Director.useHammerItem(0, 1);
        board.Run().Director.useHammerItem(0, 1);
        board.Run();
        // Both hits went to the left box, yet the one message lists both boxes: the letters are
        // counted for the level, not for a box.
        Assert.Equal(2, Assert.Single(board.Sent<MsgMailBoxClose>()).mailBoxList.Count);

        board.Director.useHammerItem(4, 1);
        board.Run();
        // A hit on the cell of a closed box must not post a third letter.
        Assert.Equal(2, board.Level.missionProgressList[Mission_Mail]);
    }
}
