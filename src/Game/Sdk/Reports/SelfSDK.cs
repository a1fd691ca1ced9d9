namespace Hedgerow;

/// <summary>Analytics for the game's own server: the results of levels, the sources of coins and props, and the films watched.</summary>
public sealed class SelfSDK : SDKBase
{
    static readonly Dictionary<ERecordSundryType, string> Names = new()
    {
        [ERecordSundryType.来源_每日任务奖励] = "daily_task_award",
        [ERecordSundryType.来源_每日签到奖励] = "daily_reward_award",
        [ERecordSundryType.来源_转盘奖励] = "spin_award",
        [ERecordSundryType.来源_星星宝箱] = "starbox_award",
        [ERecordSundryType.来源_关卡宝箱奖励领取] = "levelbox_award",
        [ERecordSundryType.来源_宠物店挂机] = "petshop_pets",
        [ERecordSundryType.来源_宠物店成就] = "petshop_achieve",
        [ERecordSundryType.来源_宠物店广告] = "petshop_ads",
        [ERecordSundryType.来源_道具引导] = "guidesend",
        [ERecordSundryType.来源_体力商店看广告] = "life_ads",
        [ERecordSundryType.来源_关前广告] = "beforelevel_ads",
        [ERecordSundryType.来源_奖牌活动礼包] = "medal_gift",
        [ERecordSundryType.来源_奖牌活动结算奖励] = "medal_pk_gift",
        [ERecordSundryType.来源_新手任务] = "new_task",
        [ERecordSundryType.来源_加入团队] = "jointeam",
        [ERecordSundryType.来源_道具金币购买] = "gold_buy",
        [ERecordSundryType.来源_宠物店装修完成奖励] = "petshop_award",
        [ERecordSundryType.来源_宠物店引导] = "petshop_guide",
        [ERecordSundryType.来源_邮件下发] = "mail_award",
        [ERecordSundryType.来源_关卡获得] = "level",
        [ERecordSundryType.金币消耗_体力商店_购买体力] = "lifefull",
        [ERecordSundryType.金币消耗_复活] = "reborn",
        [ERecordSundryType.金币消耗_创建团队] = "buildteam",
        [ERecordSundryType.复活类型_金币复活] = "reborn_with_gold",
        [ERecordSundryType.复活类型_广告复活] = "reborn_with_ads",
    };

    static readonly Dictionary<EAdsSundrys, string> Places = new()
    {
        [EAdsSundrys.激励广告_复活广告] = "UIOutOfMovesPopup",
        [EAdsSundrys.激励广告_关前广告] = "PreLevelAd",
        [EAdsSundrys.激励广告_体力商店_广告获得体力] = "life_ads",
        [EAdsSundrys.激励广告_转盘广告] = "UIRoulettePopup",
        [EAdsSundrys.激励广告_签到广告] = "WatchAdsToGetDoubleRewards",
        [EAdsSundrys.激励广告_免费礼物_广告获得体力] = "FreeGiftSetModule.FreeLives",
        [EAdsSundrys.激励广告_免费礼物_广告获得金币] = "FreeGiftSetModule.FreeGold",
        [EAdsSundrys.激励广告_任务广告] = "QuestModule",
        [EAdsSundrys.插屏广告_关卡胜利] = "battle_success",
        [EAdsSundrys.插屏广告_关卡胜利_三星] = "battle_success_3star",
        [EAdsSundrys.插屏广告_关卡失败重试界面] = "battle_failed_retry",
    };

    public override void RecordSignIn(int day) => Send("checkin", ("day", day));

    public override void RecordLevelStart(int level_id, int remain_energy, int remain_infinit_time) =>
        SendLevel("level_start", level_id, ("remain_energy", remain_energy), ("remain_infinit_time", remain_infinit_time));

