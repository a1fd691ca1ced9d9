/*
 * Turns game events into request objects and sends them to the server through HttpWrapper. The
 * overrides fill in what is specific to an event, translating enum members into the server's words
 * with the two tables. Reports about a level pass through the DoRecord overload that adds the
 * level's data, and then, like the others, through the one that sends. Nothing is queued or kept
 * here, so a report that can't be sent at that moment is lost.
 */
namespace Hedgerow;

/// <summary>Analytics for the game's own server: the results of levels, the sources of coins and props, and the films watched.</summary>
public sealed class SelfSDK : SDKBase
{
    /// <summary>
    /// One table serves sources, ways to spend coins and ways to continue, because GetRecordStr
    /// looks up all of them. The texts go into the reports as they are, so changing one changes
    /// what the server receives. A member that is not listed still produces a report, with an empty
    /// text.
    /// </summary>
    static readonly Dictionary<ERecordSundryType, string> RecordNames = new()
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

    /// <summary>
    /// Sent unchanged as video_pt. A film that is missing here is still reported, but with an empty
    /// placement.
    /// </summary>
    static readonly Dictionary<EAdsSundrys, string> Placements = new()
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

    /// <summary>
    /// Not tied to a level, so this uses the overload that adds no level data.
    /// </summary>
    public override void RecordSignIn(int day) => DoRecord(new Proto_RecordSignInReq { day = day });

    public override void RecordLevelStart(int level_id, int remain_energy, int remain_infinit_time) =>
        DoRecord(new Proto_RecordLevelStartReq { remain_energy = remain_energy, remain_infinit_time = remain_infinit_time }, level_id);

    public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level)
    {
        // Each outcome has its own request type. A victory carries stars, score and moves but no
        // goals; a defeat carries goals but no moves; an unfinished level carries both moves and
        // goals. Any other endType sends nothing.
        if (endType == ERecordSundryType.关卡结束类型_胜利) DoRecord(new Proto_RecordLevelVictoryReq
        {
            star = level.star, score = level.score, use_time = level.use_time, reborn_time = level.reborn_time,
            use_step = level.use_step, remain_step = level.remain_step, used_helper_count = level.used_helper_count,
        }, level.level_id);
        else if (endType == ERecordSundryType.关卡结束类型_失败) RecordGoals(new Proto_RecordLevelDefeatReq(), level);
        else if (endType == ERecordSundryType.关卡结束类型_未完成)
            RecordGoals(new Proto_RecordLevelQuitReq { use_step = level.use_step, remain_step = level.remain_step }, level);
    }

    /// <summary>
    /// The way of continuing is looked up in RecordNames: 复活类型_金币复活 gives "reborn_with_gold". The
    /// price in cost_gold is not part of this report.
    /// </summary>
    public override void RecordLevelReborn(ERecordSundryType type, int level_id, int reborn_time, int cost_gold) =>
        DoRecord(new Proto_RecordLevelRebornReq { reborn_time = reborn_time, reborn_mode = GetRecordStr(type) }, level_id);

    public override void RecordOneStarError(int level_id, int target, int result) =>
        DoRecord(new Proto_RecordOneStarErrorReq { target = target, result = result }, level_id);

    public override void RecordGainGold(ERecordSundryType sourceType, int count, int remain) =>
        DoRecord(new Proto_RecordGainGoldReq { from = GetRecordStr(sourceType), count = count, remain = remain });

    /// <summary>
    /// The item matters only for 金币消耗_道具商店, where GetRecordStr builds the text instead of looking
    /// it up: item "7" bought 3 times gives "7=3". For other types both item arguments are ignored.
    /// </summary>
    public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) =>
        DoRecord(new Proto_RecordConsumeGoldReq { use_type = GetRecordStr(type, itemId, itemCount), count = count, remain = remain });

    public override void RecordGainProp(ERecordSundryType type, string propId, int count, int remain) =>
        DoRecord(new Proto_RecordGainPropReq { prop_type = propId, from = GetRecordStr(type), count = count, remain = remain });

    public override void RecordLevelUseProp(int levelId, string propId, int remain, int count) =>
        DoRecord(new Proto_RecordGameUsePropReq { item_type = propId, remain = remain, count = count }, levelId);

    public override void RecordAdsBtnShow(EAdsSundrys ads) => RecordAds(ads, "ad_button_show");

    public override void RecordAdsBtnClick(EAdsSundrys ads) => RecordAds(ads, "ad_button_click");

    public override void RecordAdsShow(EAdsSundrys ads, bool success, string error) => RecordAds(ads, "ad_video_start");

    public override void OnAdsClosed(EAdsSundrys ads, bool success, string error)
    {
        // A film closed without success sends nothing here, so its earlier "ad_video_start" report
        // has no "ad_video_success" to match.
        if (success) RecordAds(ads, "ad_video_success");
    }

    /// <summary>The name of a source of items, a way to spend coins, or a way to continue a level; empty if it has none.</summary>
    static string GetRecordStr(ERecordSundryType type, string itemId = "", int itemCount = 0) =>
        type == ERecordSundryType.金币消耗_道具商店 ? $"{itemId}={itemCount}" : RecordNames.GetValueOrDefault(type, "");

    static string GetAdsPosStr(EAdsSundrys ads) => Placements.GetValueOrDefault(ads, "");

    /// <summary>
    /// Anything outside the enum range that IsRewarded tests becomes "x_video", so the order of the
    /// members of EAdsSundrys matters.
    /// </summary>
    static string GetAdsTypeStr(EAdsSundrys ads) => ads.IsRewarded() ? "video" : "x_video";

    static void RecordAds(EAdsSundrys ads, string action) =>
        DoRecord(new Proto_RecordPlayAdsReq { video_type = GetAdsTypeStr(ads), video_pt = GetAdsPosStr(ads), video_action = action });

    /// <summary>
    /// Adds what defeats and unfinished levels have in common; fields of only one of them, such as
    /// use_step, must be set by the caller. Each pair is split into two fields: a target1 of (3,
    /// 10) gives target1_complete = 3 and target1_total = 10. Goals that the level lacks are sent
    /// as zeros.
    /// </summary>
    static void RecordGoals(ProtoLevelGoalsRecordReq report, LevelEndRecord level)
    {
        (report.use_time, report.reborn_time) = (level.use_time, level.reborn_time);
        (report.target1_complete, report.target1_total) = level.target1;
        (report.target2_complete, report.target2_total) = level.target2;
        (report.target3_complete, report.target3_total) = level.target3;
        DoRecord(report, level.level_id);
    }

    /// <summary>
    /// Completes a report about a level. The level type is derived from the number, while the
    /// version is whatever CommonHelper returns at this moment. Callers need not set these three
    /// fields, since they are overwritten here.
    /// </summary>
    static void DoRecord(ProtoLevelRecordReq report, int level)
    {
        (report.level_id, report.level_type, report.level_ver) = (level, CommonHelper.GetLevelType(level), CommonHelper.GetLevelVersion());
        // The level data must be set before this call, which hands the report over for sending.
        DoRecord(report);
    }

    /// <summary>Sends a report without waiting for the reply. Reports that can't be sent now are dropped.</summary>
    static void DoRecord(ProtoRecordBaseReq report)
    {
        // The order of the tests matters: && stops when the wrapper does not exist, so GetProtoUrl
        // is not called on it. A report whose ProtoId has no URL is dropped as well.
        if (HttpWrapper.instance.Exists() && HttpWrapper.instance.GetProtoUrl(report.ProtoId) is not null) HttpWrapper.instance.HttpRequest(report);
    }
}
