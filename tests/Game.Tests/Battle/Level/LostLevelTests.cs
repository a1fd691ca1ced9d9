/*
 * Uses up the moves of a level and follows both ways on: getting more moves for gold or a film,
 * and leaving, which takes a life and the win streak. LoseMoves brings a running level to the
 * offer page, Page_BattleResurgence, and RunOut does the same in a new one. Other tests open the
 * pause page around the last move, to see which page wins. The last three sample the darkness of
 * the shade while pages change, so that a short flash of light fails them.
 */
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>What it costs to continue after the moves have run out, and what it costs not to.</summary>
public sealed class LostLevelTests
{
    const int Level = 18;

    /// <summary>
    /// Looked up at each use, as are the two below, because each LevelGame boots a game of its own.
    /// They can only be read once that has happened.
    /// </summary>
    static WindowHandler Window => GameManager.instance.Window;

    static UserDataManager User => UserDataManager.instance;

    static float Darkness => Permanent_Shade.instance.Darkness;

    [Fact]
    public void Buying_more_moves_costs_more_each_time()
    {
        using LevelGame game = RunOut();
        // The gold before the first purchase and after each one. The differences are the prices:
        // 300, 600 and 900.
        int[] left = [2400, 2100, 1500, 600];
        User.UserData.Gold = left[0];
        for (int time = 1; time < left.Length; time++)
        {
            // The second click must not buy again. GoldRebornCount equals the round number only if
            // each double click counts once.
            game.DoubleClick("Btn_Resurgence");
            game.Settle();
            Assert.Equal((left[time], time, EBattleStatus.BattleStatus_Running),
                ((int)User.UserData.Gold, LevelGame.Battle.GoldRebornCount, LevelGame.Battle.BattleStatus));
            // The moves had run out, so what remains is exactly what was bought.
            Assert.Equal(5, LevelGame.Rules.getRemainStep());
            Assert.True(TouchManager.instance!.EnableTouch && Window.IsInteractEnable());
            LoseMoves(game);
        }
        // The 600 left don't cover a fourth purchase, so the gold stays and the level keeps
        // waiting.
        game.DoubleClick("Btn_Resurgence");
        game.Run(1);
        Assert.Equal((600, EBattleStatus.BattleStatus_WaitForReborn), ((int)User.UserData.Gold, LevelGame.Battle.BattleStatus));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_film_brings_as_many_moves_as_the_page_promises()
    {
        using var game = new LevelGame(Level);
        // The event has to be running before the moves run out, so that the offer page can include
        // the film.
        TimedEvents.instance.LoadActivityList([new Activity_RebornAds
        {
            event_id = (int)EActivityType.RebornAds,
            end_ts = Device.UnixTime + 9000,
            data_split_by_level = [new() { max_level = 99, cd_level = 1, max_count = 9 }],
        }], fromServer: true);
        LoseMoves(game);
        // Read before the click, since the page is gone once the level goes on. With no moves
        // left, the remaining steps then equal the promise: a text of \"+3\" needs a count of 3.
        string promise = BoardCheck.TextOf(Window.CurrentWindow!.WindowObj!, "Txt_Moves");
        LevelGame.Click("Btn_Ads");
        game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_Running && Window.CurrentWindow!.WindowName == nameof(Page_Battle));
        game.Settle();
        Assert.Equal(promise, $"+{LevelGame.Rules.getRemainStep()}");
    }

