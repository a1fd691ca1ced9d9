/*
 * Plays levels through LevelGame and uses BoardCheck.ViewsMatch to compare what is drawn with what
 * the rules hold. The tests differ in what disturbs the board: hints alone, taps and helpers,
 * random swaps during a fall, a restart in mid-move, conveyor belts and ice boxes. After a
 * disturbance, game.Settle comes before the comparison, since views may lag behind or run ahead
 * while pieces move. One test looks at the shown fish sprites instead. Use, SwapAnywhere and
 * TapEverything reach the open level through static members, so a LevelGame must exist before they
 * are called.
 */
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Checks that the display matches the rules: after every move, each piece and obstacle has exactly one view, at rest in its own cell.</summary>
public sealed class BoardViewTests
{
    /// <summary>
    /// Limits the hints in a shipped level. The obstacle test allows twice this number of
    /// comparisons, because each of its passes contains both a hint and a helper.
    /// </summary>
    const int Moves = 14;

    /// <summary>Seconds until the slowest helper has taken effect.</summary>
    const double StrikeTime = 1.2;

    /// <summary>
    /// Acts on two neighbouring cells, so Use passes it a second cell, unlike the other helpers.
    /// </summary>
    const string Glove = "Prop_4";

    /// <summary>
    /// The obstacle test takes these in turn, one a pass.
    /// </summary>
    static readonly string[] Props = [Glove, "Prop_5", "Prop_7", "Prop_14", "Prop_15", "Prop_6"];

