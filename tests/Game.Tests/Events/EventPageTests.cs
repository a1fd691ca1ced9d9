/*
 * Tests what event pages do when their event ends, is replaced by another run or disappears from
 * the server's list. OpenBeforeTheEnd shows a page and then sets the clock to its event's last
 * seconds, while Lasts changes the list below a covered page. In both cases a page has two proper
 * ways out: it closes, or it shows the label "Finished", which ShowsFinished looks for. One more
 * test checks the gift on the award page of the cup.
 */
namespace Hedgerow.Tests;

/// <summary>Pages that stay open while their event ends and the next one begins.</summary>
public sealed class EventPageTests : EventTest
{
    /// <summary>
    /// The number is the days from the end of the event to the next run. It is 0 where the next one
    /// follows at midnight, and then the page may close at once instead of showing that it has
    /// finished.
    /// </summary>
    [Theory]
    [InlineData(nameof(Page_MedalActivityOpen), "2026-05-10T23:59:50Z", 4)]
    [InlineData(nameof(Page_MedalActivityRank), "2026-05-10T23:59:50Z", 4)]
    [InlineData(nameof(Page_TeamCollectActivityOpen), "2026-05-07T23:59:50Z", 3)]
    [InlineData(nameof(Page_CollectionActivityOpen), "2026-05-10T23:59:50Z", 7)]
    [InlineData(nameof(Page_CollectionActivityOpen), "2026-05-15T23:59:50Z", 9)]
    [InlineData(nameof(Page_BattlePassActivityBuy), "2026-05-24T23:59:50Z", 0)]
    [InlineData(nameof(Page_BattlePassActivity), "2026-05-24T23:59:50Z", 0)]
    public void A_page_announces_the_end_of_its_event_and_closes_when_the_next_one_starts(string page, string lastSeconds, int daysUntilNext)
    {
        UIBase shown = OpenBeforeTheEnd(page, lastSeconds);
        Assert.False(ShowsFinished(shown));
        // The clock starts 10 seconds before midnight, so this ends about 2 seconds after it.
        game.Run(12);
        Assert.True(shown.IsGone || ShowsFinished(shown));

        TimedEvents.instance.SeasonPass.ClaimRest();
        // Just past the start of the next run: 10 May 23:59:50 plus 4 days and a minute is 15 May
        // 00:00:50.
        game.Clock.Now = DateTimeOffset.Parse(lastSeconds).AddDays(daysUntilNext).AddMinutes(1);
        game.RunUntil(() => shown.IsGone, 400);
        Assert.Empty(game.Errors);
    }

    [Theory]
    [InlineData(nameof(Page_ContinuousVictoryActivity), "2026-05-10T23:59:50Z")]
    [InlineData(nameof(Page_CollectionActivity), "2026-05-15T23:59:50Z")]
    [InlineData(nameof(Page_EndlessTreasure), "2026-05-14T23:59:50Z")]
    public void A_page_that_depends_on_its_event_closes_with_it(string page, string lastSeconds)
    {
        UIBase shown = OpenBeforeTheEnd(page, lastSeconds);
        // Half of the last 10 seconds pass, and the page must still be there. It then has to close
        // by itself soon after midnight.
        game.Run(5);
        Assert.False(shown.IsGone);
        game.RunUntil(() => shown.IsGone, 12);
        Assert.Equal(nameof(Page_City), Page);
        Assert.Empty(game.Errors);
    }

