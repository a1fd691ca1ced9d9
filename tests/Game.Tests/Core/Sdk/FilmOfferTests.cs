/*
 * Checks film offers from the rule to the level that follows: when a gift or a continuation is
 * offered, what the player gains by watching, and what is lost if the game closes midway. Load
 * turns a short text into an activity with its level ranges and hands it to TimedEvents, after
 * which the tests either ask HttpWrapper directly or press the buttons of the real pages. The
 * player has passed 11 levels, so the plans are written around level 12. State is shared through
 * static managers, which belong to the TestGame started last.
 */
namespace Hedgerow.Tests;

/// <summary>The server determines where and how often films are offered.</summary>
public sealed class FilmOfferTests : IDisposable
{
    readonly TestGame game = new();

    public FilmOfferTests() => game.GoHome(passed: 11);

    static HttpWrapper Server => HttpWrapper.instance;

    static UserDataManager User => UserDataManager.instance;

    public void Dispose() => game.Dispose();

    /// <param name="plans">The first and last level, the interval between offers, and the maximum number of films per day.</param>
    [Theory]
    [InlineData("", "nnnn")]
    [InlineData("1-20:1:9", "yyyy")]
    [InlineData("1-20:2:9", "ynyn")]
    [InlineData("1-20:0:9", "nnnn")]
    [InlineData("1-20:1:2", "yynn")]
    [InlineData("1-11:1:9", "nnnn")]
    [InlineData("1-12:3:9 1-20:1:9", "ynny")]
    public void A_gift_is_offered_before_some_levels_of_a_day(string plans, string offers)
    {
        // An empty text loads the activity without any level range, which must lead to no offers
        // at all.
        Load(new Activity_PreBattleAds { event_id = (int)EActivityType.PreBattleAds }, plans);
        string heard = "";
        foreach (char _ in offers)
        {
            bool isOffered = Server.IsShowPreLevelAds(12);
            heard += isOffered ? 'y' : 'n';
            // An accepted offer counts as a film seen, as it would in play. With "1-20:1:2" the
            // first two offers use up the day's maximum, which gives "yynn". With "1-12:3:9
            // 1-20:1:9" both ranges contain level 12 and the first one decides: its interval of 3
            // gives "ynny", where the second would give "yyyy".
            if (isOffered) MemoryHelper.SetPreLevelAdsPlayTimes(MemoryHelper.GetPreLevelAdsPlayTimes() + 1);
        }
        Assert.Equal(offers, heard);
    }

    /// <summary>
    /// The limit lies between 299 and 300 coins, and it matters only if gold_enough_free is set;
    /// otherwise a player with 300 coins gets the offer too.
    /// </summary>
    [Theory]
    [InlineData(299, true, true)]
    [InlineData(300, true, false)]
    [InlineData(300, false, true)]
    public void A_film_continues_a_lost_level_for_players_who_can_not_pay(int coins, bool onlyThem, bool isOffered)
    {
        User.UserData.Gold = coins;
        Load(new Activity_RebornAds { event_id = (int)EActivityType.RebornAds, gold_enough_free = onlyThem }, "1-20:1:9");
        Assert.Equal(isOffered, Server.IsShowRebornAds(12));
    }

