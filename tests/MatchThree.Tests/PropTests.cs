/*
 * Tests the props a player can use besides swapping: the hammer, the shuffle, the bomb and the
 * random shots. Each test lets the board settle with Run, calls the prop on the Director and runs
 * the board again if the effect matters. Results are read from the board, from the recorded
 * messages or from the return value. A prop is accepted while the game waits for a swap and no
 * swap is under way.
 */
namespace MatchThree.Tests;

public class PropTests
{
    /// <summary>The bomb in the corner is always a possible move, so the board is never shuffled.</summary>
    const string Board = """
        spawners none
        board:
        A B C D E F A
        C D E F A B C
        E F A B C D E
        A B C D E F A
        C D E F A B C
        E F A B C D E
        A B C D E F *
        """;

    [Fact]
    public void The_hammer_clears_one_piece_without_a_move()
    {
        using TestBoard board = new(Board);
        board.Run().Director.useHammerItem(6, 6);
        board.Run();
        board.Shows("""
            A B C D E F _
            C D E F A B C
            E F A B C D E
            A B C D E F A
            C D E F A B C
            E F A B C D E
            A B C D E F *
            """);
        // The hammer must not be charged as a move, so the count stays at 99.
        Assert.Equal(99, board.Director.getRemainStep());
    }

    [Fact]
    public void No_prop_is_used_during_a_swap()
    {
        using TestBoard board = new(Board);
        // Running for just 0.05 seconds stops the game while the two pieces are still changing
        // places.
        board.Run().Swap(0, 0, 1, 0).Run(0.05f);
        Assert.False(board.Director.checkUseHammerEnable(0, 0));
        board.Director.useHammerItem(4, 4);
        board.Director.useShuffleItem();
        Assert.Null(board.Director.useRandomMatchProp());
        Assert.Equal(0, board.Director.getCouldChangeToEffectPiecesCount());
        // MatchState keeps this value even during the swap, so it alone does not tell whether a
        // prop may be used.
        Assert.Equal(GameState_WaitSwap, board.Director.MatchState);

        // Once the swap is over, the same call on the same cell works, so the earlier refusal was
        // due to the swap.
        board.Run().Director.useHammerItem(4, 4);
        Assert.NotEqual(GameState_WaitSwap, board.Director.MatchState);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(0, 3)]
    public void The_bomb_prop_clears_a_square_of_five(int handleType, int waves)
    {
        using TestBoard board = new(Board, () => Cof_BombPropMatchHandleType = handleType);
        // The square around the corner (0, 6) is cut off by the board: columns 0 to 2 and rows 4
        // to 6 remain, nine cells instead of 25.
        board.Run().Director.useBombPropAtColumnRow(0, 6);
        board.Run();

        List<CoordinateInt> cells = [.. board.Sent<MsgBombPropMatch>().SelectMany(msg => msg.bombPropMatchPosList)];
        Assert.Equal(waves, board.Sent<MsgBombPropMatch>().Count());
        Assert.Equal(9, cells.Distinct().Count());
        // Together with the distinct count this proves that no cell is sent twice, even when the
        // cells are spread over three messages.
        Assert.Equal(9, cells.Count);
        Assert.All(cells, cell => Assert.True(cell.column <= 2 && cell.row >= 4));
        Assert.Equal(cells.OrderBy(cell => (cell.column, cell.row)), board.Sent<MsgPiecesMatch>()
            .Select(msg => new CoordinateInt(msg.matchedPieces!.Column, msg.matchedPieces.Row)).OrderBy(cell => (cell.column, cell.row)));
    }

    [Fact]
    public void Random_shots_hit_open_goals_first_and_never_one_cell_twice()
    {
        using TestBoard board = new("""
            goals 4 snow
            board:
            s B C D s
            C D E F A
            E F A B C
            s B C D s
            s: snow
            """);
        board.Run();
        List<CoordinateInt> shots = board.Director.useRandomMatchProp()!;
        Assert.Equal(4, shots.Distinct().Count());
        // Must be checked before the next Run, while the chosen snow is still on the board.
        Assert.All(shots, shot => Assert.NotNull(board.ItemAt(shot.column, shot.row, Ele_Snow)));
        board.Run();
        Assert.Equal(0, board.Level.getElementCount(Ele_Snow));
    }

    [Theory]
    [InlineData("piece", 0, true)]
    [InlineData("empty cell", 1, false)]
    [InlineData("collectable", 2, false)]
    [InlineData("covered collectable", 3, true)]
    [InlineData("obstacle that no hit breaks", 4, false)]
    [InlineData("cell under a curtain", 5, false)]
    [InlineData("hole", 6, false)]
    [InlineData("mushroom that waits for the others", 7, false)]
    public void A_prop_rejects_a_cell_that_it_can_not_clear(string what, int column, bool isAllowed)
    {
        using TestBoard board = new("""
            spawners none
            board:
            A _ a v m c - g
            B A B B A B B s
            A B A A B A A B
            g: mushroom 1
            s: mushroom 2
            a: collect A
            v: collect A, vine
            m: chocolate machine
            c: A, curtain 9 A
            """);
        board.Run();
        // The cases go along the top row, one per column. The vine makes the difference between
        // columns 2 and 3: a hit can take the vine, but not the bare collectable.
        Assert.True(isAllowed == board.Director.checkUseHammerEnable(column, 2), what);
    }
}
