/*
 * Covers two obstacles that react to hits over several steps: a cat that wanders between nests and
 * an egg that recolours pieces. Both are hit with the hammer, and the results are read after the
 * board has settled.
 */
namespace MatchThree.Tests;

public class CatAndEggTests
{
    [Fact]
    public void A_cat_moves_to_the_next_nest_until_none_is_left()
    {
        using TestBoard board = new("""
            goals 1 cat, 99 A
            board:
              A C D E
              c n D F
              A D E C
            c: cat nest 1 with cat
            n: cat nest 1
            """);
        board.Run().Director.useHammerItem(0, 1);
        board.Run();
        Assert.NotNull(board.ItemAt(1, 1, Ele_Cat));
        Assert.True(((ItemCatNest)board.ItemAt(1, 1, Ele_CatNest)!).ExistCat);
        Assert.Equal(0, board.Level.missionProgressList[Mission_Cat]);

        // The first nest is gone as a target, so this hit leaves the cat nowhere to go. Only now
        // does it count for the goal.
        board.Director.useHammerItem(1, 1);
        board.Run();
        Assert.Equal(1, board.Level.missionProgressList[Mission_Cat]);
        Assert.Equal(0, board.Level.getElementCount(Ele_Cat));
        Assert.Null(board.ItemAt(1, 1, Ele_Cat));
    }

    [Fact]
    public void A_hatching_egg_colours_pieces_and_starts_again()
    {
        using TestBoard board = new("""
            json "eggNum": 2
            board:
              A C D E
              e A D F
              A D E C
            e: egg 1
            """);
        board.Run().Director.useHammerItem(0, 1);
        int coloured = 0;
        // The handler has to be added before the run, since the egg hatches during it. The board
        // starts without any B, and eggNum asks for two.
        board.MessageSent += msg => coloured += msg is MsgItemEggBrood brood ? brood.replaceList.Count(pieces => pieces.PiecesType == PiecesType_B) : 0;
        board.Run();
        Assert.Equal(2, coloured);
        Assert.Equal(3, board.ItemAt(0, 1, Ele_Egg)!.ItemLevel);
    }
}