    public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level)
    {
        (string, object)[] time = [("use_time", level.use_time), ("reborn_time", level.reborn_time)],
            steps = [("use_step", level.use_step), ("remain_step", level.remain_step)];
        (string, object)[] goals =
        [
            ("target1_complete", level.target1.Complete), ("target1_total", level.target1.Total),
            ("target2_complete", level.target2.Complete), ("target2_total", level.target2.Total),
            ("target3_complete", level.target3.Complete), ("target3_total", level.target3.Total), ("target4_complete", 0), ("target4_total", 0),
        ];
        if (endType == ERecordSundryType.关卡结束类型_胜利) SendLevel("level_victory", level.level_id,
            [.. time, .. steps, ("star", level.star), ("score", level.score), ("used_helper_count", level.used_helper_count)]);
        else if (endType == ERecordSundryType.关卡结束类型_失败) SendLevel("level_defeat", level.level_id, [.. time, .. goals]);
        else SendLevel("level_quit", level.level_id, [.. time, .. steps, .. goals]);
    }

    public override void RecordLevelReborn(ERecordSundryType type, int level_id, int reborn_time, int cost_gold) =>
        SendLevel("level_reborn", level_id, ("reborn_time", reborn_time), ("reborn_mode", NameOf(type)));

    public override void RecordOneStarError(int level_id, int target, int result) =>
        SendLevel("one_star_score_error", level_id, ("target", target), ("result", result));

    public override void RecordGainGold(ERecordSundryType sourceType, int count, int remain) =>
        Send("gain_gold", ("from", NameOf(sourceType)), ("count", count), ("remain", remain));

    public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) =>
        Send("consume_gold", ("use_type", type == ERecordSundryType.金币消耗_道具商店 ? $"{itemId}={itemCount}" : NameOf(type)), ("count", count), ("remain", remain));

    public override void RecordGainProp(ERecordSundryType type, string propId, int count, int remain) =>
        Send("gain_prop", ("prop_type", propId), ("from", NameOf(type)), ("count", count), ("remain", remain));

    public override void RecordLevelUseProp(int levelId, string propId, int remain, int count) =>
        SendLevel("game_use_item", levelId, ("item_type", propId), ("remain", remain), ("count", count));

    public override void RecordAdsBtnShow(EAdsSundrys ads) => SendFilm(ads, "ad_button_show");

    public override void RecordAdsBtnClick(EAdsSundrys ads) => SendFilm(ads, "ad_button_click");

    public override void RecordAdsShow(EAdsSundrys ads, bool success, string error) => SendFilm(ads, "ad_video_start");

    public override void OnAdsClosed(EAdsSundrys ads, bool success, string error)
    {
        if (success) SendFilm(ads, "ad_video_success");
    }

    static string NameOf(ERecordSundryType type) => Names.GetValueOrDefault(type, "");

    static void SendFilm(EAdsSundrys ads, string action) => Send("ad_tj",
        ("video_type", ads is > EAdsSundrys.None and < EAdsSundrys.插屏广告 ? "video" : "x_video"),
        ("video_pt", Places.GetValueOrDefault(ads, "")), ("video_action", action), ("continue_play_count", 1));

    static void SendLevel(string kind, int level, params ReadOnlySpan<(string, object)> members) =>
        Send(kind, [("level_id", level), ("level_type", CommonHelper.GetLevelType(level)),
            ("level_ver", CommonHelper.GetLevelVersion()), ("level_ab", "a"), .. members]);

    /// <summary>Sends an event without waiting for the reply. Events that can't be sent now are dropped.</summary>
    static void Send(string kind, params ReadOnlySpan<(string Name, object Value)> members)
    {
        if (!HttpWrapper.instance.Exists() || HttpWrapper.instance.GetProtoUrl("background_log") is null) return;
        var more = new Dictionary<string, object?>();
        foreach ((string name, object value) in members) more[name] = value;
        HttpWrapper.instance.HttpRequest(new Proto_RecordReq { id = kind, More = more });
    }
}
