/*
 * Fires a bomb next to a fence and checks whether the fence still stands, depending on the level's
 * setting and the fence's strength.
 */
namespace MatchThree.Tests;

public class FenceTests
{
    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(1, 2, true)]
    [InlineData(2, 1, true)]
    public void A_bomb_breaks_the_fences_around_it_if_the_level_allows_it(int matchEnable, int fenceLevel, bool stands)
    {
        using TestBoard board = new($"""
            json "fenceMatchEnable": {matchEnable}
            board:
              D E A C B
              E D * B A
              F B F D F
            fence:
              . . . . .
              . f . . .
              . . . . .
            f: fence {fenceLevel} right
            """);
        // The fence is on the right edge of (1, 1), between that cell and the bomb at (2, 1).
        board.Run().Fire(2, 1).Run();
        Assert.Equal(stands, board.ItemAt(1, 1, Ele_Fence) != null);
        // Asks from the other side of the same edge, since both cells must agree about it.
        Assert.Equal(stands, board.Level.checkItemFenceExist(2, 1, CoorDirection_Left));
    }
}
