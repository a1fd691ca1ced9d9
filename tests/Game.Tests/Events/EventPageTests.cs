namespace Hedgerow.Tests;

/// <summary>Pages that stay open while their event ends and the next one begins.</summary>
public sealed class EventPageTests : EventTest
{
    [Theory]
    [InlineData(nameof(Page_MedalActivityOpen), "2026-05-10T23:59:50Z", 4)]
    [InlineData(nameof(Page_MedalActivityRank), "2026-05-10T23:59:50Z", 4)]
    [InlineData(nameof(Page_TeamCollectActivityOpen), "2026-05-07T23:59:50Z", 3)]
    [InlineData(nameof(Page_CollectionActivityOpen), "2026-05-15T23:59:50Z", 9)]
    [InlineData(nameof(Page_BattlePassActivityBuy), "2026-05-24T23:59:50Z", 0)]
    [InlineData(nameof(Page_BattlePassActivity), "2026-05-24T23:59:50Z", 0)]
    public void A_page_says_that_its_event_is_over_and_goes_when_the_next_one_begins(string page, string lastSeconds, int daysUntilNext)
    {
        UIBase shown = OpenBeforeTheEnd(page, lastSeconds);
        Assert.False(SaysSo());
        game.Run(12);
        Assert.True(shown.IsGone || SaysSo());

        TimedEvents.instance.SeasonPass.ClaimRest();
        game.Clock.Now = DateTimeOffset.Parse(lastSeconds).AddDays(daysUntilNext).AddMinutes(1);
        game.RunUntil(() => shown.IsGone, 400);
        Assert.Empty(game.Errors);

        bool SaysSo() => shown.Node.GetAll<Label>().Any(label => label.Node.IsActiveInTree && label.Text == "Finished");
    }

    [Theory]
    [InlineData(nameof(Page_ContinuousVictoryActivity), "2026-05-10T23:59:50Z")]
    [InlineData(nameof(Page_CollectionActivity), "2026-05-15T23:59:50Z")]
    [InlineData(nameof(Page_EndlessTreasure), "2026-05-14T23:59:50Z")]
    public void A_page_that_is_nothing_without_its_event_closes_with_it(string page, string lastSeconds)
    {
        UIBase shown = OpenBeforeTheEnd(page, lastSeconds);
        game.Run(5);
        Assert.False(shown.IsGone);
        game.RunUntil(() => shown.IsGone, 12);
        Assert.Equal(nameof(Page_City), Page);
        Assert.Empty(game.Errors);
    }

    UIBase OpenBeforeTheEnd(string page, string lastSeconds)
    {
        game.Clock.Now = DateTimeOffset.Parse(lastSeconds).AddHours(-1);
        game.GoHome(passed: 60);
        game.RunUntil(() => HttpWrapper.instance.IsLogin && TimedEvents.instance.SeasonPass.Info is not null);
        WaitForRest();
        GameManager.instance.Window.ShowWindow(page);
        game.RunUntil(() => Page == page);
        game.Clock.Now = DateTimeOffset.Parse(lastSeconds);
        return GameManager.instance.Window.CurrentWindow!.TargetUIBase!;
    }
}
