/*
 * Plays turns of the match-three game on small boards written as text. Each test builds a
 * TestBoard, moves its time forward with Run, and checks the director's state, its remaining steps
 * or the messages sent on the way. The first Run matters: it brings the board to the state in
 * which it accepts a move. Run with a number stops after that many seconds, which lets a test look
 * at a turn while it is still going on.
 */
namespace MatchThree.Tests;

public class TurnTests
{
    /// <summary>
    /// Columns count from the left and rows from the bottom, both from 0. Swap(1, 2, 1, 1) moves
    /// the A of the top row down, and the middle row becomes A A A D, a match. Swap(2, 0, 2, 1)
    /// gives A C B D above C B A A, which matches nothing.
    /// </summary>
    const string TwoMoves = """
        B A C D
        A C A D
        C B B A
        """;

    [Fact]
    public void A_swap_without_a_match_is_reverted_and_costs_nothing()
    {
        using TestBoard board = new(TwoMoves);
        board.Run().Swap(2, 0, 2, 1).Run(1);
        board.Shows(TwoMoves);
        Assert.Equal(99, board.Director.getRemainStep());
        // A refused swap sends two messages: one for the way there and one, with swapBack set, for
        // the way back.
        Assert.Equal([false, true], board.Sent<MsgSwapPieces>().Select(msg => msg.swapBack));
        Assert.Equal(GameState_WaitSwap, board.Director.MatchState);
    }

    [Fact]
    public void A_match_costs_a_move_and_the_next_turn_starts_when_the_board_is_at_rest()
    {
        using TestBoard board = new(TwoMoves);
        board.Run();
        // The start of the level sends messages too, but the checks below are about this one turn.
        board.Messages.Clear();
        board.Swap(1, 2, 1, 1).Run(0.3f);
        // After 0.3 seconds the turn is still going on, so this sees the state between the two
        // changes listed below.
        Assert.Equal(GameState_Matching, board.Director.MatchState);
        board.Run();

        Assert.Equal((98, 1), (board.Director.getRemainStep(), board.Level.MoveStep.Value));
        Assert.Equal(98, Assert.Single(board.Sent<MsgStepConsume>()).remainStep);
        Assert.Equal(board.Director.getCurrentScore(), board.Sent<MsgScoreUpdate>().Last().currentScore);
        Assert.Equal(
            [(GameState_WaitSwap, GameState_Matching), (GameState_Matching, GameState_WaitSwap)],
            board.Sent<MsgGameStateChange>().Select(msg => (msg.lastState, msg.nowState)));
        Assert.Equal(Msg_IntoNextTurn, board.Messages[^1].MsgType);
    }

    [Fact]
    public void Without_moves_the_level_is_lost_and_more_moves_continue_it()
    {
        using TestBoard board = new("moves 1\ngoals 50 A\n" + TwoMoves);
        board.Run().Swap(1, 2, 1, 1).Run();
        Assert.Equal((false, 0, 1), (board.Result!.victory, board.Result.getStar, board.Result.useStep));
        Assert.Equal(GameState_None, board.Director.MatchState);

        Assert.True(board.Director.checkHaveRebornCondition());
        board.Director.increaseStepToContinue(5);
        Assert.Equal((GameState_WaitSwap, 5), (board.Director.MatchState, board.Director.getRemainStep()));

        // Adding moves again must not stop pieces that are moving.
        board.PlayHint();
        board.Run(0.3f).Director.increaseStepToContinue(5);
        // 5 steps, less 1 for the hint's move, plus 5 more make 9. The state is still Matching, so
        // the new steps did not cut the turn short.
        Assert.Equal((GameState_Matching, 9), (board.Director.MatchState, board.Director.getRemainStep()));
    }

    [Fact]
    public void A_timed_level_ends_with_its_time_and_can_not_continue()
    {
        using TestBoard board = new("seconds 2\ngoals 50 A\n" + TwoMoves);
        // 1.5 and 0.6 seconds make 2.1, just past the limit of 2. The first check shows that the
        // level does not end early.
        board.Run().Run(1.5f);
        Assert.Null(board.Result);
        board.Run(0.6f);
        Assert.False(board.Result!.victory);
        Assert.InRange(board.Time, 2, 2.2f);
        Assert.False(board.Director.checkHaveRebornCondition());
    }

