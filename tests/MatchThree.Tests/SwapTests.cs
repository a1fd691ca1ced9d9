/*
 * Covers which swaps the board accepts, what they cost and when they are refused, along with the
 * glove, the shuffle and the start of a new board. Swap fails the test if a move is rejected, so
 * refusals are tested by calling the director directly and reading its return value and messages.
 * Several tests put settings in front of Board and append the meaning of its sign 2, the piece at
 * (1, 1).
 */
namespace MatchThree.Tests;

public class SwapTests
{
    const string Board = """
        spawners none
        board:
        A B C D
        C 2 A B
        A B D B
        """;

    /// <summary>
    /// Both directions bring the special piece to (2, 1), so one expected centre serves both cases.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 2, 1)]
    [InlineData(2, 1, 1, 1)]
    public void A_special_piece_swapped_with_a_plain_one_fires_at_its_new_position(int fromColumn, int fromRow, int toColumn, int toRow)
    {
        using TestBoard board = new(Board + "\n2: vertical");
        board.Run().Swap(fromColumn, fromRow, toColumn, toRow).Run(0.6f);
        Assert.Equal((2, 1), board.Sent<MsgVerticalMatch>().Select(msg => (msg.centerColumn, msg.centerRow)).Single());
    }

    [Fact]
    public void The_glove_swaps_different_pieces_without_a_match_or_a_move()
    {
        using TestBoard board = new(Board + "\n2: bomb");
        // A and B differ, so they stay exchanged although no line results.
        board.Run().Director.useForceSwapItem(0, 0, 1, 0);
        board.Run(2).Shows("A B C D\nC * A B\nB A D B");

        // Both cells hold a B, so the pieces are swapped back. Neither use of the glove takes a
        // move from the 99.
        board.Run().Director.useForceSwapItem(3, 1, 3, 0);
        board.Run(3);
        Assert.True(board.Sent<MsgSwapPieces>().Last().swapBack);
        Assert.Equal(99, board.Director.getRemainStep());
    }

    [Fact]
    public void The_last_move_can_be_made_only_once()
    {
        using TestBoard board = new("moves 1\ngoals 50 A\n" + Board + "\n2: bomb");
        board.Run().Swap(0, 0, 1, 0);
        // No time passes after the first swap, so the second swap and the click both meet a board
        // whose only move is already in use.
        Assert.False(board.Director.trySwapPieces(3, 0, 2, 0));
        Assert.Equal(3, Assert.Single(board.Sent<MsgPiecesSwapBeObstruct>()).targetPieces.Column);
        Assert.False(board.Director.tryClickEffectPiecesMatch(1, 1));
    }

    [Fact]
    public void A_fence_prevents_a_swap_across_it()
    {
        using TestBoard board = new("spawners none\nboard:\nA B *\nC D A\nfence:\n] . .\n. . .");
        // The bracket puts the fence on the right side of (0, 1), which blocks the way left from
        // (1, 1). The swap downwards at the end must still be accepted.
        Assert.False(board.Run().Director.trySwapPieces(1, 1, 0, 1));
        Assert.Equal(CoorDirection_Left, Assert.Single(board.Sent<MsgPiecesSwapBeObstruct>()).moveDirection);
        board.Swap(1, 1, 1, 0);
    }

    [Fact]
    public void Two_rainbows_block_swaps_until_they_have_finished()
    {
        using TestBoard board = new("A @ @ D\nC D A B\nA B D B");
        board.Run().Swap(1, 2, 2, 2).Run(1);
        Assert.True(board.Level.isGlobalSwapLocked());
        Assert.False(board.Director.trySwapPieces(0, 0, 1, 0));
        board.Run();
        Assert.False(board.Level.isGlobalSwapLocked());
    }

    [Fact]
    public void Every_new_board_offers_a_move_and_has_no_match()
    {
        // The dots leave the pieces to the random generator, and the seed makes each of the 40
        // boards repeatable. A score of 0 after coming to rest means that no match cleared itself
        // at the start.
        for (ulong seed = 1; seed <= 40; seed++)
        {
            using TestBoard board = new("colours A B C D\n. . . . .\n. . . . .\n. . . . .\n. . . . .", seed: seed);
            board.Run();
            Assert.Equal(0, board.Director.getCurrentScore());
            Assert.NotEmpty(board.Director.getMatchControl().getAllSwapEnableData());
            Assert.Empty(board.Warnings);
        }
    }

    [Fact]
    public void A_shuffle_moves_only_plain_pieces_and_leaves_a_move()
    {
        using TestBoard board = new("""
            board:
            A A B C D
            B C A v D
            C 2 B A C
            D B C D s
            2: bomb
            v: E, vine
            s: snow
            """);
        board.Run().Director.useShuffleItem();
        MsgShuffle shuffle = Assert.Single(board.Sent<MsgShuffle>());
        // Of the 20 pieces, the bomb, the E under the vine and the one in the snow stay put, which
        // leaves 17.
        Assert.Equal(17, shuffle.shuffleList.Count);
        // A shuffled piece must be stored in the cell that its own coordinates name, or later
        // lookups would find the wrong piece.
        Assert.All(shuffle.shuffleList, pieces => Assert.Same(pieces, board.PieceAt(pieces.Column, pieces.Row)));
        board.Run().Shows(". . . . .\n. . . E .\n. * . . .\n. . . . +");
        Assert.Equal(0, board.Director.getCurrentScore());
    }

    [Fact]
    public void A_shuffle_that_finds_no_move_leaves_every_piece_in_its_place()
    {
        using TestBoard board = new("spawners none\nboard:\nA B\nC D");
        // Four different colours on four cells can never form a line, so shuffling must give up
        // and return false, with the pieces and their coordinates as before.
        Assert.False(board.Director.getMatchControl().shuffle([]));
        board.Shows("A B\nC D");
        Assert.All(board.Level.piecesNumberCache.Values, pieces => Assert.Same(pieces, board.PieceAt(pieces.Column, pieces.Row)));
    }
}
