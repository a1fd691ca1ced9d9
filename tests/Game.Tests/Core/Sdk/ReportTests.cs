/*
 * Checks what the game records about levels, purchases, films and other events. Records go two
 * ways: to a fake server, whose requests are collected in "sent", and to events.txt in the game's
 * folder, which Noted reads back as a line of names. Reports travel in the background, so tests
 * wait for the expected number before looking at them. The order of names in the local file is
 * checked, while reports to the server are found by kind or sorted first.
 */
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

public sealed class ReportTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<JsonObject> sent = [];

    public ReportTests()
    {
        // Set before the game starts, so that reporting is already on when its managers are
        // created.
        GameConfig.Current.EnableReports = true;
        game.GoHome(passed: 20);
        var server = new TestServer(game);
        GameManager.instance.Http.Transport = server;
        server.Answers["get_router"] = _ => new Proto_GetRouterResp { status = 0, router_list = [new("background_log", "test/background_log")] };
        server.Answers["background_log"] = request =>
        {
            // Requests may be answered on another thread, hence the lock.
            lock (sent) sent.Add(request);
            return new ProtoResponseBase { status = 0 };
        };
        HttpWrapper.instance.UseServer("test/get_router");
        // Reports need the address from the router's answer, so no test begins before it is known.
        game.RunUntil(() => HttpWrapper.instance.GetProtoUrl("background_log") is not null);
    }

    static RecordManager Records => RecordManager.instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_level_is_reported_to_the_server_and_to_a_local_file()
    {
        // Only levels that were won, lost or left are reported to the server.
        new SelfSDK().RecordLevelEnd(ERecordSundryType.None, new LevelEndRecord { level_id = 10 });
        Records.RecordLevelStart(10, 4, 0);
        Records.RecordLevelEnd(ERecordSundryType.关卡结束类型_胜利, new LevelEndRecord { level_id = 10, star = 3, score = 900 });
        Records.RecordLevelEnd(ERecordSundryType.关卡结束类型_失败, new LevelEndRecord { level_id = 11, target1 = (2, 5) });
        UserDataManager.instance.ChangeGold(-100, ERecordSundryType.金币消耗_道具商店, "Prop_5", 3, isBroadcastMessage: false);
        // Start, victory, defeat and the spent gold make four reports. The level end without a
        // reason must not add a fifth.
        game.RunUntil(() => sent.Count == 4);
        // The call with None above would have shown up under this kind.
        Assert.Null(Sent("level_quit"));

        // One value from each report shows that the arguments reach the right fields: 5 is the
        // second number of target1, and "Prop_5=3" joins the item bought with its count.
        Assert.Equal((4, 3, 5, "Prop_5=3"), ((int)Sent("level_start")["remain_energy"]!, (int)Sent("level_victory")["star"]!,
            (int)Sent("level_defeat")["target1_total"]!, (string?)Sent("consume_gold")["use_type"]));
        Assert.Equal("start vo4kdu wy8oze completelevel10 levelup complete fail ko5ewr usecoins LevelBuff_get", Noted());
    }

    /// <summary>
    /// Items, lives and gold are all changed through ChangePropCount, and the reason decides the
    /// name of the event. Other events may be recorded beside it, but this name must occur exactly
    /// once.
    /// </summary>
    [Theory]
    [InlineData("Prop_5", -1, ERecordSundryType.道具消耗_关内道具使用, "LevelBuff_use")]
    [InlineData("Energy", 1, ERecordSundryType.体力获得_体力商店_体力广告, "lives_shop_ads")]
    [InlineData("Energy", 1, ERecordSundryType.来源_转盘奖励, "wheel")]
    [InlineData("Gold", -100, ERecordSundryType.金币消耗_复活, "LevelBuff_goon")]
    public void Gains_and_expenses_are_recorded_once(string item, int count, ERecordSundryType reason, string name)
    {
        UserDataManager.instance.UserData.PropData.Props["Prop_5"] = new Prop { Id = "Prop_5", Count = 3 };
        // Takes two lives first, so that the life gained in two of the cases is not lost because
        // the player is already full.
        UserDataManager.instance.ChangeEnergy(-2, ERecordSundryType.None, isBroadcastMessage: false);
        UserDataManager.instance.ChangePropCount(item, count, reason, isBroadcastMessage: false);
        Assert.Single(Noted().Split(' '), name);
    }

    [Fact]
    public void Films_are_reported_with_their_placement_and_result()
    {
        Records.RecordAdsBtnClick(EAdsSundrys.激励广告_复活广告);
        Records.OnAdsClosed(EAdsSundrys.激励广告_复活广告, false, "");
        Records.OnAdsClosed(EAdsSundrys.激励广告_复活广告, true, "");
        // Three calls lead to only two reports: the click and the film watched to its end. The
        // film closed early is noted locally but not sent to the server.
        game.RunUntil(() => sent.Count == 2);
        Assert.Equal(["ad_button_click", "ad_video_success"], sent.Select(report => (string?)report["video_action"]).Order());
        Assert.Equal("RewardVideo2Click RewardVideo2Finish bo4wek qe3vob rewardads rebornads RewardVideo2Finish", Noted());
    }

    /// <summary>Only some kinds of events count. Others of the same type must not be recorded under their names.</summary>
    [Theory]
    [InlineData("a film outside the known placements", "")]
    [InlineData("an interstitial", "ym2uza interads")]
    [InlineData("a team joined", "join_team")]
    [InlineData("another group joined", "")]
    [InlineData("props bought", "get_Prop_5_1")]
    [InlineData("a trade elsewhere", "")]
    [InlineData("a chapter's story", "Chapter_12_4")]
    [InlineData("a story skipped", "Chapter12_skip")]
    [InlineData("a return after 48.9 hours", "ga2tmk firstopenlaunch2d")]
    [InlineData("a return after 49 hours", "")]
    [InlineData("the first sign-in", "we8nyd connectfb")]
    [InlineData("today's award", "normalsign0")]
    public void Events_are_recorded_under_their_names(string what, string names)
    {
        // Picks the offer from the game's own table instead of fixing an id. It must sell Prop_5
        // and leave 1 when divided by 3, which is the kind of row for which get_Prop_5_1 is
        // expected.
        int offer = ConfigUtil.ConfigPropStoreData.Values.First(static row => row.PropID == "Prop_5" && row.Id % 3 == 1).Id;
        UserDataManager.instance.UserData.Record.BindFBTimes = 1;
        // The times of the two returns are in seconds: 176,000 is about 48.9 hours and still
        // counts as the second day, while 176,400 is exactly 49 hours and no longer does. A new
        // case needs an arm of its own, because any text without one ends up at the daily award.
        Action record = what switch
        {
            "a film outside the known placements" => static () => Records.OnAdsClosed(EAdsSundrys.None, true, ""),
            "an interstitial" => static () => Records.OnAdsClosed(EAdsSundrys.插屏广告_关卡胜利, true, ""),
            "a team joined" => static () => Records.RecordGroup(GASDK.JoinedTeam, "1", "Bees"),
            "another group joined" => static () => Records.RecordGroup("club", "1", "Bees"),
            "props bought" => () => Records.RecordShopTrade(ERecordSundryType.商店类型_道具商店, ERecordSundryType.货币类型_金币, "Prop_5", "", 1, 1, offer),
            "a trade elsewhere" => () => Records.RecordShopTrade(ERecordSundryType.None, ERecordSundryType.货币类型_金币, "Prop_5", "", 1, 1, offer),
            "a chapter's story" => static () => Records.RecordStory(1203, 12, 1),
            "a story skipped" => static () => Records.RecordFuctionBtnClick(ERecordSundryType.按钮点击_章节剧情_跳过剧情按钮, [12]),
            "a return after 48.9 hours" => static () => Records.RecordLaunchGame(0, 176_000),
            "a return after 49 hours" => static () => Records.RecordLaunchGame(0, 176_400),
            "the first sign-in" => static () => Records.RecordFacebookLogin(true, "rose", ""),
            _ => static () => Records.RecordPropChanged(ERecordSundryType.来源_每日签到奖励),
        };
        record();
        // Compares the whole line, so an additional event fails the test just as a missing one
        // does.
        Assert.Equal(names, Noted());
    }

    /// <summary>
    /// Gives null if no report of this kind has arrived, which the level test relies on.
    /// </summary>
    JsonObject Sent(string kind) => sent.Find(report => (string?)report["id"] == kind)!;

    /// <summary>Returns the events recorded since the game started.</summary>
    string Noted()
    {
        // The game still has the file open for writing, so it must be opened with shared access
        // for both reading and writing.
        using var file = new StreamReader(new FileStream(Path.Combine(game.Folder, "events.txt"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        // Each line is a JSON object of its own. The two names left out here are recorded by the
        // start of the game and would otherwise appear in every result.
        return string.Join(' ', file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => (string?)JsonNode.Parse(line)!["event"]).Where(name => name is not ("launch" or "ru7kzo")));
    }
}
