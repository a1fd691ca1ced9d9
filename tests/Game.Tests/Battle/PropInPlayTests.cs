/*
 * Uses helpers through BattlePropUseControl, without the bar, and checks the board, the stock and
 * the input lock afterwards. There are three ways in: ClickUseProp selects one and
 * TryUsePropAtColumnRow spends it on a cell, UsePropBeforeLevel places those taken along, and
 * UseContinuousAwardProp sends the plane of a win streak. The last two report the end through a
 * callback, which has to come exactly once, even when a press cuts the show short. Board and
 * Specials read the rules, and BoardCheck.ViewsMatch compares the views.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>Helpers used during a level: each takes effect, is charged once, and then unlocks the board.</summary>
public sealed class PropInPlayTests
{
    const int PlainLevel = 5;

    static BattlePropUseControl Props => BattlePropUseControl.instance;

    [Theory]
    [InlineData("Prop_4", 4, 3)]
    [InlineData("Prop_5", -1, -1)]
    [InlineData("Prop_6", -1, -1)]
    [InlineData("Prop_7", -1, -1)]
    [InlineData("Prop_14", -1, -1)]
    [InlineData("Prop_15", -1, -1)]
    [InlineData("InfiniteProp_5", -1, -1)]
    public void A_helper_changes_the_board_and_is_charged_once(string prop, int toColumn, int toRow)
    {
        using var game = new LevelGame(PlainLevel);
        User.ChangePropCount(prop, 2, ERecordSundryType.来源_关卡获得, false);
        int owned = User.GetItemCount(prop);
        string before = Board();

        Assert.True(Props.ClickUseProp(prop, null, showMask: true));
        // While one helper is in use, a second one is refused.
        Assert.False(Props.ClickUseProp("Prop_7", null, showMask: true));
        // Some helpers may act as soon as they are clicked and need no cell. Of those tested, only
        // Prop_4 names a second cell, (4, 3) next to (4, 4); the others pass -1.
        if (Props.IsUsingProp) Assert.True(Props.TryUsePropAtColumnRow(4, 4, toColumn, toRow));
        game.Settle();

        Assert.NotEqual(before, Board());
        // A timed helper keeps its count, a counted one loses one, and both add one use.
        Assert.Equal((prop.StartsWith("Infinite") ? owned : owned - 1, 1), (User.GetItemCount(prop), Props.PropUseCount));
        Assert.False(Props.IsUsingProp);
        // Helpers don't cost a move.
        Assert.Equal(0, LevelGame.Battle.ConsumeStep);
        BoardCheck.ViewsMatch($"after {prop}");
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_helper_stays_selected_on_an_invalid_target_and_cancelling_is_free()
    {
        using var game = new LevelGame(PlainLevel);
        int owned = User.GetItemCount("Prop_5");
        Assert.True(Props.ClickUseProp("Prop_5", null, showMask: true));
        // Column -1 is off the board. The helper is neither spent nor dropped, so the player can
        // aim again.
        Assert.False(Props.TryUsePropAtColumnRow(-1, 3, -1, -1));
        Assert.True(Props.IsUsingProp);
        Props.ResetPropUseState();
        game.Settle();
        Assert.Equal((owned, 0), (User.GetItemCount("Prop_5"), Props.PropUseCount));
        BoardCheck.ViewsMatch("after letting go");
    }

    /// <summary>A touch that the helper rejects is passed on to the board, where it may already have started a swap.</summary>
    [Theory]
    [InlineData("Prop_7")]
    [InlineData("Prop_15")]
    public void A_selected_helper_waits_while_pieces_move(string prop)
    {
        using var game = new LevelGame(PlainLevel);
        User.ChangePropCount(prop, 1, ERecordSundryType.来源_关卡获得, false);
        int owned = User.GetItemCount(prop);
        Assert.True(Props.ClickUseProp(prop, null, showMask: true));
        // Sets pieces in motion, so the rules aren't ready when the helper is aimed right
        // afterwards.
        Assert.True(LevelGame.Rules.trySwapPieces(0, 0, 1, 0));
        Assert.False(Props.TryUsePropAtColumnRow(4, 4, -1, -1));
        game.Settle();
        Assert.Equal((owned, true), (User.GetItemCount(prop), Props.IsUsingProp));
    }

    [Fact]
    public void Helpers_taken_along_use_the_cells_that_the_level_reserves_for_them()
    {
        using var game = new LevelGame(PlainLevel);
        ConfigUtil.ConfigLevelData[PlainLevel].ReleasePropInfo = "Prop_3=(1,2)|(6,1)";
        // Each of the two helpers brings two special pieces, a bomb and a line, which makes four.
        // Only the first pair has reserved cells.
        Props.UsePropBeforeLevel(["InfiniteProp_3", "Prop_3"]);
        Assert.Equal(PiecesEffect_Bomb, LevelGame.Rules.piecesAtColumnRow(1, 2)!.effectType);
        Assert.Contains(LevelGame.Rules.piecesAtColumnRow(6, 1)!.effectType, new[] { PiecesEffect_Vertical, PiecesEffect_Horizontal });
        game.Settle();
        Assert.Equal(4, Specials());
        BoardCheck.ViewsMatch("with four special pieces");
        ConfigUtil.ConfigLevelData[PlainLevel].ReleasePropInfo = "";
    }

    [Fact]
    public void Pairs_of_goldfish_are_visible()
    {
        using var game = new LevelGame(PlainLevel);
        Props.UsePropBeforeLevel(["Prop_fly"]);
        // The fish are counted 0.6 and 1.7 seconds after the start: one by then, two later.
        foreach (int count in new[] { 1, 2 })
        {
            game.Run(0.6);
            // Counts only views with a visible fish and no piece of the board behind them, which
            // leaves out goldfish that lie in cells.
            Assert.Equal(count,
                BattlePoolManager.instance.Spawned.Count(node => node.Get<BattlePieces>() is { FishSprite: { Node.IsActive: true, Sprite: not null } } view
                    && view.Pieces is null));
            game.Run(0.5);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Input_does_not_wait_for_the_goldfish(bool byKey)
    {
        using var game = new LevelGame(PlainLevel);
        int called = 0;
        Props.UsePropBeforeLevel(["Prop_fly"], () => called++);
        if (byKey) game.Hit(Key.Enter);
        else game.Click(new Vector2(0, 1));
        // The press ends the show at once: the callback has come and input is open without any
        // further wait.
        Assert.Equal((1, true), (called, GameManager.instance.Window.IsInteractEnable() && TouchManager.instance!.EnableTouch));
        game.Run(3);
        // The time at which the show would have ended by itself passes without a second call.
        Assert.Equal(1, called);
    }

    /// <summary>New special pieces light up for half a second. Two taps that swap pieces meanwhile aren't lost.</summary>
    [Fact]
    public void A_swap_does_not_wait_until_special_pieces_have_appeared()
    {
        using var game = new LevelGame(PlainLevel);
        Props.UsePropBeforeLevel(["Prop_3"]);
        // Still within the half second in which the new pieces light up.
        game.Run(0.1);
        game.Click(BattleHelper.GetPos(0, 0));
        game.Click(BattleHelper.GetPos(1, 0));
        Assert.Equal(new SwapPosData((0, 0), (1, 0)), LevelGame.Battle.LastSwapPos);
        game.Settle();
        BoardCheck.ViewsMatch("after the swap");
    }

    [Fact]
    public void The_plane_delivers_the_helpers_of_a_win_streak_once_per_game()
    {
        using var game = new LevelGame(PlainLevel);
        WinTwice();
        int called = 0;
        Props.UseContinuousAwardProp(() => called++);
        Assert.Equal(0, called);
        // Takes the length of the flight from the plane itself, with half a second for the last
        // helper to land.
        game.Run(World.Current.Root.GetAll<PlaneSprite>().Single().Duration + 0.5);
        Assert.Equal((1, 2), (called, Specials()));
        BoardCheck.ViewsMatch("with two helpers");
        // The streak has been paid out in this game, so the second call reports back immediately
        // and adds no pieces: still two.
        Props.UseContinuousAwardProp(() => called++);
        Assert.Equal((2, 2), (called, Specials()));
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(1.4)]
    [InlineData(2)]
    public void A_press_makes_the_plane_drop_everything_at_once(double after)
    {
        using var game = new LevelGame(PlainLevel);
        WinTwice();
        int called = 0;
        Props.UseContinuousAwardProp(() => called++);
        game.Run(after);
        // The press that hurries the plane is not swallowed for good: the pause page is open as
        // well once both clicks are through.
        game.DoubleClick("Btn_Pause");
        Assert.Equal((1, 2, true), (called, Specials(), GameManager.instance.Window.ExistWindow(nameof(Page_BattlePause))));
        GameManager.instance.Window.GetUIBase<Page_BattlePause>()!.OnCloseBtnClick();
        game.Run(1.5);
        BoardCheck.ViewsMatch("after the plane");
    }

    /// <summary>Chosen helpers appear while the plane of a win streak is still flying, and so do the goldfish that an event may add to its props.</summary>
    [Theory]
    [InlineData("Prop_18=1+Prop_19=1", 0.1)]
    [InlineData("Prop_18=1+Prop_19=1", 4)]
    [InlineData("Prop_fly=1+Prop_19=1", 0.1)]
    [InlineData("Prop_fly=1+Prop_19=1", 4)]
    public void Props_that_appear_together_are_all_shown_and_unlock_the_board(string streak, double pressAfter)
    {
        using var game = new LevelGame(PlainLevel);
        WinTwice(streak);
        int called = 0;
        Props.UseContinuousAwardProp(() => called++);
        // The pieces are at rest, but the plane has not finished, so the callback has not come
        // yet.
        game.RunUntil(LevelGame.Rules.isWaitingForSwap);
        Assert.Equal(0, called);
        Props.UsePropBeforeLevel(["Prop_3", "Prop_1"]);
        game.Run(pressAfter);
        // With 0.1 seconds this press interrupts the show, with 4 it comes late. The callback has
        // to count one in both cases.
        game.Click(new Vector2(0, 8));
        Assert.Equal((1, true, true), (called, GameManager.instance.Window.IsInteractEnable(), TouchManager.instance!.EnableTouch));
        Assert.All(Cells().Where(pieces => pieces?.isEffectNone() == false), pieces =>
        {
            BattlePieces view = BattleManager.ViewOf(pieces)!;
            // A special piece whose view still shows the plain sprite would be there in the rules
            // but invisible to the player.
            Assert.NotEqual(view.PiecesSprite, view.ShownSprite);
        });
    }

    static UserDataManager User => UserDataManager.instance;

    /// <summary>Sets up a win streak that gives a fish and a bomb, or other props.</summary>
    internal static void WinTwice(string props = "Prop_18=1+Prop_19=1")
    {
        TimedEvents.instance.LoadActivityList([new Activity_ContinueVictory
        {
            // Two wins earn the second entry of buff, so that is where the given props go.
            event_id = (int)EActivityType.ContinueVictory, cycling = 1, end_ts = 4_000_000_000, buff = ["Prop_18=1", props],
        }], fromServer: true);
        MemoryHelper.SetContinuousVictoryTimes(2, checkTriggerCityEvent: false);
    }

    /// <summary>
    /// Joins the ids of the pieces in a fixed order, so a piece that moves, vanishes or is replaced
    /// changes the text. An empty cell adds an empty entry.
    /// </summary>
    static string Board() => string.Join(' ', Cells().Select(pieces => pieces?.ObjUUID));

    /// <summary>
    /// Comparing with false leaves out empty cells, for which the result is null.
    /// </summary>
    internal static int Specials() => Cells().Count(pieces => pieces?.isEffectNone() == false);

    /// <summary>
    /// Column by column, with null for an empty cell. The query runs anew at each use and so reads
    /// the board as it is then.
    /// </summary>
    static IEnumerable<Pieces?> Cells() =>
        from column in Enumerable.Range(0, MatchDataPool.TotalNumColumns)
        from row in Enumerable.Range(0, MatchDataPool.TotalNumRows)
        select LevelGame.Rules.piecesAtColumnRow(column, row);
}
