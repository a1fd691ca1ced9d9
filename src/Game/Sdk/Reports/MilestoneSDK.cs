/*
 * Turns selected game events into names and writes each with EventFile.Write, without further
 * values. RecordManager calls the overrides; events not overridden here end in the empty methods
 * of SDKBase. The class keeps no record of what it has written, so an event that is reported twice
 * is written twice.
 */
namespace Hedgerow;

/// <summary>App analytics: the few events that show whether players return, progress and spend.</summary>
public sealed class MilestoneSDK : SDKBase
{
    static readonly int[] Levels = [1, 10, 20, 30, 70, 100, 200, 300, 400, 500, 600, 700];

    static readonly Dictionary<EAdsSundrys, string> Films = new()
    {
        [EAdsSundrys.激励广告_复活广告] = "rebornads",
        [EAdsSundrys.激励广告_关前广告] = "beforelevelads",
        [EAdsSundrys.激励广告_转盘广告] = "spinads",
        [EAdsSundrys.激励广告_免费礼物_广告获得体力] = "freelivesads",
        [EAdsSundrys.激励广告_免费礼物_广告获得金币] = "freegiftads",
    };

    public override void OnAdsClosed(EAdsSundrys ads, bool success, string error)
    {
        if (!success) return;
        // The three tests are independent, so one film can write two names: a general one such as
        // "rewardads", then its own from Films if it is listed there.
        if (ads.IsRewarded()) EventFile.Write("rewardads");
        if (ads.IsInterstitial()) EventFile.Write("interads");
        if (Films.TryGetValue(ads, out string? name)) EventFile.Write(name);
    }

    public override void RecordLevelEnd(ERecordSundryType endType, LevelEndRecord level)
    {
        if (endType != ERecordSundryType.关卡结束类型_胜利) return;
        // Winning level 10 writes "completelevel10" and then "levelup"; winning level 11 writes
        // only "levelup".
        if (Levels.Contains(level.level_id)) EventFile.Write($"completelevel{level.level_id}");
        EventFile.Write("levelup");
    }

    public override void RecordLevelReborn(ERecordSundryType type, int level_id, int reborn_time, int cost_gold)
    {
        EventFile.Write("reborn");
        if (type == ERecordSundryType.复活类型_金币复活) EventFile.Write("rebornusecoins");
    }

    public override void RecordConsumeGold(ERecordSundryType type, int count, int remain, string itemId, int itemCount) => EventFile.Write("usecoins");

    public override void RecordConsumeProp(ERecordSundryType type, string propId, int remain, int count) => EventFile.Write("useitems");

    public override void RecordFacebookLogin(bool isSuccess, string userId, string errorMsg)
    {
        if (IsFirstSignIn(isSuccess)) EventFile.Write("connectfb");
    }

    public override void RecordLaunchGame(long firstLaunchTime, long currentLaunchTime)
    {
        EventFile.Write("launch");
        // IsNextDay counts whole hours from 24 to 48, so the gap may be 86,400 to 176,399 seconds.
        if (IsNextDay(firstLaunchTime, currentLaunchTime)) EventFile.Write("firstopenlaunch2d");
    }
}