    /// <summary>Players with one life left who own helpers are reminded of them, unless all of these are still locked.</summary>
    [Theory]
    [InlineData(Level, 3, 1, "Page_LevelDetail")]
    [InlineData(Level, 2, 1, "Page_ContinuousFailure")]
    [InlineData(Level, 2, 0, "Page_LevelDetail")]
    [InlineData(7, 2, 1, "Page_LevelDetail")]
    public void Not_continuing_costs_a_life_and_the_win_streak(int level, int lives, int helpers, string next)
    {
        using LevelGame game = RunOut(level);
        LevelStakesTests.BeginStreak(wins: 2);
        while (User.GetEnergyCount() > lives) User.ChangeEnergy(-1, ERecordSundryType.金手指, false);
        foreach (string prop in CommonHelper.PreLevelProps) User.GetProp(prop)!.Count = helpers;
        // Starts as true, so that the check for false further down proves that something has reset
        // it.
        MemoryHelper.SetBattleEnergyFlag(true);

        LevelGame.Click("Btn_Close");
        // The first close only asks. With 3 lives and 2 wins, both numbers stay here and become 2
        // and 0 after the second close.
        Assert.Equal((lives, 2), (User.GetEnergyCount(), MemoryHelper.GetContinuousVictoryTimes()));
        LevelGame.Click("Btn_Close");
        Assert.Equal((lives - 1, 0), (User.GetEnergyCount(), MemoryHelper.GetContinuousVictoryTimes()));
        // The number of lives in the test data is the one before leaving: 2 means that one is left
        // now, which is when the reminder may appear.
        Assert.Equal(next, Window.CurrentWindow!.WindowName);
        game.Run(1);
        if (next == "Page_ContinuousFailure")
        {
            // Both buttons are in the same place.
            Vector2 place = Window.CurrentWindow!.WindowObj!.FindBelow("Btn_Use")!.WorldPosition;
            // The position is taken once, while the first page is open, and used again after that
            // page has changed.
            game.Click(place);
            game.Run(1);
            game.Click(place);
        }
        else LevelGame.Click("Btn_StartGame");
        // The flag is still down right after the press and goes up only when the new attempt runs.
        Assert.False(MemoryHelper.GetBattleEnergyFlag());
        game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_Running);
        Assert.True(MemoryHelper.GetBattleEnergyFlag());
        // Accepting the reminder spends one helper, so 1 becomes 0. The other way in leaves the
        // stock alone.
        Assert.Equal(next == "Page_ContinuousFailure" ? helpers - 1 : helpers, User.GetItemCount(CommonHelper.PreLevelProps[0]));
        Assert.Equal("Page_Battle", Window.CurrentWindow!.WindowName);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_double_click_does_not_skip_the_question_before_leaving()
    {
        using LevelGame game = RunOut();
        // The streak gives the page something to warn about, so there is a question that could be
        // skipped.
        LevelStakesTests.BeginStreak(wins: 2);
        game.DoubleClick("Btn_Close");
        game.Run(1);
        Assert.Equal("Page_BattleResurgence", Window.CurrentWindow!.WindowName);
        game.DoubleClick("Btn_Close");
        // Now the warning has been seen, so a double click leaves. Its second half must not press
        // anything on the level page.
        Assert.Equal("Page_LevelDetail", Window.CurrentWindow!.WindowName);
    }

    [Fact]
    public void Giving_up_with_a_click_too_many_does_not_start_the_level_again()
    {
        using var game = new LevelGame(Level);
        LevelGame.Click("Btn_Pause");
        game.Run(0.5);
        LevelGame.Click("Btn_GiveUp");
        game.Run(1);
        // Kept from the first page, so that the second click hits whatever the next page has in
        // the same place.
        Vector2 place = Window.CurrentWindow!.WindowObj!.FindBelow("Btn_Cancel")!.WorldPosition;
        for (int click = 0; click < 2; click++)
        {
            game.Click(place);
            game.Run(1);
        }
        // The flag goes up when an attempt starts, so a lowered one shows that the extra click
        // started none.
        Assert.Equal(("Page_LevelDetail", false), (Window.CurrentWindow!.WindowName, MemoryHelper.GetBattleEnergyFlag()));
    }

