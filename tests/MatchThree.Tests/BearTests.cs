/*
 * Covers bears hidden under ice and in honey. Each test describes a board as text, hits or swaps
 * cells, runs the board until it settles and then reads goal progress and the remaining elements.
 * Cells are given as column and row, with row 0 at the bottom of the text.
 */
namespace MatchThree.Tests;

public class BearTests
{
    [Fact]
    public void A_bear_is_freed_with_the_last_ice_above_it()
    {
        using TestBoard board = new("""
            goals all bear, 99 A
            board:
              A C D E
              C A D F
              A D E C
            ice:
              . . . .
              1 . . .
              1 . . .
            bear:
              . . . .
              1 . . .
              1 . . .
            """);
        // One bear lies under both ice cells. This hit opens only the lower one, so the goal must
        // not advance yet.
        board.Run().Director.useHammerItem(0, 0);
        board.Run();
        Assert.Equal(0, board.Level.missionProgressList[Mission_BearBottomIce]);

        // The second hit removes the last ice. The bear now counts for the goal and leaves both
        // the element list and its cell.
        board.Director.useHammerItem(0, 1);
        board.Run();
        Assert.Equal(1, board.Level.missionProgressList[Mission_BearBottomIce]);
        Assert.Equal(0, board.Level.getElementCount(Ele_BearBottomIce));
        Assert.Null(board.ItemAt(0, 1, Ele_BearBottomIce));
    }

    /// <summary>Requests are pairs of numbers: how many bears of size 1 and their orientation, the same for size 2, and so on.</summary>
    [Theory]
    [InlineData("[2, 2, 1, 2]", 3, 0)]
    [InlineData("[0, 0, 9, 2]", 2, 1)]
    public void Random_bears_lie_under_ice_without_touching_and_only_as_many_as_fit(string request, int bears, int warnings)
    {
        using TestBoard board = new($"""
            json "randomBear": {request}
            board:
              . . . . .
              . . . . .
              . . . . .
              . . . . .
            ice:
              1 1 1 1 .
              1 1 1 1 .
              1 1 1 1 .
              1 1 1 1 .
            bear place:
              1 1 1 1 .
              1 1 1 1 .
              1 1 1 1 .
              1 1 1 1 .
            """);
        // Collects the cells of all bears in one list, so that a cell held by two bears would show
        // up as a duplicate.
        List<CoordinateInt> covered = [.. board.Level.getElementList(Ele_BearBottomIce)!.SelectMany(bear => ((ItemBearBottomIce)bear).getHoldPositionList())];
        // The request [2, 2, 1, 2] asks for two bears of size 1 and one of size 2, and all three
        // fit. Of the nine bears of size 2 in [0, 0, 9, 2] only two fit, which gives one warning.
        Assert.Equal(bears, board.Level.getElementCount(Ele_BearBottomIce));
        Assert.Equal(covered.Count, covered.Distinct().Count());
        // Column 4 has neither ice nor a bear place, so no bear may reach into it.
        Assert.All(covered, cell => Assert.InRange(cell.column, 0, 3));
        Assert.Equal(warnings, board.Warnings.Count);
    }

    [Fact]
    public void Honey_hides_as_many_bears_as_the_goal_requires_and_frees_one_when_it_breaks()
    {
        using TestBoard board = new("""
            goals 2 honey bear
            board:
              A C D E
              h A D h
              A D E C
            h: honey 1
            """);
        // The bears are already in place after loading, before the first run.
        Assert.Equal(2, board.Level.getElementCount(Ele_BearInHoney));

        board.Run().Director.useHammerItem(0, 1);
        board.Run();
        Assert.Equal(1, board.Level.missionProgressList[Mission_BearInHoney]);
        Assert.Equal(1, board.Level.getElementCount(Ele_BearInHoney));
        // The cell must not stay empty once its honey is broken.
        Assert.NotNull(board.PieceAt(0, 1));
    }

    /// <summary>When the goals are met, all honey breaks. Waiting for honey that can't break would freeze the game.</summary>
    [Fact]
    public void Honey_without_a_level_does_not_keep_a_level_from_ending()
    {
        using TestBoard board = new("""
            goals 3 A
            board:
              A A C D
              B C A D
              h D B B
            h: C, honey 0
            """);
        // Moving the A up from row 1 completes A A A in the top row, which meets the goal of 3
        // while the honey of level 0 is still on the board.
        Assert.True(board.Run().Swap(2, 1, 2, 2).Run().Result!.victory);
    }

    [Fact]
    public void Bears_do_not_affect_obstacles_under_honey()
    {
        using TestBoard board = new("""
            goals 1 honey bear, all lamp
            board:
              A C D E
              l A D h
              A D E C
            l: lamp 1, honey 1
            h: honey 1
            """);
        // There are two honey cells for a single bear. It must go to the one without a lamp, and
        // the lamp must still be there.
        Assert.NotNull(board.ItemAt(0, 1, Ele_Lamp));
        Assert.NotNull(board.ItemAt(3, 1, Ele_BearInHoney));
    }
}
