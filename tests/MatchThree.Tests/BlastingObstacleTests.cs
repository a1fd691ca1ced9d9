/*
 * Each test charges an obstacle with hammer hits, runs the board and checks what the blast did.
 * Pieces are remembered by their id, because cleared cells are filled again and a look at the cell
 * alone would not show that the old piece is gone. Messages sent by the board tell how often a
 * blast happened and what it aimed at.
 */
namespace MatchThree.Tests;

/// <summary>Obstacles that explode and clear other cells.</summary>
public class BlastingObstacleTests
{
    [Theory]
    [InlineData("jelly cake", Ele_JellyCake, true)]
    [InlineData("jelly bomb", Ele_JellyBomb, false)]
    public void An_emptied_jelly_explodes_across_the_board_and_locks_it_meanwhile(string jelly, MyElement kind, bool everyCell)
    {
        using TestBoard board = new($"""
            board:
              D E A C B
              E j j B A
              F j j D F
              E F B C D
            j: {jelly}
            """);
        // The bottom right corner does not touch the jelly, so losing this piece shows that the
        // blast reaches across the board.
        Pieces farCorner = board.Run().PieceAt(4, 0);
        for (int hit = 0; hit < 8; hit++)
        {
            Assert.Equal(1, board.Level.getElementCount(kind));
            // The cake is hit at (1, 1), (2, 1), (1, 2) and (2, 2), twice each. The bomb takes all
            // eight hits at (1, 2).
            board.Director.useHammerItem(everyCell ? 1 + hit % 2 : 1, everyCell ? 1 + hit / 2 % 2 : 2);
            // The run after the eighth hit is left out, so that the explosion can be looked at
            // halfway.
            if (hit < 7) board.Run();
        }

        // After just the wait time swaps must still be locked. The full run below has to bring the
        // lock count back to 0, or the player could not move again.
        board.Run(Cof_JellyCakeBombMatchWaitTime);
        Assert.False(board.Director.isExistSwapEnablePieces(0, 0));
        board.Run();
        Assert.Equal(0, board.Level.getElementCount(kind));
        Assert.Null(board.Level.getPiecesWithID(farCorner.ObjUUID));
        Assert.NotNull(board.PieceAt(1, 1));
        Assert.Equal(0, board.Level.globalLockSwapTimes);
    }

    [Fact]
    public void A_charged_magic_box_hits_the_specified_targets_first()
    {
        using TestBoard board = new("""
            json "magicboxPriority": [15, 1]
            json "magicboxMatchNum": 3
            board:
              D E A C B
              E x D B A
              s F E s F
            x: magic box 1
            s: snow 1
            """);
        board.Run().Director.useHammerItem(1, 1);
        board.Run();

        List<(CoordinateInt pos, ulong id)> targets = Assert.Single(board.Sent<MsgStrikeMatchMagicBox>()).targetPosList;
        // The snow lies at columns 0 and 3 of the bottom row. Sorting by column accepts either one
        // as the first target, and the third target may be anything.
        Assert.Equal([new(0, 0), new(3, 0)], targets.Take(2).Select(target => target.pos).OrderBy(pos => pos.column));
        Assert.Equal(3, targets.Count);
        Assert.Equal(0, board.Level.getElementCount(Ele_Snow));
        Assert.Equal(2, board.ItemAt(1, 1, Ele_MagicBox)!.ItemLevel);
    }

    [Fact]
    public void Magic_stones_that_reach_each_other_explode_once_per_turn()
    {
        using TestBoard board = new("""
            board:
              D E A B D E
              E D C B A F
              D b a c D F
              F D E C E D
              A B F E C A
            a: magic stone 1 left
            b: magic stone 1 top
            c: magic stone 1 top
            """);
        board.Run().Director.useHammerItem(2, 2);
        Assert.Equal(3, board.Run().Sent<MsgMagicStoneBombStart>().Count());
        // Sent keeps the messages of earlier turns, so three more explosions make 6. The stones
        // stay on the board and can go off again.
        board.Director.useHammerItem(2, 2);
        Assert.Equal(6, board.Run().Sent<MsgMagicStoneBombStart>().Count());
    }

    [Fact]
    public void A_charged_rocket_shell_clears_its_row()
    {
        using TestBoard board = new("""
            board:
              D E A C B
              E x D B A
              C F E D F
            x: rocket shell 1
            """);
        // Column 1 is left out because the shell itself stands there.
        ulong[] row = [.. new[] { 0, 2, 3, 4 }.Select(column => board.Run().PieceAt(column, 1).ObjUUID)];
        board.Director.useHammerItem(1, 1);
        board.Run();
        Assert.All(row, id => Assert.Null(board.Level.getPiecesWithID(id)));
        Assert.Equal(3, board.ItemAt(1, 1, Ele_RocketShell)!.ItemLevel);
    }
}