    /// <summary>The gift is added to what the player owns and chooses. Players who decline it start without.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_level_starts_with_or_without_the_gift(bool watches)
    {
        Load(new Activity_PreBattleAds { event_id = (int)EActivityType.PreBattleAds }, "1-20:1:9");
        // Counted before the level and again once it runs, to show that the gift is neither put
        // into the player's stock nor taken from it.
        int owned = CommonHelper.PreLevelProps.Sum(User.GetItemCount);
        game.Press("Btn_Level");
        Node levelPage = GameManager.instance.Window.CurrentWindow!.TargetUIBase!.Node;
        game.Press("Btn_StartGame");
        Assert.Equal("Page_LevelDetailAds", GameManager.instance.Window.CurrentWindow!.WindowName);
        // From here on the level page must be gone or hidden, so that it does not flash up between
        // the offer and the level.
        game.Stepped = () => Assert.False(levelPage is { IsGone: false, IsActiveInTree: true });
        game.Press(watches ? "Btn_StartGame" : "Btn_Close");
        // Some gifts are used up as soon as the level starts.
        game.RunUntil(() => BattleManager.instance?.BattleData is not null);
        // The player has chosen no props, so a single entry can only be the gift.
        Assert.Equal(watches ? 1 : 0, BattleManager.instance.BattleData.PreLevelProps.Count);
        game.RunUntil(() => BattleManager.instance.BattleStatus != EBattleStatus.BattleStatus_None);
        Assert.Equal(owned, CommonHelper.PreLevelProps.Sum(User.GetItemCount));
        Assert.Empty(game.Errors);
    }

    /// <param name="seconds">Seconds from leaving the offer until the game is closed. 0 closes it while the offer is open.</param>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.4, false)]
    [InlineData(2, true)]
    public void Closing_the_game_costs_nothing_until_the_level_has_opened(double seconds, bool costs)
    {
        Load(new Activity_PreBattleAds { event_id = (int)EActivityType.PreBattleAds }, "1-20:1:9");
        // Two wins in a row and one chosen helper give the player something to lose besides a
        // life, so each of the three costs can be seen.
        MemoryHelper.SetContinuousVictoryTimes(2, checkTriggerCityEvent: false);
        User.ChangePropCount("Prop_1=1", ERecordSundryType.None, isBroadcastMessage: false);
        (int lives, int wins, int helpers) = Owned();
        game.Press("Btn_Level");
        game.Press(GameManager.instance.Window.GetUIBase<Page_LevelDetail>()!.GetGameObject("Prop=Prop_1")!, 0);
        game.Press("Btn_StartGame");
        game.Run(0.5);
        // At 0 the film is not even started. After 0.4 seconds the level has not opened yet and
        // nothing may be lost, whereas after 2 seconds it has, and leaving it costs a life, the
        // series of wins and the helper.
        if (seconds > 0) game.Press(game.Part("Btn_Play"), seconds);
        game.Quit();
        using TestGame next = new(game);
        next.GoHome();
        // Owned now reads the managers of the second game, so the comparison covers what was
        // really saved and not what the first game held in memory.
        Assert.Equal(costs ? (lives - 1, 0, helpers - 1) : (lives, wins, helpers), Owned());

        static (int, int, int) Owned() => (User.GetEnergyCount(), MemoryHelper.GetContinuousVictoryTimes(), User.GetItemCount("Prop_1"));
    }

