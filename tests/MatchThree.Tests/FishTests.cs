/*
 * Checks where fish fly. Each board has a fish in the middle area that is fired directly, and the
 * target is read from the first message about flying fish, before later effects can change the
 * picture. Spawners are off, so no new pieces add targets by chance. The cases of the theory each
 * set one kind of target against others that should come later.
 */
namespace MatchThree.Tests;

public class FishTests
{
    /// <summary>The fish starts in the middle and clears its four neighbours anyway; it should fly to the cell marked x.</summary>
    [Theory]
    [InlineData("an open goal before every obstacle", "goals 1 snow", """
        x B C D s
        C D E F A
        E F ~ B C
        A B C D E
        C D E F A
        """, "x: snow", "s: ice brick, A")]
    [InlineData("an obstacle when no goal is open", "goals none", """
        A B C D E
        C D E F A
        E F ~ B C
        A B C D E
        C D E F x
        """, "x: hard stone", "")]
    [InlineData("obstacles of a goal before colours", "goals 5 B, 1 ice", """
        A B C D E
        C D E F A
        E F ~ B C
        A B C D E
        x D E F A
        """, "x: C, ice", "")]
    [InlineData("a colour that is still wanted", "goals 5 B\njson \"mission\": [2, 5, 9, 0]", """
        A x C D E
        C D E F A
        E F ~ A C
        A A C D E
        C D E F A
        """, "x: B", "")]
    [InlineData("the cover of a collectable", "goals 1 collect A", """
        A B C D E
        C D E F A
        E F ~ B C
        A B C D E
        x D E F A
        """, "x: collect A, vine", "")]
    [InlineData("an obstacle in the way of a collectable", "goals 1 collect A", """
        A a C D E
        C x E F A
        E F ~ B C
        A B C D E
        C D E F A
        """, "x: D, vine", "a: collect A")]
    [InlineData("the honey of a bear, not an empty cat nest", "goals 1 cat, 1 honey bear", """
        A B C D x
        C D E F A
        E F ~ B C
        A B C D E
        n D E F A
        """, "x: honey bear, honey", "n: cat nest 2")]
    public void A_fish_flies_to_its_target(string target, string goals, string cells, string legend, string moreLegend)
    {
        // Line endings in the source may differ between systems, so they are made equal before the
        // split.
        string[] rows = cells.ReplaceLineEndings("\n").Split('\n');
        // The expected target is found in the drawing itself. Cells are two characters apart and
        // rows count from the bottom: an x at index 2 of the first of five lines is column 1, row
        // 4.
        int fromTop = Array.FindIndex(rows, row => row.Contains('x'));
        (int column, int row) = (rows[fromTop].IndexOf('x') / 2, rows.Length - 1 - fromTop);

        using TestBoard board = new($"{goals}\nspawners none\nboard:\n{cells}\n{legend}\n{moreLegend}");
        board.Run().Fire(2, 2).Run();
        FishFlyInfo fish = board.Sent<MsgFishStartFly>().First().fishList.Single();
        // Compared as a condition, so that a failure can name the case and the cell the fish chose
        // instead.
        Assert.True((column, row) == (fish.targetColumn, fish.targetRow), $"{target}, not ({fish.targetColumn}, {fish.targetRow})");
    }

    [Fact]
    public void The_booster_sends_two_fish_to_different_cells()
    {
        using TestBoard board = new("""
            goals 2 snow
            spawners none
            board:
            s B C D s
            C D E F A
            E F ~ B C
            A B C D E
            s: snow
            """);
        // The booster is switched on first, and then changes what the next fish does.
        board.Run().Director.useDoubleFishProp();
        board.Fire(2, 1).Run();
        // Sorted, because it doesn't matter which fish takes which snow, only that they don't both
        // take the same.
        Assert.Equal([(0, 3), (4, 3)], board.Sent<MsgFishStartFly>().First().fishList.Select(fish => (fish.targetColumn, fish.targetRow)).Order());
        Assert.Equal(0, board.Level.getElementCount(Ele_Snow));
    }

    [Fact]
    public void On_a_board_without_targets_the_fish_is_lost_and_the_turn_ends()
    {
        using TestBoard board = new("spawners none\nboard:\nm ~ m\nm: chocolate machine", () => Cof_MustSolutionGameStart = 1);
        // Both neighbours are chocolate machines, which a fish doesn't choose.
        board.Run().Fire(1, 0).Run();
        // A lock that the lost fish left behind would keep the player from swapping.
        Assert.Equal(0, board.Level.globalLockSwapTimes);
    }
}
