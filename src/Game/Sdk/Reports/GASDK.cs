using System.Globalization;

namespace Hedgerow;

/// <summary>Analytics: counts what players do, level by level and button by button.
/// Many names stand in the table of reports, so that they can change without the game.</summary>
public sealed class GASDK : SDKBase
{
    /// <summary>How the films for rewards are numbered there.</summary>
    static readonly Dictionary<EAdsSundrys, int> Films = new()
    {
        [EAdsSundrys.激励广告_关前广告] = 1,
        [EAdsSundrys.激励广告_复活广告] = 2,
        [EAdsSundrys.激励广告_体力商店_广告获得体力] = 3,
        [EAdsSundrys.激励广告_转盘广告] = 4,
        [EAdsSundrys.激励广告_签到广告] = 5,
        [EAdsSundrys.激励广告_免费礼物_广告获得体力] = 6,
        [EAdsSundrys.激励广告_免费礼物_广告获得金币] = 7,
    };

    static readonly Dictionary<ERecordSundryType, string> Names = new()
    {
        [ERecordSundryType.体力获得_体力商店_金币购买] = "lives_shop_coin",
        [ERecordSundryType.体力获得_体力商店_体力广告] = "lives_shop_ads",
        [ERecordSundryType.金币消耗_体力商店_购买体力] = "get_lives_icon",
        [ERecordSundryType.金币消耗_复活] = "LevelBuff_goon",
        [ERecordSundryType.金币消耗_道具商店] = "LevelBuff_get",
        [ERecordSundryType.道具消耗_关内道具使用] = "LevelBuff_use",
        [ERecordSundryType.按钮点击_团队_发送消息按钮] = "speak_team",
        [ERecordSundryType.杂项统计_团队_创建团队成功] = "create_team",
        [ERecordSundryType.杂项统计_团队_退出团队成功] = "out_team",
        [ERecordSundryType.杂项统计_团队_赠送体力] = "give_lives",
        [ERecordSundryType.杂项统计_邮件_获得团队赠送的体力] = "get_lives",
        [ERecordSundryType.杂项统计_战斗_选中道具] = "LevelBuff_carry",
        [ERecordSundryType.杂项统计_甜品店_甜品制作] = "dessert_make",
    };

    /// <summary>Kinds of events that have their names in the table.</summary>
    static readonly Dictionary<ERecordSundryType, string> Kinds = new()
    {
        [ERecordSundryType.按钮点击_隐私条款_确定按钮] = "PrivacyPolicyPopupClosed",
        [ERecordSundryType.按钮点击_游戏开始_开始游戏按钮] = "GameStart",
        [ERecordSundryType.按钮点击_星星宝箱_解锁按钮] = "StarChestUnlockedClosed",
        [ERecordSundryType.按钮点击_登陆_Facebook登陆] = "GameSave",
        [ERecordSundryType.来源_转盘奖励] = "Turntable",
        [ERecordSundryType.来源_星星宝箱] = "StarBoxReward",
        [ERecordSundryType.来源_免费礼物_超值大礼] = "FreeGiftBoxReward",
    };

    /// <summary>The same for those that are told with the highest level that is passed, or the next one.</summary>
    static readonly Dictionary<ERecordSundryType, string> PassedKinds = new()
    {
        [ERecordSundryType.按钮点击_五星好评界面_关闭按钮] = "ConfigCommentGuide_Close",
        [ERecordSundryType.按钮点击_五星好评界面_评论按钮] = "ConfigCommentGuide_Goto",
        [ERecordSundryType.按钮点击_章节剧情_跳过剧情按钮] = "SkipStoryClicked",
        [ERecordSundryType.来源_关卡宝箱奖励领取] = "LevelChestUnlockedClosed",
    };

    static readonly Dictionary<ERecordSundryType, string> NextKinds = new()
    {
        [ERecordSundryType.按钮点击_主界面_关卡入口按钮] = "LevelStartButtonClicked",
        [ERecordSundryType.按钮点击_消除引导_跳过引导按钮] = "ConfigNoviceGuide",
    };

    static UserData Player => UserDataManager.instance.UserData;

    public override void RecordAdsBtnClick(EAdsSundrys ads) => TellFilm(ads, "Click");

    public override void OnAdsClosed(EAdsSundrys ads, bool success, string error) => TellFilm(ads, "Finish");

    public override void RecordNewbieGuide(int guideId, string guideName) => TellKind("Guide", guideId);

    public override void RecordFuctionBtnClick(ERecordSundryType type, IReadOnlyList<object> datas) => Tell(type);

    public override void RecordGroup(string groupType, string groupId, string groupName) => EventFile.Write("join_team");

    public override void RecordLevelStart(int level_id, int remain_energy, int remain_infinit_time)
    {
        TellKind("LevelStart", level_id);
        if (TimedEvents.instance.WinStreak.IsOn) EventFile.Write($"soar_high{MemoryHelper.GetContinuousVictoryTimes()}");
        EventFile.Write("start", ("level", level_id));
    }

    public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level)
    {
        bool isWon = endType == ERecordSundryType.关卡结束类型_胜利;
        if (isWon) TellKind("LevelVictory", level.level_id);
        EventFile.Write(isWon ? "complete" : "fail", ("level", level.level_id), ("star", level.star), ("score", level.score));
    }

    public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) => Tell(type);

    public override void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) => Tell(type);

    public override void RecordPropChanged(ERecordSundryType type)
    {
        // Lives, and what is spent, have been told by a report of their own.
        if (type < ERecordSundryType.道具消耗_关前道具使用) Tell(type);
    }

    public override void RecordEnergyChanged(ERecordSundryType type, int own, int changeCount) => Tell(type);

    public override void RecordShopTrade(ERecordSundryType shopType, ERecordSundryType currencyType,
        string itemType, string itemName, int itemCount, int cost, int configId)
    {
        // Each prop has three offers in a row.
        if (ConfigUtil.ConfigPropStoreData.TryGetValue(configId, out ConfigPropStore? row)) EventFile.Write($"get_{row.PropID}_{(row.Id - 1) % 3 + 1}");
    }

    public override void RecordSundry(ERecordSundryType type, IReadOnlyList<object> datas)
    {
        if (type == ERecordSundryType.杂项统计_甜品店_进度领取 && datas is [int box, ..]) EventFile.Write($"dessert_reward{box + 1}");
        else Tell(type);
    }

    static void TellFilm(EAdsSundrys ads, string step)
    {
        if (Films.TryGetValue(ads, out int number)) EventFile.Write($"RewardVideo{number}{step}");
    }

    static void Tell(ERecordSundryType type)
    {
        if (Names.TryGetValue(type, out string? name)) EventFile.Write(name);
        else if (Kinds.TryGetValue(type, out string? kind)) TellKind(kind);
        else if (PassedKinds.TryGetValue(type, out kind)) TellKind(kind, Player.MaxPassLevelId);
        else if (NextKinds.TryGetValue(type, out kind)) TellKind(kind, Player.MaxUnlockLevelId);
    }

    /// <summary>Tells what the table calls a kind of event with its number, if it stands there.</summary>
    static void TellKind(string kind, int? number = null)
    {
        string parameter = number?.ToString(CultureInfo.InvariantCulture) ?? "";
        if (ConfigUtil.ConfigGameAnalyticsData.Values.FirstOrDefault(row => row.EventType == kind && row.TriggerParameters == parameter) is { } found)
            EventFile.Write(found.EventId);
    }
}