    [Theory]
    [InlineData("moves 1")]
    [InlineData("seconds 2")]
    public void A_coin_level_is_won_when_its_moves_or_its_time_run_out(string limit)
    {
        using TestBoard board = new($"{limit}\ngoals 5 coin\n{TwoMoves}");
        board.Run();
        Assert.Null(board.Result);
        // The swap uses up the single move of the first case, and the two seconds that follow use
        // up the time of the second.
        board.Swap(1, 2, 1, 1).Run();
        board.Run(2);
        Assert.True(board.Result!.victory);
    }

    [Fact]
    public void A_board_that_can_never_match_is_lost_for_good()
    {
        using TestBoard board = new("A B\nB A", () => Cof_MustSolutionGameStart = 1);
        board.Run();
        Assert.False(board.Result!.victory);
        Assert.False(board.Director.checkHaveRebornCondition());
        board.Director.increaseStepToContinue(5);
        Assert.Equal(GameState_None, board.Director.MatchState);
    }

    [Fact]
    public void A_board_without_a_move_is_shuffled()
    {
        using TestBoard board = new("""
            A B C A
            C A B C
            B C A B
            """, () => Cof_MustSolutionGameStart = 1);
        board.Run();
        // useItem is false because the board shuffled by itself and not through a prop.
        Assert.False(Assert.Single(board.Sent<MsgShuffle>()).useItem);
        Assert.True(board.Director.getMatchControl().isExistCouldSwaps());
        Assert.Equal(99, board.Director.getRemainStep());
    }

    [Fact]
    public void An_endless_cascade_comes_to_rest()
    {
        using TestBoard board = new("""
            odds 1 A
            colours A B C D
            board:
            A B C D A B C D
            B C D A B C D A
            C D A * C D A B
            B C A D B C A D
            C C B A C C B A
            """);
        board.Run().Fire(3, 2).Run();
        // Both ends matter: the lower one shows that the cascade really went on for long, the
        // upper one that something stops it.
        Assert.InRange(board.Time, 15, 25);
    }

    [Fact]
    public void A_prop_waits_for_its_turn_and_costs_no_move()
    {
        using TestBoard board = new(TwoMoves);
        // The board has not run yet and is not waiting for a move, so the hammer must do nothing.
        board.Director.useHammerItem(0, 0);
        Assert.DoesNotContain(board.Messages, msg => msg.MsgType == Msg_ChessBoardWillChange);

        // Another piece may lie in this cell after the hit, so the test keeps the object and later
        // looks for its ObjUUID.
        Pieces hit = board.Run().PieceAt(0, 0);
        board.Director.useHammerItem(0, 0);
        board.Run();
        Assert.Null(board.Director.getPiecesWithID(hit.ObjUUID));
        Assert.Equal(99, board.Director.getRemainStep());
    }

    [Fact]
    public void The_host_can_leave_the_game_during_a_message_and_load_the_next_level_later()
    {
        using TestBoard board = new(TwoMoves);
        GameDirector director = board.Director;
        Leaver leaver = new(director);
        MsgDispatch.getInstance().registMsgReceive(leaver);
        board.Run(0.1f);
        Assert.IsType<InvalidOperationException>(leaver.Refusal);
        Assert.NotSame(director, GameDirector.getInstance());
        Assert.Equal(GameState_None, director.MatchState);
    }

    /// <summary>
    /// Leaves the game in the middle of a message and tries to load a level within the same call.
    /// Refusal stays null if the message never comes or if loading is allowed, and the test fails
    /// in both cases.
    /// </summary>
    sealed class Leaver(GameDirector director) : MsgDispatchDelegate
    {
        public Exception? Refusal { get; private set; }

        public void receiveMsg(MsgDispatchType type, MsgBase msg)
        {
            if (type != Msg_IntoNextTurn) return;
            director.exitGame();
            Refusal = Record.Exception(() => director.loadLevelData("{}", 0, 0));
        }
    }
}
