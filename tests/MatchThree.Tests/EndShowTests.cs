/*
 * Plays levels to their end and checks the bonus, in which remaining moves become special pieces,
 * and then the score and stars. Most tests win with one prepared swap of (1, 3) and (1, 2), so the
 * number of moves left over is known exactly. The result is read from the board after Run, and the
 * order of events from the messages.
 */
namespace MatchThree.Tests;

public class EndShowTests
{
    /// <summary>
    /// The swap brings A down between the two A of the row below, which meets the goal of three A
    /// at once. Each test puts its own number of moves in front.
    /// </summary>
    const string OneMoveToWin = """
        goals 3 A
        B A C D E F
        A C A D F E
        C B B F E D
        E D F C B C
        """;

    [Fact]
    public void Remaining_moves_become_special_pieces_that_fire_and_score()
    {
        using TestBoard board = new("moves 4\n" + OneMoveToWin);
        board.Run().Swap(1, 3, 1, 2).Run();

        // One of the four moves is used for the win, and each of the other three becomes a special
        // piece.
        Assert.Equal(3, board.Sent<MsgStepToEffect>().Count());
        Assert.True(board.Result!.victory);
        Assert.True(board.Result.finalScore > 3 * 2500);
        Assert.Equal(0, board.Director.getRemainStep());
        Assert.Contains(board.Messages, msg => msg.MsgType == Msg_AllComplete);
    }

    [Fact]
    public void The_host_can_request_fish()
    {
        using TestBoard board = new("moves 6\n" + OneMoveToWin);
        board.Run();
        // The request has to be made before the winning swap, because the bonus starts in the same
        // Run.
        board.Director.setStepFixedChangeToFly();
        List<PiecesEffectType> made = [];
        board.MessageSent += msg =>
        {
            if (msg is MsgStepToEffect step) made.Add(step.toPieces.effectType);
        };
        board.Swap(1, 3, 1, 2).Run();
        // Six moves less the winning one leave five.
        Assert.Equal(Enumerable.Repeat(PiecesEffect_Fish, 5), made);
    }

    /// <summary>Colours that didn't appear in the level before would look like a bug.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void The_bonus_uses_only_the_colours_of_the_level_unless_all_are_allowed(int option, bool hasOthers)
    {
        using TestBoard board = new("""
            moves 12
            goals 3 A
            colours A B C D
            B A C D B C
            A C A D C D
            C B B C B D
            B D C D C B
            """, () => Cof_MaxColorWhenComplete = option);
        board.Run().Swap(1, 3, 1, 2).Run();
        Assert.True(board.Result!.victory);
        // The colours are compared by their order, so a value above D is one that the level
        // doesn't list. The eleven remaining moves clear enough cells for such colours to fall in
        // when they are allowed.
        Assert.Equal(hasOthers, board.Level._chessBoard.Cast<Pieces>().Any(pieces => pieces.PiecesType > PiecesType_D));
    }

    /// <summary>Few colours, many remaining moves and jellies that fill up: each explosion triggers the next.</summary>
    [Theory]
    [InlineData(14)]
    [InlineData(18)]
    public void The_bonus_ends_within_a_reasonable_time(ulong seed)
    {
        using TestBoard board = new("""
            moves 30
            goals 3 A
            colours A B C
            board:
            B A C B C j j B
            A C A C B j j C
            C B B A C A B A
            B C C A B C C B
            A B A C C A A C
            C A B j j B C A
            B C A j j C B B
            j: jelly bomb
            """, seed: seed);
        float begin = 0;
        // Keeps the time at which the goals were met, so the range below measures only the bonus
        // and not the time before it.
        board.MessageSent += msg => begin = msg.MsgType == Msg_AllComplete ? board.Time : begin;
        board.Run().Swap(1, 6, 1, 5).Run();
        Assert.InRange(board.Time - begin, 5, 26);
    }

    [Fact]
    public void A_spawner_of_special_pieces_does_not_prolong_the_bonus()
    {
        using TestBoard board = new("""
            moves 4
            goals 3 A
            json "dropEffect": { "11": [1, 1, 1, 0, 0, 0, 0, 0] }
            board:
            B A s D E F
            A C A D F E
            C B B F E D
            E D F C B C
            s: C, spawner booster
            """);
        board.Run().Swap(1, 3, 1, 2).Run();
        // The booster spawner goes on supplying special pieces during the bonus. A result is only
        // there if the bonus ends in spite of that.
        Assert.True(board.Result!.victory);
    }

    [Theory]
    [InlineData("100000 200000 300000", 1, true)]
    [InlineData("1 200000 300000", 1, false)]
    [InlineData("1 2 300000", 2, false)]
    [InlineData("1 2 3", 3, false)]
    public void Stars_depend_on_the_score_and_a_win_has_at_least_one(string stars, int expected, bool lifted)
    {
        using TestBoard board = new($"moves 1\nstars {stars}\n" + OneMoveToWin);
        // With a single move nothing is left for a bonus, so the score comes from the match alone.
        board.Run().Swap(1, 3, 1, 2).Run();
        Assert.Equal((true, expected), (board.Result!.victory, board.Result.getStar));
        Assert.Equal(lifted, board.Result.notGetOneStarScore > 0);
        // When the score is below the first limit, a win raises it to exactly that limit, here
        // 100000, so that score and star agree.
        if (lifted) Assert.Equal(100000, board.Result.finalScore);
    }
}
