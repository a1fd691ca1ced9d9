namespace Hedgerow;

/// <summary>Analytics: counts what players do, by level and by button.
/// Many event names are in the table <see cref="ConfigGameAnalytics"/>, so that they can change without changing the code.</summary>
public sealed class GASDK : SDKBase
{
    /// <summary>The kind of group event that is recorded when the player joins a team.</summary>
    public const string JoinedTeam = "加入团队";

    /// <summary>The kind of mission events that are recorded.</summary>
    const string DailyTask = "每日任务";

    /// <summary>The numbers of rewarded films in event names.</summary>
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

    /// <summary>Event types whose names are in the table.</summary>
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

    /// <summary>Same as above, for events that include the highest passed level or, in <see cref="NextKinds"/>, the next level.</summary>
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

    /// <summary>Events that end with the number of days on which the player has signed in without a break.</summary>
    static readonly Dictionary<ERecordSundryType, string> SignIns = new()
    {
        [ERecordSundryType.来源_每日签到奖励] = "normalsign",
        [ERecordSundryType.来源_每日签到奖励_观看广告后] = "doublesign",
    };

    static UserData Player => UserDataManager.instance.UserData;

    public override void RecordAdsBtnClick(EAdsSundrys ads) => RecordFilm(ads, "Click");

    public override void OnAdsClosed(EAdsSundrys ads, bool success, string error) => RecordFilm(ads, "Finish");

    public override void RecordNewbieGuide(int guideId, string guideName) => DoRecordWithEventType("Guide", $"{guideId}");

    public override void RecordStory(int guideId, int chapterId, int levelId)
    {
        DoRecordWithEventId($"Chapter_{chapterId}_{guideId % 100 + 1}");
        DoRecordWithEventType("Story", $"{guideId}");
    }

    public override void RecordFuctionBtnClick(ERecordSundryType type, IReadOnlyList<object> datas)
    {
        Record(type);
        if (type == ERecordSundryType.按钮点击_章节剧情_跳过剧情按钮 && datas is [int chapter, ..]) DoRecordWithEventId($"Chapter{chapter}_skip");
    }

    public override void RecordMissionEnd(string missionType, int missionId, string missonName, int missionLev)
    {
        if (missionType == DailyTask) DoRecordWithEventType($"ConfigTask_{missionId}");
    }

    public override void RecordMissionReward(string missionType, int missionId, string missonName, int missionLev)
    {
        if (missionType == DailyTask) DoRecordWithEventType($"ConfigTaskLiveness_{missionId}");
    }

    public override void RecordGroup(string groupType, string groupId, string groupName)
    {
        if (groupType == JoinedTeam) DoRecordWithEventId("join_team");
    }

    public override void RecordLevelStart(int level_id, int remain_energy, int remain_infinit_time)
    {
        DoRecordWithEventType("LevelStart", $"{level_id}");
        if (TimedEvents.instance.WinStreak.IsOn) EventFile.Write($"soar_high{MemoryHelper.GetContinuousVictoryTimes()}");
        EventFile.Write("start", ("level", level_id));
    }

    public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level)
    {
        bool isWon = endType == ERecordSundryType.关卡结束类型_胜利;
        if (isWon) DoRecordWithEventType("LevelVictory", $"{level.level_id}");
        EventFile.Write(isWon ? "complete" : "fail", ("level", level.level_id), ("star", level.star), ("score", level.score));
    }

    public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) => Record(type);

    public override void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) => Record(type);

    public override void RecordPropChanged(ERecordSundryType type)
    {
        if (SignIns.TryGetValue(type, out string? name)) DoRecordWithEventId($"{name}{MemoryHelper.GetDailySignContinueDays()}");
        // Lives and used props have events of their own.
        else if (type < ERecordSundryType.道具消耗_关前道具使用) Record(type);
    }

    public override void RecordEnergyChanged(ERecordSundryType type, int own, int changeCount)
    {
        // Lives from awards are already recorded with the award.
        if (type > ERecordSundryType.道具消耗_关内道具使用) Record(type);
    }

    public override void RecordShopTrade(ERecordSundryType shopType, ERecordSundryType currencyType,
        string itemType, string itemName, int itemCount, int cost, int configId)
    {
        // The table has three consecutive offers for each prop.
        if (shopType == ERecordSundryType.商店类型_道具商店 && ConfigUtil.ConfigPropStoreData.TryGetValue(configId, out ConfigPropStore? row))
            EventFile.Write($"get_{row.PropID}_{(row.Id - 1) % 3 + 1}");
    }

    public override void RecordSundry(ERecordSundryType type, IReadOnlyList<object> datas)
    {
        if (type == ERecordSundryType.杂项统计_甜品店_进度领取 && datas is [int box, ..]) EventFile.Write($"dessert_reward{box + 1}");
        else Record(type);
    }

    protected override void Created() => _isInitialized = true;

    static void RecordFilm(EAdsSundrys ads, string step)
    {
        if (Films.TryGetValue(ads, out int number)) EventFile.Write($"RewardVideo{number}{step}");
    }

    static void Record(ERecordSundryType type)
    {
        if (Names.TryGetValue(type, out string? name)) EventFile.Write(name);
        else if (Kinds.TryGetValue(type, out string? kind)) DoRecordWithEventType(kind);
        else if (PassedKinds.TryGetValue(type, out kind)) DoRecordWithEventType(kind, $"{Player.MaxPassLevelId}");
        else if (NextKinds.TryGetValue(type, out kind)) DoRecordWithEventType(kind, $"{Player.MaxUnlockLevelId}");
    }

    /// <summary>Records the event that the table lists for a type and parameter, if there is one.</summary>
    static void DoRecordWithEventType(string eventType, string args = "") => DoRecordWithEventId(FindEventId(eventType, args));

    /// <summary>Records an event by its name. An empty name is ignored.</summary>
    static void DoRecordWithEventId(string eventId)
    {
        if (eventId.Length > 0) EventFile.Write(eventId);
    }
}
