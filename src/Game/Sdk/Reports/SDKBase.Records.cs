namespace Hedgerow;

/// <summary>All analytics events. The wrapper of a service overrides those that its service needs.</summary>
public abstract partial class SDKBase
{
    public virtual void RecordPreloadAds(EAdsSundrys ads) { }

    public virtual void RecordPreloadAdsCallback(EAdsSundrys ads, bool success, string error) { }

    public virtual void RecordAdsBtnShow(EAdsSundrys ads) { }

    public virtual void RecordAdsBtnClick(EAdsSundrys ads) { }

    public virtual void RecordAdsShow(EAdsSundrys ads, bool success, string error) { }

    public virtual void RecordAdsClick(EAdsSundrys ads) { }

    /// <summary>For rewarded films, <paramref name="success"/> tells whether the reward was earned.</summary>
    public virtual void OnAdsClosed(EAdsSundrys ads, bool success, string error) { }

    public virtual void RecordNewbieGuide(int guideId, string guideName) { }

    public virtual void RecordStory(int guideId, int chapterId, int levelId) { }

    /// <summary>A button was pressed.</summary>
    public virtual void RecordFuctionBtnClick(ERecordSundryType type, IReadOnlyList<object> datas) { }

    public virtual void RecordMissionEnd(string missionType, int missionId, string missonName, int missionLev) { }

    public virtual void RecordMissionReward(string missionType, int missionId, string missonName, int missionLev) { }

    /// <summary>The player has joined a team.</summary>
    public virtual void RecordGroup(string groupType, string groupId, string groupName) { }

    public virtual void RecordActivity(int activity_id, string activity_name, string reward_name, int reward_num) { }

    public virtual void RecordJoinSystem(int system_name, string system_id, string accessory_id, string accessory_name, string result_1, string result_2) { }

    public virtual void RecordSignIn(int day) { }

    public virtual void RecordLevelStart(int level_id, int remain_energy, int remain_infinit_time) { }

    public virtual void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level) { }

    /// <summary>The player continues a lost level.</summary>
    public virtual void RecordLevelReborn(ERecordSundryType type, int level_id, int reborn_time, int cost_gold) { }

    /// <summary>A level was won without earning a star.</summary>
    public virtual void RecordOneStarError(int level_id, int target, int result) { }

    public virtual void RecordGainGold(ERecordSundryType sourceType, int count, int remain) { }

    public virtual void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) { }

    public virtual void RecordGainPetTicket(string from, int count, int remain) { }

    public virtual void RecordConsumePetTicket(string use_type, int count, int remain) { }

    public virtual void RecordPropChanged(ERecordSundryType type) { }

    public virtual void RecordGainProp(ERecordSundryType type, string propId, int count, int remain) { }

    public virtual void RecordLevelUseProp(int levelId, string propId, int remain, int count) { }

    public virtual void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) { }

    public virtual void RecordShopTrade(ERecordSundryType shopType, ERecordSundryType currencyType,
        string itemType, string itemName, int itemCount, int cost, int configId)
    { }

    public virtual void RecordSystemUnlock(ERecordSundryType type) { }

    public virtual void RecordEnergyChanged(ERecordSundryType type, int own, int changeCount) { }

    public virtual void RecordLoginSuccess() { }

    public virtual void RecordContinueDay(int day) { }

    public virtual void RecordFacebookLogin(bool isSuccess, string userId, string errorMsg) { }

    public virtual void RecordLaunchGame(long firstLaunchTime, long currentLaunchTime) { }

    /// <summary>Any other statistics.</summary>
    public virtual void RecordSundry(ERecordSundryType type, IReadOnlyList<object> datas) { }

    /// <summary>The name that the table <see cref="ConfigGameAnalytics"/> gives an event; empty if it does not list the event.</summary>
    protected static string FindEventId(string eventType, string args = "") =>
        ConfigUtil.ConfigGameAnalyticsData.Values.FirstOrDefault(row => row.EventType == eventType && row.TriggerParameters == args)?.EventId ?? "";

    /// <summary>Whether the player returns on the day after the first launch. The times are in seconds.</summary>
    protected static bool IsNextDay(long firstLaunchTime, long currentLaunchTime) =>
        (currentLaunchTime - firstLaunchTime) / TimeSpan.SecondsPerHour is >= 24 and <= 48;

    /// <summary>Whether the player has just signed in to an account for the first time.</summary>
    protected static bool IsFirstSignIn(bool isSuccess) => isSuccess && UserDataManager.instance.UserData.Record.BindFBTimes == 1;
}