    /// <summary>
    /// Relies on level numbers that run from 1 without gaps: 50 files would give the cases 1 to 50.
    /// The folder is relative to the working directory of the test run.
    /// </summary>
    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Directory.GetFiles("ShippedLevels", "*.level").Length)];

    [Theory]
    [MemberData(nameof(Levels))]
    public void After_every_move_the_views_match_the_board(int level)
    {
        using var game = new LevelGame(level);
        BoardCheck.ViewsMatch("at the start");
        for (int move = 1; move <= Moves && !game.IsOver; move++)
        {
            Assert.True(game.PlayHint());
            game.Settle();
            // A finished level is not compared, so the move that wins or loses it goes unchecked
            // here.
            if (!game.IsOver) BoardCheck.ViewsMatch($"after move {move}");
        }
        Assert.Empty(game.Errors);
    }

    /// <summary>Test levels that together contain every obstacle at every level of damage.</summary>
    [Theory]
    [InlineData("Carried")]
    [InlineData("Covers")]
    [InlineData("Edges")]
    [InlineData("Growing")]
    [InlineData("Large")]
    [InlineData("Machines")]
    [InlineData("Pieces")]
    [InlineData("Relays")]
    [InlineData("Restless")]
    [InlineData("Solid")]
    [InlineData("Specials")]
    [InlineData("Striking")]
    [InlineData("Wide")]
    public void The_views_of_all_obstacles_match_the_board(string level)
    {
        using var game = new LevelGame($"SoakLevels/{level}.level");
        int moves = 0;
        // Counts comparisons, not hints. A full pass adds two, so the limit of 28 allows 14
        // passes.
        while (moves < Moves * 2 && !game.IsOver && game.PlayHint())
        {
            TapEverything();
            game.Settle();
            // The counter rises only if the comparison takes place, because the increment is part
            // of its argument.
            if (!game.IsOver) BoardCheck.ViewsMatch($"after move {++moves}");
            if (game.IsOver) break;
            // The counter is odd here: 1, 3 and 5 select the helpers 0, 1 and 2, and 13 starts
            // again with 0. The start cell below moves on by 14 each pass, so that the helpers
            // strike in different places.
            string prop = Props[moves / 2 % Props.Length];
            Use(prop, moves * 7);
            // Even the slowest helper must have struck before the board is settled, or the
            // comparison could come too early.
            game.Run(StrikeTime);
            game.Settle();
            if (!game.IsOver) BoardCheck.ViewsMatch($"after move {++moves}, with {prop}");
        }
        // Three comparisons mean one whole pass and the hint of the next. Without this, a level
        // that ended at once would pass almost untested.
        Assert.True(moves >= 3, $"{level} ended after {moves} moves");
        // Looks only for messages with this wording; other errors do not fail the test.
        Assert.DoesNotContain(game.Errors, line => line.Contains("has no"));
    }

    [Theory]
    [InlineData("Carried")]
    [InlineData("Machines")]
    [InlineData("Restless")]
    [InlineData("Solid")]
    public void The_views_match_the_board_if_the_player_swaps_while_pieces_fall(string level)
    {
        using var game = new LevelGame($"SoakLevels/{level}.level");
        // The fixed seed repeats the same sequence of random numbers in each run, so that a
        // failure can be reproduced.
        var chance = new Random(1);
        int swaps = 0;
        for (int turn = 0; turn < 4 && game.PlayHint(); turn++)
        {
            for (int move = 0; move < 20; move++)
            {
                // The search stops at the first swap that is accepted, so each step makes at most
                // one swap, after up to 50 tries.
                if (Enumerable.Range(0, 50).Any(_ => SwapAnywhere(chance))) swaps++;
                // Between 0.1 and 0.2 seconds pass without settling, so the next swap can come
                // while pieces still fall.
                game.Run(0.1 + chance.NextDouble() / 10);
            }
            game.Settle();
            if (game.IsOver) break;
            BoardCheck.ViewsMatch($"after turn {turn + 1}");
        }
        // One turn has 20 steps and thus at most 20 swaps, so this also proves that a second turn
        // was reached.
        Assert.True(swaps > 20, $"Only {swaps} swaps were taken");
    }

    /// <summary>
    /// Each pair sets how far the move has got when the restart interrupts it.
    /// </summary>
    [Theory]
    [InlineData(16, 0.3)]
    [InlineData(15, 1.2)]
    [InlineData(26, 1)]
    [InlineData(30, 0.5)]
    [InlineData(36, 0.7)]
    [InlineData(40, 0.4)]
    public void A_restart_during_a_move_leaves_nothing_behind(int level, double seconds)
    {
        using var game = new LevelGame(level);
        // The attempts share one game, so anything left by one restart is still there to disturb
        // the next.
        for (int attempt = 0; attempt < 3; attempt++)
        {
            Assert.True(game.PlayHint());
            game.Run(seconds);
            // The restart goes through the message system and not through a direct call, while the
            // move is still unfinished.
            MessageDispatcher.SendMessage(null, DispatcherName.RESTART_GAME, new List<string>());
            game.Settle();
            BoardCheck.ViewsMatch($"after restart {attempt + 1}");
        }
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_conveyor_belt_moves_chocolate_and_its_machine()
    {
        // The two middle belt rows form a closed ring of eight cells, on which both kinds of
        // chocolate and the machine start. The belt in the bottom row spans the whole board.
        using var game = new LevelGame("""
            moves    20
            goals    200 A
            colours  A B C D E
            stars    4000 9000 14000

            board:
              . . . . . .
              . k . m . .
              . . . w . .
              . . . . . .
              . . . . . .

            conveyor:
              . . . . . .
              . > > > v .
              . ^ < < < .
              . . . . . .
              > > > > > >

            k: chocolate
            w: white chocolate 2
            m: chocolate machine
            """);
        for (int move = 1; move <= 4; move++)
        {
            Assert.True(game.PlayHint());
            game.Settle();
            BoardCheck.ViewsMatch($"after move {move}");
        }
    }

    [Fact]
    public void A_conveyor_belt_breaks_and_forms_links_between_black_candies()
    {
        // Five candies start on the ring. One step round brings the candy of column 4 in the lower
        // belt row to column 3 and fills that column above it too, so two candies that were not
        // neighbours now touch.
        using var game = new LevelGame("""
            moves    20
            goals    200 A
            colours  A B C D E
            stars    4000 9000 14000

            board:
              . . . . . .
              . k k k . .
              . k . . k .
              . . . . . .
              . . . . . .

            conveyor:
              . . . . . .
              . > > > v .
              . ^ < < < .
              . . . . . .
              . . . . . .

            k: black candy 3
            """);
        for (int move = 1; move <= 4; move++)
        {
            Assert.True(game.PlayHint());
            game.Settle();
            BoardCheck.ViewsMatch($"after move {move}");
        }
    }

    [Fact]
    public void Fish_from_the_hedgehog_appear_before_the_player_can_move()
    {
        using var game = new LevelGame(41);
        // Plays until the skill has been used once. If no hint is left before that, the assertion
        // inside ends the loop.
        while (LevelGame.Battle.SkillTurnCount == 0)
        {
            Assert.True(game.PlayHint());
            // Stops as soon as a swap is possible instead of settling, because the fish must be
            // visible at just that moment.
            game.RunUntil(LevelGame.Rules.isWaitingForSwap);
        }
        // Views without a piece view give null, which OfType drops. The effect is read from the
        // rules, so a fish that is not yet drawn as one is still found.
        BattlePieces[] fish = [.. LevelGame.Battle.ElementObjects.Values.Select(view => view.Get<BattlePieces>()).OfType<BattlePieces>()
            .Where(view => view.Pieces?.EffectType == PiecesEffect_Fish)];
        // Assert.All accepts an empty list, so the list must be checked first.
        Assert.NotEmpty(fish);
        Assert.All(fish, view => Assert.Same(view.FishSprite, view.ShownSprite));
    }

    /// <summary>Two matches coincide: the first melts the ice box, the second matches the piece in it while the ice is still breaking.</summary>
    [Fact]
    public void Melting_ice_does_not_stay_with_its_piece()
    {
        // Rows count from the bottom, so the ice box is at column 3, row 3.
        using var game = new LevelGame("""
            moves 40
            goals 90 A
            colours A B C D E
            stars 4000 9000 14000
            board:
              D E B D E B D
              E D C A C E E
              B E D C A D B
              D A B d B E D
              E D A E D B E
              B C E B C D B
              D E B D E C D
            d: A, ice box 1
            """);
        // Lifts the A from row 2 into row 3, where columns 1 to 3 now hold three A, the last of
        // them in the ice.
        Assert.True(LevelGame.Rules.trySwapPieces(2, 2, 2, 3));
        game.Run(2.5 / 60);
        // Brings an A to column 3, row 4. With the A above it and the one left by the melting ice
        // below, this makes a match of three in the column.
        Assert.True(LevelGame.Rules.trySwapPieces(4, 4, 3, 4));
        game.Settle();
        BoardCheck.ViewsMatch("after both");
    }

    /// <summary>An ice box over an obstacle or an empty cell has no piece yet. It takes the next one that comes to rest there.</summary>
    [Fact]
    public void An_ice_box_is_visible_with_or_without_a_piece()
    {
        // The snow is in the centre, and the empty cell is in the bottom row with an A directly
        // above it.
        using var game = new LevelGame("""
            moves 40
            goals 90 A
            colours A B C D E
            stars 4000 9000 14000
            board:
              A B C D E
              B C D E A
              C D s A B
              D E A B C
              E A e C D
            s: snow 1, ice box 2
            e: empty, ice box 1
            """);
        // Compared before the first move, while neither box can have taken a piece yet.
        BoardCheck.ViewsMatch("at the start");
        for (int move = 1; move <= Moves && game.PlayHint(); move++)
        {
            game.Settle();
            BoardCheck.ViewsMatch($"after move {move}");
        }
    }

    /// <summary>Uses a helper on the first cell that accepts it, starting the search at the given cell.</summary>
    static void Use(string prop, int from)
    {
        // The helper is added to the stock first, so the test does not depend on what the player
        // owns.
        UserDataManager.instance.ChangePropCount(prop, 1, ERecordSundryType.来源_关卡获得, false);
        BattlePropUseControl control = BattlePropUseControl.instance;
        Assert.True(control.ClickUseProp(prop, null, showMask: true));
        int columns = MatchDataPool.TotalNumColumns, cells = columns * MatchDataPool.TotalNumRows;
        // Visits each cell once and wraps at the end of the board. With 9 by 9 cells and a start
        // at 77, the first cell is column 5, row 8, and after cell 80 the search goes on at column
        // 0, row 0.
        for (int cell = from; control.IsUsingProp && cell < from + cells; cell++)
        {
            (int column, int row) = (cell % cells % columns, cell % cells / columns);
            // The result is not needed here: once the helper is used up, IsUsingProp ends the
            // loop.
            if (prop == Glove) control.TryUsePropAtColumnRow(column, row, column + 1, row);
            else if (control.TryUsePropAtColumnRow(column, row, -1, -1)) return;
        }
        // If no cell accepted the helper, its mode must be left, or the next hint would meet a
        // board that still waits for a target.
        if (control.IsUsingProp) control.ResetPropUseState();
    }

    /// <summary>
    /// Tries one random swap with the right or the upper neighbour and returns whether it was
    /// taken. At the edge, the neighbour may lie outside the board.
    /// </summary>
    static bool SwapAnywhere(Random chance)
    {
        int column = chance.Next(MatchDataPool.TotalNumColumns), row = chance.Next(MatchDataPool.TotalNumRows), right = chance.Next(2);
        // With right = 1 the target is (column + 1, row), with right = 0 it is (column, row + 1),
        // so it is never diagonal.
        return LevelGame.Battle.TrySwapPieces(column, row, column + right, row + 1 - right);
    }

    static void TapEverything()
    {
        // Clicks whatever lies in each cell and leaves it to ClickElement what reacts. Cells
        // without items give null and are skipped.
        for (int column = 0; column < MatchDataPool.TotalNumColumns; column++)
            for (int row = 0; row < MatchDataPool.TotalNumRows; row++)
                foreach (ItemBase item in LevelGame.Rules.itemsAtColumnRow(column, row)?.getWholeItems() ?? []) LevelGame.Battle.ClickElement(item);
    }
}
