/*
 * Gives the game one entry point per analytics event and passes the event on to the services in
 * SDKManager.instance.SDKList. Each public method wraps the matching SDKBase method and its
 * arguments in a lambda, and Each logs the event and runs the lambda for one service after
 * another. A service that does not override the method runs the empty one in SDKBase. The list is
 * read anew for every event, so SDKManager.instance must be available whenever something is
 * reported. A new event needs a virtual method in SDKBase and a forwarding method here.
 */
using System.Runtime.CompilerServices;

namespace Hedgerow;

/// <summary>Analytics: forwards every event of the game to all external services. Each service picks those that it needs.</summary>
[AutoCreateOnGameStart(Priority = 20)]
public sealed class RecordManager : SingletonBehaviour<RecordManager>
{
    /// <summary>For events that are recorded every few seconds and would fill the log.</summary>
    const string Unlogged = "";

    public void RecordPreloadAds(EAdsSundrys ads) => Each(sdk => sdk.RecordPreloadAds(ads), Unlogged);

    public void RecordPreloadAdsCallback(EAdsSundrys ads, bool success, string error) =>
        Each(sdk => sdk.RecordPreloadAdsCallback(ads, success, error), Unlogged);

    public void RecordAdsBtnShow(EAdsSundrys ads) => Each(sdk => sdk.RecordAdsBtnShow(ads));

    public void RecordAdsBtnClick(EAdsSundrys ads) => Each(sdk => sdk.RecordAdsBtnClick(ads));

    public void RecordAdsShow(EAdsSundrys ads, bool success, string error) => Each(sdk => sdk.RecordAdsShow(ads, success, error));

    public void RecordAdsClick(EAdsSundrys ads) => Each(sdk => sdk.RecordAdsClick(ads));

    /// <summary>
    /// Both outcomes are forwarded, and the services decide what success means to them: GASDK
    /// writes its "Finish" event either way, while MilestoneSDK and SelfSDK ignore a film closed
    /// without success.
    /// </summary>
    public void OnAdsClosed(EAdsSundrys ads, bool success, string error) => Each(sdk => sdk.OnAdsClosed(ads, success, error));

    public void RecordNewbieGuide(int guideId, string guideName) => Each(sdk => sdk.RecordNewbieGuide(guideId, guideName));

    public void RecordStory(int guideId, int chapterId, int levelId) => Each(sdk => sdk.RecordStory(guideId, chapterId, levelId));

    /// <summary>
    /// The meaning of datas depends on type. For the button that skips a story, GASDK expects the
    /// chapter as an int in first place: 4 gives "Chapter4_skip". With an empty list or another
    /// type in front, that event is not written.
    /// </summary>
    public void RecordFuctionBtnClick(ERecordSundryType type, IReadOnlyList<object> datas) => Each(sdk => sdk.RecordFuctionBtnClick(type, datas));

    /// <summary>
    /// GASDK compares missionType with a fixed text, so the caller must pass exactly that text for
    /// daily tasks to be recorded.
    /// </summary>
    public void RecordMissionEnd(string missionType, int missionId, string missonName, int missionLev) =>
        Each(sdk => sdk.RecordMissionEnd(missionType, missionId, missonName, missionLev));

    public void RecordMissionReward(string missionType, int missionId, string missonName, int missionLev) =>
        Each(sdk => sdk.RecordMissionReward(missionType, missionId, missonName, missionLev));

    public void RecordGroup(string groupType, string groupId, string groupName) => Each(sdk => sdk.RecordGroup(groupType, groupId, groupName));

    public void RecordActivity(int activity_id, string activity_name, string reward_name, int reward_num) =>
        Each(sdk => sdk.RecordActivity(activity_id, activity_name, reward_name, reward_num));

    public void RecordJoinSystem(int system_name, string system_id, string accessory_id, string accessory_name, string result_1, string result_2) =>
        Each(sdk => sdk.RecordJoinSystem(system_name, system_id, accessory_id, accessory_name, result_1, result_2));

    public void RecordSignIn(int day) => Each(sdk => sdk.RecordSignIn(day));

    /// <summary>
    /// The explicit text replaces the method name that Each would log by itself, so the name is
    /// spelled out here and must be kept in step when the method is renamed.
    /// </summary>
    public void RecordLevelStart(int level_id, int remain_energy, int remain_infinit_time) =>
        Each(sdk => sdk.RecordLevelStart(level_id, remain_energy, remain_infinit_time), $"RecordLevelStart, level {level_id}");