    /// <summary>Input is blocked until the box has opened. Afterwards, the level starts by itself, which closes all pages.</summary>
    /// <param name="after">Seconds from the start of the box's animation until the other page appears.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_level_with_the_gift_starts_when_the_player_has_closed_a_page_that_appears_meanwhile(double after)
    {
        Load(new Activity_PreBattleAds { event_id = (int)EActivityType.PreBattleAds }, "1-20:1:9");
        game.Press("Btn_Level");
        game.Press("Btn_StartGame");
        Figure box = game.Part("Tran_Box").Get<Figure>()!;
        game.Press("Btn_StartGame");
        // Waits for the animation itself instead of a fixed time, so that "after" is counted from
        // the moment the box starts to open.
        game.RunUntil(() => box.Playback.Current!.Name == "open");
        game.Run(after);
        GameManager.instance.Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]);
        // Leaves time for the box to finish opening, since input is blocked until then and the
        // button could not be pressed earlier.
        game.Run(4);
        game.Press("Btn_Continue");
        game.RunUntil(() => BattleManager.instance?.BattleData is not null);
        Assert.Single(BattleManager.instance.BattleData.PreLevelProps);
    }

    [Fact]
    public void The_offer_also_comes_before_another_attempt_at_a_lost_level()
    {
        // No offer is loaded yet, so the first attempt starts straight from the level page. The
        // activity is added only once the level is running.
        game.Press("Btn_Level");
        game.Press("Btn_StartGame");
        game.RunUntil(() => BattleManager.instance?.BattleStatus == EBattleStatus.BattleStatus_Running);
        Load(new Activity_PreBattleAds { event_id = (int)EActivityType.PreBattleAds }, "1-20:1:9");
        LevelGame.End(isWon: false);
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow!.WindowName == "Page_BattleResurgence");
        while (GameManager.instance.Window.CurrentWindow!.WindowName == "Page_BattleResurgence") game.Press("Btn_Close");
        game.Press("Btn_StartGame");
        Assert.Equal("Page_LevelDetailAds", GameManager.instance.Window.CurrentWindow!.WindowName);
        game.Run(0.5);
        game.Press(game.Part("Btn_Play"), 0);
        // The press returns without waiting, which catches the offer while it is still closing.
        // The next attempt must start from that state as well.
        Assert.True(GameManager.instance.Window.GetCurrentUIManager() is Page_LevelDetailAds { IsClosing: true });
        game.RunUntil(() => BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running);
        Assert.Equal("Page_Battle", GameManager.instance.Window.CurrentWindow!.WindowName);
        Assert.Empty(game.Errors);
    }

    /// <summary>
    /// Asks 50 times, because a single gift that is no goldfish would prove little if the choice
    /// varies.
    /// </summary>
    [Fact]
    public void Players_who_take_goldfish_along_are_given_something_else() =>
        Assert.DoesNotContain(Enumerable.Range(0, 50).Select(_ => HttpWrapper.GetPreAdsAward(hasGoldfish: true)), CommonHelper.IsGoldfish);

    /// <summary>
    /// No server address is set up here, so the click on the film button must lead to the page
    /// about the missing connection instead of a film.
    /// </summary>
    [Fact]
    public void Without_the_server_that_gives_the_gift_no_film_is_offered()
    {
        User.UserData.MaxPassLevelId = 20;
        TimedEvents.instance.LoadActivityList([new ActivityInfo_OldInfo
        {
            event_id = (int)EActivityType.FreeGift, end_ts = Device.UnixTime + 9000, limit_video_gold = 3, award_video_get_gold = "Gold=25",
        }], fromServer: true);
        GameManager.instance.Window.ShowWindow("Page_FreeGift");
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow!.WindowName == "Page_FreeGift" && game.Part("gold").Find("Btn_PlayAds")!.IsActive);
        // Several awards can have a button of this name, so it is looked up below the "gold" part.
        game.Part("gold").Find("Btn_PlayAds")!.Get<MyButton>()!.Click();
        game.RunUntil(() => GameManager.instance.Window.CurrentWindow!.WindowName != "Page_FreeGift");
        Assert.Equal(nameof(Page_NoNetTips), GameManager.instance.Window.CurrentWindow!.WindowName);
    }

    /// <summary>
    /// Reads plans such as "1-12:3:9", separated by spaces, as levels 1 to 12, every third
    /// occasion, at most 9 films. The order of the plans is kept, which matters where their levels
    /// overlap.
    /// </summary>
    static void Load(AdPlacement placement, string plans)
    {
        // The activity stays open for two and a half hours from now, longer than these tests play.
        placement.end_ts = Device.UnixTime + 9000;
        foreach (string plan in plans.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int[] numbers = [.. plan.Split('-', ':').Select(int.Parse)];
            placement.data_split_by_level.Add(new ActivityDetailInfo
            {
                min_level = numbers[0], max_level = numbers[1], cd_level = numbers[2], max_count = numbers[3],
            });
        }
        TimedEvents.instance.LoadActivityList([placement], fromServer: true);
    }
}
