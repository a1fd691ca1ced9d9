/*
 * Covers boards larger than the visible section, which are played one section after another. The
 * tests shrink the section through the shared Cof_ settings, passed to TestBoard as a setup step,
 * and the numbers in the focus drawing mark the centres of the sections in their order. Hammer
 * hits then clear the ice, and messages, the MZ_ bounds and the items left on the board show
 * whether the game moved on correctly. Two further tests deal with a safe that lies half outside
 * the section.
 */
namespace MatchThree.Tests;

public class OversizeTests
{
    /// <summary>Two sections of five rows, one above the other, each with its own ice.</summary>
    const string TwoZones = """
        goals 4 ice
        A B C D E
        B C D E F
        C D E F A
        D E F A B
        E F A B C
        F A B C D
        A B C D E
        B C D E F
        C D E F A
        D E F A B
        ice:
        . . . . .
        . . . . .
        1 1 . . .
        . . . . .
        . . . . .
        . . . . .
        . . . . .
        1 1 . . .
        . . . . .
        . . . . .
        focus:
        . . . . .
        . . . . .
        . . 2 . .
        . . . . .
        . . . . .
        . . . . .
        . . . . .
        . . 1 . .
        . . . . .
        . . . . .
        """;

    /// <summary>A section whose edge runs through the middle of the safe.</summary>
    const string SafeAcrossTheEdge = """
        goals 1 safe box
        board:
        . . . . . . . . . . . . .
        . . . . . s s . . . . . .
        . . . . . s s . . ~ . . .
        . . . . . . . . . . . . .
        focus:
        . . . . . . . . . . . . .
        . . . . . . . . . 1 . . .
        . . . . . . . . . . . . .
        . . . . . . . . . . . . .
        s: safe box 3
        """;

    /// <summary>
    /// With five rows, a section centred on row 2 covers rows 0 to 4 and one centred on row 7
    /// covers rows 5 to 9.
    /// </summary>
    static void FiveByFive()
    {
        Cof_ColumnNum = Cof_RowNum = 5;
        Cof_MustSolutionGameStart = 1;
    }

    [Fact]
    public void The_next_section_is_shown_when_the_goals_of_the_current_one_are_reached()
    {
        using TestBoard board = new(TwoZones, FiveByFive);
        board.Run();
        Assert.Equal((0, 4), (MatchDataPool.MZ_StartRow, MatchDataPool.MZ_EndRow));

        Hammer(board, 0, 2);
        // The ice at (1, 2) is still there, so the goals of this section are open and the view
        // must not move yet.
        Assert.Empty(board.Sent<MsgChessboardFocusChange>());
        Hammer(board, 1, 2);

        // The message carries the centre of the next section, the 2 in the focus drawing. Single
        // also fails if the change is announced twice.
        Assert.Equal((2, 7), board.Sent<MsgChessboardFocusChange>().Select(msg => (msg.nextColumn, msg.nextRow)).Single());
        Assert.Equal((5, 9), (MatchDataPool.MZ_StartRow, MatchDataPool.MZ_EndRow));
        Assert.False(board.Level.isGlobalSwapLocked());
    }

    /// <summary>The first section shows only two of the three pieces.</summary>
    [Fact]
    public void A_row_across_the_edge_matches_when_the_next_section_is_shown()
    {
        using TestBoard board = new("""
            goals 2 ice
            specials 1 bomb
            spawners none
            board:
            B C D E F B C D
            C D E F B C D E
            D E F A A A B C
            E F B C D E F B
            F B C D E F B C
            ice:
            . . . . . . . .
            . . . . . . . .
            . . . . . . . .
            . . . . . . . .
            1 . . . . . . 1
            focus:
            . . . . . . . .
            . . . . . . . .
            . . 1 . . 2 . .
            . . . . . . . .
            . . . . . . . .
            """, FiveByFive);
        // The three A lie in columns 3 to 5, and the first section ends at column 4. The last A is
        // remembered by its ID because other pieces may take its cell later.
        Pieces last = board.Run().PieceAt(5, 2);
        // Clears the one ice of the first section; the second then covers columns 3 to 7 and with
        // them the whole row of A.
        Hammer(board, 0, 0);
        Assert.Null(board.Level.getPiecesWithID(last.ObjUUID));
    }

    [Fact]
    public void Goals_of_the_whole_level_can_be_reached_in_the_last_section()
    {
        using TestBoard board = new(TwoZones.Replace("4 ice", "4 ice, 1 line + line"), FiveByFive);
        // The added goal is still open when all the ice is gone. As no section follows, the game
        // must neither end nor stay locked, but wait for a swap.
        board.Run();
        foreach ((int column, int row) in new[] { (0, 2), (1, 2), (0, 7), (1, 7) }) Hammer(board, column, row);
        Assert.Null(board.Result);
        Assert.False(board.Level.isGlobalSwapLocked());
        Assert.Equal(GameState_WaitSwap, board.Director.MatchState);
    }

    [Fact]
    public void A_safe_that_extends_beyond_the_section_takes_every_hit()
    {
        using TestBoard board = new(SafeAcrossTheEdge, () => Cof_ColumnNum = 7);
        for (int hit = 0; hit < 3; hit++)
        {
            // Run finishes the previous hit first. The safe has three levels, so it must still be
            // there before the first, second and third hit.
            Assert.Equal(1, board.Run().Level.getElementCount(Ele_SafeBox));
            board.Director.useHammerItem(6, 2);
        }

        board.Run();
        // Column 5 is outside the section, which covers columns 6 to 12, but the broken safe must
        // leave that half too.
        Assert.True(board.Level._items[5, 1].isNotAnyOrderItem());
        Assert.True(board.Level._items[6, 2].isNotAnyOrderItem());
    }

    [Fact]
    public void A_fish_targets_the_part_of_a_safe_that_is_in_the_section()
    {
        using TestBoard board = new(SafeAcrossTheEdge, () => Cof_ColumnNum = 7);
        board.Run().Fire(9, 1).Run();
        FishFlyInfo fish = board.Sent<MsgFishStartFly>().First().fishList.Single();
        // The safe covers columns 5 and 6, of which only 6 is in the section; both of its rows are
        // valid targets.
        Assert.Equal(6, fish.targetColumn);
        Assert.InRange(fish.targetRow, 1, 2);
    }

    static void Hammer(TestBoard board, int column, int row)
    {
        board.Director.useHammerItem(column, row);
        board.Run();
    }
}
