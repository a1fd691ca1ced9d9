namespace Hedgerow.Tests;

public sealed class WinStreakPageTests : EventTest
{
    static WinStreak Streak => TimedEvents.instance.WinStreak;

    [Fact]
    public void A_streak_opens_each_weekend_and_its_page_shows_every_change_once()
    {
        game.Clock.Now = new(2026, 5, 9, 10, 0, 0, TimeSpan.Zero);
        game.GoHome(passed: 20);
        WaitFor(nameof(Page_ContinuousVictoryOpen));
        int first = Streak.Info!.cycling;
        game.Press("Btn_Close");
        Win();

        Restart();
        WaitFor(nameof(Page_ContinuousVictoryActivity));
        game.RunUntil(() => !MemoryHelper.GetIsPlayContinuousVictoryAniFlag());
        Assert.Equal(["Prop_20"], Streak.Helpers);
        WaitForRest();
        User.LoseLevel();
        HttpWrapper.instance.RequestActivityList();
        WaitFor(nameof(Page_ContinuousVictoryActivity));
        WaitForRest();
        HttpWrapper.instance.RequestActivityList();
        game.Run(3);
        Assert.Equal(nameof(Page_City), Page);

        // The end falls into a level, and finds the page open.
        Win();
        GameManager.instance.Window.ShowWindow(nameof(Page_ContinuousVictoryActivity));
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Streak.Info!.end_ts + 5);
        game.RunUntil(() => !GameManager.instance.Window.ExistWindow(nameof(Page_ContinuousVictoryActivity)));
        TimedEvents.instance.LevelWon(new EnterBattleData());
        Assert.False(Streak.IsOn);
        Assert.Empty(Streak.Helpers);

        game.Clock.Now += TimeSpan.FromDays(5);
        game.RunUntil(() => Streak.IsOn, mostSeconds: 400);
        Assert.Equal((first + 1, 0, false), (Streak.Info!.cycling, Streak.Wins, Streak.IsJoined));
        Assert.Empty(game.Errors);
    }
}