    [Fact]
    public void Giving_up_when_the_moves_run_out_leads_to_no_offer_of_more()
    {
        using var game = new LevelGame(Level);
        LevelGame.Rules.increaseStep(1 - LevelGame.Rules.getRemainStep());
        LevelGame.Click("Btn_Pause");
        game.Run(0.5);
        LevelGame.Click("Btn_GiveUp");
        game.Run(0.5);
        // PlayHint moves pieces without the pointer, so the last move can be spent while the
        // question about giving up covers the board.
        Assert.True(game.PlayHint());
        game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_WaitForReborn);
        LevelGame.Click("Btn_Cancel");
        game.Run(2);
        Assert.Equal("Page_LevelDetail", Window.CurrentWindow!.WindowName);
    }

    /// <summary>A page that is open already, such as the shop, closes all pages above it when it is needed again.</summary>
    [Fact]
    public void The_offer_of_more_moves_waits_until_the_pause_page_is_closed()
    {
        using var game = new LevelGame(Level);
        User.UserData.Gold = 2400;
        LevelGame.Rules.increaseStep(1 - LevelGame.Rules.getRemainStep());
        // The move comes before the pause, so the moves run out while the pause page is open.
        Assert.True(game.PlayHint());
        LevelGame.Click("Btn_Pause");
        game.RunUntil(() => LevelGame.Battle.BattleStatus == EBattleStatus.BattleStatus_WaitForReborn);
        // Leaves time for the offer to come up wrongly over the pause page.
        game.Run(2);
        Assert.Equal("Page_BattlePause", Window.CurrentWindow!.WindowName);
        Window.GetCurrentUIManager()!.OnCloseBtnClick();
        // The player sees the lost board first.
        game.Run(0.7);
        Assert.Equal("Page_Battle", Window.CurrentWindow!.WindowName);
        // The offer therefore has to arrive between 0.7 and 1.7 seconds after the pause page was
        // closed.
        game.Run(1);
        LevelGame.Click("Btn_Resurgence");
        game.Run(1);
        Assert.Equal(("Page_Battle", 5), (Window.CurrentWindow!.WindowName, LevelGame.Rules.getRemainStep()));
    }

    [Fact]
    public void The_board_is_cleared_and_stays_dark_until_the_goals_of_another_attempt_are_shown()
    {
        using LevelGame game = RunOut();
        LevelGame.Click("Btn_Close");
        game.Run(1);
        LevelGame.Click("Btn_StartGame");
        Node pieces = LevelGame.Battle.ElementRootObject;
        bool haveFaded = false;
        // The checks sit inside the condition, so they are repeated for as long as the game runs
        // towards the goals page.
        game.RunUntil(() =>
        {
            Assert.InRange(Darkness, 0.8f, 1);
            // Remembers a moment that is over by the end: the pieces are invisible in between and
            // must be fully visible again when the goals appear.
            haveFaded |= pieces.Alpha == 0;
            return Window.ExistWindow(nameof(Page_BattleLevelStart));
        });
        Assert.Equal((true, 1), (haveFaded, pieces.Alpha));
    }

    [Fact]
    public void The_board_stays_dark_while_the_shop_closes_above_the_offer_of_more_moves()
    {
        using LevelGame game = RunOut();
        // Opened directly above the offer and closed without buying, so the offer has to come
        // back.
        Window.ShowWindow(nameof(Page_GoldStore));
        game.Run(1);
        Window.GetCurrentUIManager()!.OnCloseBtnClick();
        game.RunUntil(() =>
        {
            Assert.InRange(Darkness, 0.8f, 1);
            return Window.CurrentWindow!.WindowName == "Page_BattleResurgence";
        });
    }

    [Fact]
    public void The_board_does_not_light_up_at_once_when_the_player_keeps_playing()
    {
        using var game = new LevelGame(Level);
        LevelGame.Click("Btn_Pause");
        game.Run(0.5);
        LevelGame.Click("Btn_GiveUp");
        game.Run(0.5);
        LevelGame.Click("Btn_Continue");
        float before = Darkness;
        game.RunUntil(() =>
        {
            // Compares with the previous check: the shade may never get darker, nor lose more than
            // 0.3 at once. From 0.8 to 0.6 is fine, from 0.8 to 0 is a jump.
            Assert.InRange(before - Darkness, 0, 0.3f);
            before = Darkness;
            return Window.CurrentWindow!.WindowName == nameof(Page_Battle);
        });
        Assert.False(Permanent_Shade.instance.IsShow());
    }

    /// <summary>
    /// The caller owns the game and has to dispose of it.
    /// </summary>
    static LevelGame RunOut(int level = Level)
    {
        var game = new LevelGame(level);
        LoseMoves(game);
        return game;
    }

    static void LoseMoves(LevelGame game)
    {
        // increaseStep adds to the counter, so the difference to 1 is passed: with 20 moves left,
        // 1 - 20 = -19 leaves a single one.
        LevelGame.Rules.increaseStep(1 - LevelGame.Rules.getRemainStep());
        // Without a move to play, the wait below could not end well, so this fails early and
        // clearly.
        Assert.True(game.PlayHint());
        game.RunUntil(() => Window.CurrentWindow!.WindowName == "Page_BattleResurgence");
        game.Run(1);
    }
}
