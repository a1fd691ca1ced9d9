/*
 * Follows a win streak through wins, a defeat, restarts and its end up to the next one, with the
 * test setting the clock. The steps build on each other, so their order matters; whether a page
 * opened is read from the game's log.
 */
namespace Hedgerow.Tests;

public sealed class WinStreakPageTests : EventTest
{
    static WinStreak Streak => TimedEvents.instance.WinStreak;

    [Fact]
    public void A_streak_opens_each_weekend_and_shows_its_page_at_the_first_win_and_at_the_end()
    {
        // This day is a Saturday, so the streak is open.
        game.Clock.Now = new(2026, 5, 9, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 20);
        WaitFor(nameof(Page_ContinuousVictoryOpen));
        int first = Streak.Info!.cycling;
        game.Press("Btn_Close");
        Win();

        Restart();
        WaitFor(nameof(Page_ContinuousVictoryActivity));
        game.RunUntil(() => !MemoryHelper.GetIsPlayContinuousVictoryAniFlag());
        Assert.Equal(["Prop_20"], Streak.GetContinuousVictoryAwardProp());
        // After the win above, the second win opens no page, the third does, and the defeat
        // doesn't.
        foreach ((Action action, bool opens) in ((Action, bool)[])[(() => Win(), false), (() => Win(), true), (User.LoseLevel, false)])
        {
            WaitForRest();
            int before = game.Lines.Count;
            // Cleared before each step, so a page opened earlier can't be what keeps this one
            // closed.
            GameManager.instance.Window.GetUIBase<Page_City>()!.HasOpenedPage = false;
            action();
            HttpWrapper.instance.RequestActivityList();
            game.RunUntil(() => game.Lines.Skip(before).Contains($"Message {DispatcherName.GET_ACTIVITY_LIST}"));
            WaitForRest();
            Assert.Equal(opens, game.Lines.Skip(before).Contains($"{nameof(Page_ContinuousVictoryActivity)} opens"));
        }
        Restart();
        WaitForRest();
        Assert.DoesNotContain(game.Lines, line => line.StartsWith("Page_ContinuousVictory"));

        // The streak ends during a level, while its page is open.
        Win();
        GameManager.instance.Window.ShowWindow(nameof(Page_ContinuousVictoryActivity));
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        // The end passes while the level is still being played, so the win reported afterwards
        // must not count.
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Streak.Info!.end_ts + 5);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_ContinuousVictoryActivity)));
        TimedEvents.instance.LevelWon(new EnterBattleData());
        Assert.False(Streak.IsOn);
        Assert.Empty(Streak.GetContinuousVictoryAwardProp());

        // Five days lead to the next weekend, whose streak has the next number and starts without
        // wins.
        game.Clock.Now += TimeSpan.FromDays(5);
        game.RunUntil(() => Streak.IsOn, mostSeconds: 400);
        Assert.Equal((first + 1, 0, false), (Streak.Info!.cycling, Streak.Wins, Streak.IsJoined));
        Assert.Empty(game.Errors);
    }
}