    /// <summary>
    /// The level must not be null: its fields are read for the log text before Each starts, outside
    /// World.Guard, so an exception there would reach the caller. All services receive the same
    /// mutable record and should only read it.
    /// </summary>
    public void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level) =>
        Each(sdk => sdk.RecordLevelEnd(endType, level), $"RecordLevelEnd, level {level.level_id} {endType.Describe()} after {level.use_step} moves");

    public void RecordLevelReborn(ERecordSundryType type, int level_id, int reborn_time, int cost_gold) =>
        Each(sdk => sdk.RecordLevelReborn(type, level_id, reborn_time, cost_gold));

    public void RecordOneStarError(int level_id, int target, int result) => Each(sdk => sdk.RecordOneStarError(level_id, target, result));

    public void RecordGainGold(ERecordSundryType sourceType, int count, int remain) => Each(sdk => sdk.RecordGainGold(sourceType, count, remain));

    public void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) =>
        Each(sdk => sdk.RecordConsumeGold(type, count, remain, itemId, itemCount));

    public void RecordGainPetTicket(string from, int count, int remain) => Each(sdk => sdk.RecordGainPetTicket(from, count, remain));

    public void RecordConsumePetTicket(string use_type, int count, int remain) => Each(sdk => sdk.RecordConsumePetTicket(use_type, count, remain));

    public void RecordPropChanged(ERecordSundryType type) => Each(sdk => sdk.RecordPropChanged(type));

    public void RecordGainProp(ERecordSundryType type, string propId, int count, int remain) => Each(sdk => sdk.RecordGainProp(type, propId, count, remain));

    /// <summary>
    /// Here remain comes before count, but in RecordGainProp count comes first. Both are int, so
    /// swapped arguments would compile unnoticed.
    /// </summary>
    public void RecordLevelUseProp(int levelId, string propId, int remain, int count) => Each(sdk => sdk.RecordLevelUseProp(levelId, propId, remain, count));

    public void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) =>
        Each(sdk => sdk.RecordConsumeProp(type, propId, remain, count));

    /// <summary>
    /// For the prop shop, configId must be a key of ConfigPropStoreData, or GASDK writes nothing.
    /// It derives the offer from the row's Id: 5 gives (5 - 1) % 3 + 1 = 2.
    /// </summary>
    public void RecordShopTrade(ERecordSundryType shopType, ERecordSundryType currencyType, string itemType, string itemName, int itemCount,
        int cost, int configId) => Each(sdk => sdk.RecordShopTrade(shopType, currencyType, itemType, itemName, itemCount, cost, configId));

    public void RecordSystemUnlock(ERecordSundryType type) => Each(sdk => sdk.RecordSystemUnlock(type));

    public void RecordEnergyChanged(ERecordSundryType type, int own, int changeCount) => Each(sdk => sdk.RecordEnergyChanged(type, own, changeCount));

    public void RecordLoginSuccess() => Each(static sdk => sdk.RecordLoginSuccess());

    public void RecordContinueDay(int day) => Each(sdk => sdk.RecordContinueDay(day));

    /// <summary>
    /// Services test BindFBTimes == 1 during this call, so the count must already include the new
    /// sign-in.
    /// </summary>
    public void RecordFacebookLogin(bool isSuccess, string userId, string errorMsg) => Each(sdk => sdk.RecordFacebookLogin(isSuccess, userId, errorMsg));

    public void RecordLaunchGame(long firstLaunchTime, long currentLaunchTime) => Each(sdk => sdk.RecordLaunchGame(firstLaunchTime, currentLaunchTime));

    /// <summary>
    /// When a dessert reward is claimed, GASDK takes the first item of datas as an index from zero:
    /// 0 gives "dessert_reward1".
    /// </summary>
    public void RecordSundry(ERecordSundryType type, IReadOnlyList<object> datas) => Each(sdk => sdk.RecordSundry(type, datas));

    /// <summary>Calls all services. If one throws, neither the other services nor the caller are affected.</summary>
    static void Each(Action<SDKBase> record, [CallerMemberName] string report = "")
    {
        // If the caller omits the argument, the compiler fills in the name of the calling method.
        // Passing Unlogged skips only the log line; the services are still called.
        if (report != Unlogged) LogUtil.Log($"Report {report}");
        // The guard is inside the loop, one for each service. A single guard around the loop would
        // let the first exception skip the remaining services.
        foreach (SDKBase sdk in SDKManager.instance.SDKList) World.Guard(() => record(sdk), sdk.GetType().Name);
    }
}
