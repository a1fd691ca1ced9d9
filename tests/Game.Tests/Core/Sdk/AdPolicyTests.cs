/*
 * Checks whether HttpWrapper lets a film be offered before a level, after one, to continue a lost
 * one and on the wheel. The tests hand one activity to TimedEvents through Run, as if the server
 * had sent it, set the player's data and then ask. All of this state sits behind static instances,
 * so each test starts its own TestGame first and disposes it at the end. The last test instead
 * follows an award from a fake server to the player's save.
 */
namespace Hedgerow.Tests;

public sealed class AdPolicyTests : IDisposable
{
    readonly TestGame game = new();

    public AdPolicyTests()
    {
        game.GoHome(passed: 20);
        // Leaves a single film source that works offline, so that a refusal comes from the
        // activity's rules or the player's data and not from a lack of films.
        SDKManager.instance.SDKList.Clear();
        SDKManager.instance.SDKList.Add(new Node("Films").Add<AnyFilm>());
    }

    static HttpWrapper Http => HttpWrapper.instance;

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("every second occasion", 21, 2, 9, 0, "yes no yes no")]
    [InlineData("every occasion until the day's films are seen", 21, 1, 3, 2, "yes yes yes yes")]
    [InlineData("no more today", 21, 1, 3, 3, "no no no no")]
    [InlineData("never", 21, 0, 3, 0, "no no no no")]
    [InlineData("not at this level", 31, 1, 3, 0, "no no no no")]
    public void Gifts_before_levels_are_offered_in_turn(string rule, int level, int every, int most, int seen, string expected)
    {
        Run(new Activity_PreBattleAds
        {
            event_id = (int)EActivityType.PreBattleAds,
            data_split_by_level = [new() { min_level = 10, max_level = 30, cd_level = every, max_count = most }],
        });
        // The number of films seen stays as set here, because none is recorded between the four
        // questions. With an interval of 2 the answers therefore alternate, while 3 films seen of
        // 3 allowed gives no each time.
        MemoryHelper.SetPreLevelAdsPlayTimes(seen);
        string said = string.Join(' ', Enumerable.Range(0, 4).Select(_ => Http.IsShowPreLevelAds(level) ? "yes" : "no"));
        Assert.True(expected == said, $"{rule}: {said}");
    }

    [Fact]
    public void After_a_level_films_are_only_shown_where_the_server_allows_them()
    {
        Assert.False(Http.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡胜利));
        Run(new Activity_InterstitialAds
        {
            event_id = (int)EActivityType.InterstitialAds, paid_free = 5,
            data_split_by_level = [new() { max_level = 99, cd_level = 1, max_count = 9, trigger_three_star = true }],
        });
        // Of the triggers only trigger_three_star is set, so a victory counts with three stars but
        // not without, and the retry page after a defeat does not count either.
        Assert.False(Http.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡胜利));
        Assert.True(Http.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡胜利_三星));
        Assert.False(Http.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡失败重试界面));
        // Reaching paid_free exactly already ends the offers: 5 paid against a limit of 5.
        UserDataManager.instance.SetTotalPaid(5);
        Assert.False(Http.IsShowInterstitialAds(EAdsSundrys.插屏广告_关卡胜利_三星));
    }

    [Fact]
    public void Players_who_can_afford_to_continue_are_not_offered_a_film()
    {
        Run(new Activity_RebornAds
        {
            event_id = (int)EActivityType.RebornAds, gold_enough_free = true,
            data_split_by_level = [new() { max_level = 99, cd_level = 1, max_count = 9 }],
        });
        UserData player = UserDataManager.instance.UserData;
        player.Gold = ConfigUtil.ConfigRebornData[1].SpendGold;
        Assert.False(Http.IsShowRebornAds(21));
        // Gold equal to the price counts as enough, so a single coin less brings the offer back.
        player.Gold--;
        Assert.True(Http.IsShowRebornAds(21));
    }

    [Fact]
    public void The_wheel_has_a_limited_number_of_spins_per_day()
    {
        Run(new Activity_Wheel
        {
            event_id = (int)EActivityType.Wheel, limit_level = 5, day_max_count = 2, paid_free = 10,
            spin_config = [new() { award = "first" }, new() { award = "later" }],
        });
        UserData player = UserDataManager.instance.UserData;
        player.WheelData = new WheelData { Day = (int)(ServerTimeManager.instance.CurrrentTimeStamp / 86400) };
        Assert.Equal((true, "first"), (Http.IsCanShowWheel(), Http.GetCurrentTurnSpineItems()!.award));
        // Players who have paid enough see no films.
        player.WheelData.TotalPaid = 10;
        Assert.False(Http.IsCanShowWheel());
        player.WheelData.TotalPaid = 0;
        // Two turns reach day_max_count, so the wheel is refused, and the award moves on to the
        // second entry of spin_config.
        player.WheelData.TurnCount = 2;
        Assert.Equal((false, "later"), (Http.IsCanShowWheel(), Http.GetCurrentTurnSpineItems()!.award));
        // Setting the clock back gives no extra turns.
        player.WheelData = new WheelData { Day = player.WheelData.Day + 1 };
        // The new record has no turns taken and nothing paid, so the refusal comes from its day
        // alone, which is one ahead of the server's.
        Assert.False(Http.IsCanShowWheel());
    }

    [Fact]
    public void A_film_for_free_coins_gives_the_server_s_amount_and_is_confirmed()
    {
        var gifts = new ActivityInfo_OldInfo { event_id = (int)EActivityType.FreeGift, limit_level = 5 };
        Run(gifts);
        var server = new TestServer(game);
        GameManager.instance.Http.Transport = server;
        server.Answers["get_router"] = _ => new Proto_GetRouterResp { status = 0, router_list = [new("video_award", "test/video_award")] };
        server.Answers["video_award"] = request => new Proto_AdsAwardResp
        {
            status = (string?)request["action"] == "get_gold" ? 0 : 1, award_video_get_gold = "Gold=50", count_video_gold = 3, ap_id = "paid",
        };
        // The address of video_award comes with the router's answer, so the award is requested
        // only after that address is known.
        Http.UseServer("test/get_router");
        game.RunUntil(() => Http.GetProtoUrl("video_award") is not null);
        int before = UserDataManager.instance.UserData.Gold;
        string? award = null, saved = null;
        // Reads the save inside the callback, to capture what was on disk at the moment the award
        // was announced rather than after some later save.
        Http.RequestAdsAwardGet(Proto_AdsAwardReq.Gold, (given, _) => (award, saved) = (given, FileHelper.ReadStringFromFile(PathTool.UserDataPath)));
        game.RunUntil(() => award is not null);

        Assert.Equal((before + 50, 3), ((int)UserDataManager.instance.UserData.Gold, gifts.count_video_gold));
        Assert.Contains("paid", MemoryHelper.GetSyncAwardIdList());
        // If the game is killed now, its save already contains what the server considers given.
        Assert.Equal(before + 50, JsonHelper.DeserializeObject<UserData>(saved)!.Gold.Value);
    }

    static void Run(ActivityInfo entry) => TimedEvents.instance.LoadActivityList([entry], fromServer: true);

    sealed class AnyFilm : SDKBase
    {
        public override bool ShowsFilms => true;

        public override bool NeedsNetwork => false;
    }
}