    /// <summary>The server's calendar has changed: it contains another run of the event that the page shows, or none.</summary>
    [Theory]
    [InlineData("2026-05-06", nameof(Page_TeamCollectActivityOpen), nameof(Page_TeamCollectionActivity))]
    [InlineData("2026-05-09", nameof(Page_MedalActivityOpen), nameof(Page_MedalActivityRank), nameof(Page_BattlePassActivityBuy),
        nameof(Page_BattlePassActivityPush), nameof(Page_BattlePassActivity), nameof(Page_ContinuousVictoryActivity), nameof(Page_ContinuousVictoryOpen),
        nameof(Page_DessertActivityOpen), nameof(Page_DessertActivityCook), nameof(Page_LimitPack))]
    [InlineData("2026-05-13", nameof(Page_CollectionActivityOpen), nameof(Page_CollectionActivity), nameof(Page_EndlessTreasure))]
    public void Pages_close_if_the_server_withdraws_their_event(string day, params string[] pages)
    {
        game.Clock.Now = DateTimeOffset.Parse($"{day}T12:00Z");
        game.GoHome(passed: 60, static () => GameConfig.Current.EnableKitchen = true);
        game.RunUntil(() => HttpWrapper.instance.IsLogin && TimedEvents.instance.SeasonPass.Info is not null);
        // Read only once: later, the game also caches changed lists.
        string running = MemoryHelper.GetActivityInfo();
        // First, each event gets a higher cycling, which makes it another run of the same kind.
        // Next, only the wheel remains, so the event of each page is missing. A page that still
        // shows its old run in either case fails the test.
        Assert.DoesNotContain(pages, page => Lasts(page, running, static list => list.ForEach(static run => run.cycling++)));
        Assert.DoesNotContain(pages, page => Lasts(page, running, static list => list.RemoveAll(static run => run.event_id != (int)EActivityType.Wheel)));

        // A page may have to wait so long for its turn that its event is over.
        TimedEvents.instance.LoadActivityList([new Activity_Wheel()], fromServer: true);
        // Now the pages are opened when their events are already gone. Each must stay closed,
        // leaving the home page, or say that it has finished; an open page without that label
        // counts as empty.
        foreach (string page in (string[])[.. pages, nameof(Page_MedalActivityRankAward)])
        {
            WaitForRest();
            GameManager.instance.Window.ShowWindow(page);
            game.Run(1);
            UIBase shown = GameManager.instance.Window.CurrentWindow!.TargetUIBase!;
            Assert.True(shown is Page_City || ShowsFinished(shown), $"{page} is empty");
        }
        Assert.Empty(game.Errors);
    }

    /// <summary>The calendar may give an award of the cup without a box, or in a box of another kind.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("commonBoxtype1_02")]
    public void The_award_of_the_cup_always_comes_in_a_gift(string box)
    {
        game.GoHome(passed: 60);
        game.RunUntil(() => HttpWrapper.instance.IsLogin && TimedEvents.instance.SeasonPass.Info is not null);
        TimedEvents.instance.LoadActivityList([new Activity_Medal
        {
            // The player is first in a room of one, which matches the only award, the one for rank
            // 1. Just its box varies between the rows.
            event_id = (int)EActivityType.Medal,
            cycling = 1,
            new_medal_award_config = new() { final_awards = { ["default"] = [new() { rank = 1, award = "Gold=50", award_type = box }] } },
            new_medal_room_data = new() { id = "1", rank = 1, member_list = [new() { is_self = true, rank = 1 }] },
        }], fromServer: true);
        GameManager.instance.Window.ShowWindow(nameof(Page_MedalActivityRankAward));
        game.RunUntil(() => Page == nameof(Page_MedalActivityRankAward));
        // A box name that the page can't use must not leave the picture without a sprite.
        Assert.NotNull(game.Part("Img_BoxShadow").Get<Image>()!.Sprite);
        Assert.Empty(game.Errors);
    }

    /// <summary>Whether a page still shows a run after the server's list has changed. Another page covers it meanwhile.</summary>
    bool Lasts(string page, string running, Action<List<ActivityInfo>> change)
    {
        WaitForRest();
        GameManager.instance.Window.ShowWindow(page);
        game.RunUntil(() => Page == page);
        game.Run(1);
        UIBase shown = GameManager.instance.Window.CurrentWindow!.TargetUIBase!;
        // The page is covered while the list changes, so it has to notice the change when it is
        // uncovered, or before.
        GameManager.instance.Window.ShowWindow(nameof(Page_Settings));
        Load(change);
        game.Run(1);
        Assert.Equal(nameof(Page_Settings), Page);
        CloseOther();
        game.Run(1);
        bool lasts = !shown.IsGone && !ShowsFinished(shown);
        // Puts the unchanged list back, because the next page needs its event to open.
        Load(static _ => { });
        return lasts;

        void Load(Action<List<ActivityInfo>> change)
        {
            // Parsed anew for each load, so that a change such as cycling++ alters this copy and
            // not the text for later loads.
            List<ActivityInfo> list = JsonHelper.DeserializeObject<List<ActivityInfo>>(running)!;
            change(list);
            TimedEvents.instance.LoadActivityList(list, fromServer: true);
        }
    }

    /// <summary>
    /// Looks only at labels that can be seen, since a page may hold the text in a hidden part.
    /// </summary>
    static bool ShowsFinished(UIBase page) => page.Node.GetAll<Label>().Any(static label => label.Node.IsActiveInTree && label.Text == "Finished");

    UIBase OpenBeforeTheEnd(string page, string lastSeconds)
    {
        // An hour early, so that the event can't end while the game starts and the page opens. The
        // clock jumps to the last seconds only when the page is shown.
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
