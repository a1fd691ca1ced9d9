/*
 * Pins down the chance in the game: the raw numbers of MatchDataPool, the shuffling and colour
 * odds built on them, and a whole game replayed from a seed. The generator is static, so the tests
 * share its state and count how many numbers a call has used by looking at which one comes next.
 * The last test covers the masked number types, which must calculate exactly like plain ones.
 */
using Levels.Play;
using MatchThree.Masked;

namespace MatchThree.Tests;

public class ChanceTests
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so the sequence starts from its beginning
    /// before each one, whatever ran earlier.
    /// </summary>
    public ChanceTests() => TestBoard.Reset();

    [Fact]
    public void Every_process_starts_with_the_same_numbers()
    {
        Assert.Equal([20960, 2480, 8375, 3050, 4653], Enumerable.Range(0, 5).Select(_ => MatchDataPool.Random()));
    }

    [Fact]
    public void Only_a_real_choice_uses_a_random_number()
    {
        Assert.Equal(0, MatchDataPool.RandomInt(5, 4));
        Assert.Equal(3, MatchDataPool.RandomInt(3, 3));
        // 2480 is the second number of the sequence, so the two calls above used exactly one
        // number between them.
        Assert.Equal(2480, MatchDataPool.Random());
    }

    [Fact]
    public void Shuffling_a_list_keeps_its_elements_and_uses_one_random_number_for_each()
    {
        List<int> list = [1, 2, 2, 3, 4];
        List<int> mixed = MatchDataPool.GetRandomList(list);
        Assert.Equal(list, mixed.Order());
        // The list has five elements, so this must be the sixth number. The loop below draws five
        // after a reset to get the same position.
        int next = MatchDataPool.Random();

        MatchDataPool.ResetRandom();
        foreach (int _ in list) MatchDataPool.Random();
        Assert.Equal(MatchDataPool.Random(), next);
    }

    [Theory]
    [InlineData(0, "A")]
    [InlineData(19, "A")]
    [InlineData(20, "B")]
    [InlineData(35, "B")]
    public void The_odds_of_colours_change_with_the_moves(int moves, string only)
    {
        MatchDataPool level = TestBoard.Load("""
            . . .
            odds 1 A
            odds after 20 moves, 1 B
            """);
        // The count is set directly instead of playing. The limit is inclusive: 19 moves still
        // give A, 20 give B.
        level.MoveStep.SetValue(moves);
        Assert.Equal($"PiecesType_{only}", level.randomGetPiecesType(true).ToString());
    }

    [Fact]
    public void The_same_seed_gives_the_same_game()
    {
        Assert.Equal(Play(seed: 5), Play(seed: 5));
        Assert.NotEqual(Play(seed: 5), Play(seed: 6));

        static string Play(ulong seed)
        {
            using TestBoard board = new("""
                . . . . . .
                . . . . . .
                . . . . . .
                . . . . . .
                . . . . . .
                colours A B C D
                """, seed: seed);
            for (int move = 0; move < 20; move++) board.Run().PlayHint();
            // Run comes once more before the score is read, so the twentieth move is played out
            // too.
            return $"{board.Run().Level.CurrentScore}\n{BoardText.Everything(board.Level)}";
        }
    }

    [Fact]
    public void Masked_numbers_are_restored_exactly()
    {
        Assert.Equal(int.MaxValue, new SafeInt(int.MaxValue).Value);
        Assert.Equal(new SafeInt(7), new SafeInt(7));

        // With a rounding error in every frame, the clock's speed would depend on the frame rate.
        SafeFloat clock = new(60);
        float plain = 60;
        // 59 seconds at 240 frames each, which is 14160 subtractions. The plain float collects the
        // same rounding errors, so the comparison needs no tolerance.
        for (int i = 0; i < 240 * 59; i++)
        {
            clock -= 1f / 240;
            plain -= 1f / 240;
        }

        Assert.Equal(plain, clock.Value);
    }
}
