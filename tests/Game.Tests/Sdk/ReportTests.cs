/*
 * Checks what RecordManager and UserDataManager report, both to a server and to a local events
 * file. The constructor enables reports, puts a TestServer in place of the HTTP transport and
 * waits for routing; the server then collects each background_log request in the sent list. Tests
 * trigger records, wait for sent to reach the expected count where the server matters, and read
 * the file through Noted.
 */
using System.Text.Json.Nodes;

namespace Hedgerow.Tests;

public sealed class ReportTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<JsonObject> sent = [];

    public ReportTests()
    {
        GameConfig.Current.EnableReports = true;
        game.GoHome(passed: 20);
        var server = new TestServer(game);
        GameManager.instance.Http.Transport = server;
        server.Answers["get_router"] = _ => new Proto_GetRouterResp { status = 0, router_list = [new("background_log", "test/background_log")] };
        server.Answers["background_log"] = request =>
        {
            // Guards the list against answers that run at the same time.
            lock (sent) sent.Add(request);
            return new ProtoResponseBase { status = 0 };
        };
        HttpWrapper.instance.UseServer("test/get_router");
        // Reports need this address, so no test starts before the router's answer has been taken
        // in.
        game.RunUntil(() => HttpWrapper.instance.GetProtoUrl("background_log") is not null);
    }

    static RecordManager Records => RecordManager.instance;

    public void Dispose()
    {
        // The setting lives in the shared GameConfig.Current and would otherwise stay on for later
        // tests.
        GameConfig.Current.EnableReports = false;
        game.Dispose();
    }

    [Fact]
    public void A_level_is_reported_to_the_server_and_to_a_local_file()
    {
        Records.RecordLevelStart(10, 4, 0);
        Records.RecordLevelEnd(ERecordSundryType.关卡结束类型_胜利, new LevelEndRecord { level_id = 10, star = 3, score = 900 });
        Records.RecordLevelEnd(ERecordSundryType.关卡结束类型_失败, new LevelEndRecord { level_id = 11, target1 = (2, 5) });
        UserDataManager.instance.ChangeGold(-100, ERecordSundryType.金币消耗_道具商店, "Prop_5", 3, isBroadcastMessage: false);
        game.RunUntil(() => sent.Count == 4);

        // Reports are looked up by id, so their order of arrival doesn't matter. The target (2, 5)
        // gives a total of 5, and the item with its count becomes "Prop_5=3".
        Assert.Equal((4, 3, 5, "Prop_5=3"), ((int)Sent("level_start")["remain_energy"]!, (int)Sent("level_victory")["star"]!,
            (int)Sent("level_defeat")["target1_total"]!, (string?)Sent("consume_gold")["use_type"]));
        Assert.Equal("start complete completelevel10 levelup fail LevelBuff_get usecoins", Noted());
    }

    [Theory]
    [InlineData("Prop_5", -1, ERecordSundryType.道具消耗_关内道具使用, "LevelBuff_use")]
    [InlineData("Energy", 1, ERecordSundryType.体力获得_体力商店_体力广告, "lives_shop_ads")]
    [InlineData("Gold", -100, ERecordSundryType.金币消耗_复活, "LevelBuff_goon")]
    public void Gains_and_expenses_are_recorded_once(string item, int count, ERecordSundryType reason, string name)
    {
        UserDataManager.instance.UserData.PropData.Props["Prop_5"] = new Prop { Id = "Prop_5", Count = 3 };
        // Makes room for the case that gains one life.
        UserDataManager.instance.ChangeEnergy(-2, ERecordSundryType.None, isBroadcastMessage: false);
        UserDataManager.instance.ChangePropCount(item, count, reason, isBroadcastMessage: false);
        // Fails if the name is missing or repeated, but tolerates other events beside it.
        Assert.Single(Noted().Split(' '), name);
    }

    [Fact]
    public void Films_are_reported_with_their_placement_and_result()
    {
        Records.RecordAdsBtnClick(EAdsSundrys.激励广告_复活广告);
        Records.OnAdsClosed(EAdsSundrys.激励广告_复活广告, false, "");
        Records.OnAdsClosed(EAdsSundrys.激励广告_复活广告, true, "");
        // Three calls give only two server reports: the click and the successful close. The file
        // notes RewardVideo2Finish for both closes, but the reward events once.
        game.RunUntil(() => sent.Count == 2);
        Assert.Equal(["ad_button_click", "ad_video_success"], sent.Select(report => (string?)report["video_action"]).Order());
        Assert.Equal("RewardVideo2Click RewardVideo2Finish RewardVideo2Finish rewardads rebornads", Noted());
    }

    /// <summary>
    /// Returns null when no report has that id, so indexing the result then throws.
    /// </summary>
    JsonObject Sent(string kind) => sent.Find(report => (string?)report["id"] == kind)!;

    /// <summary>Returns the events recorded since the game started.</summary>
    string Noted()
    {
        // Sharing for read and write lets the file open while the game still holds it for writing.
        using var file = new StreamReader(new FileStream(Path.Combine(game.Folder, "events.txt"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return string.Join(' ', file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => (string?)JsonNode.Parse(line)!["event"]).Where(name => name != "launch"));
    }
}
