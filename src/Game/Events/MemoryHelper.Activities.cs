namespace Hedgerow;

/// <summary>Settings stored by events.</summary>
public static partial class MemoryHelper
{
    /// <summary>The last run of an event whose introduction the player has seen, or -1.</summary>
    public static int GetExplainedRun(EActivityType type) => GetInt($"Explained_{type}", otherwise: -1);

    public static void SetExplainedRun(EActivityType type, int cycling) => SetValue($"Explained_{type}", cycling);

    public static int GetMedalActivityGetMedalCount() => GetInt("MedalActivityGetMedalCount");

    public static void SetMedalActivityGetMedalCount(int count) => SetValue("MedalActivityGetMedalCount", count);

    /// <summary>Whether the player has yet to be told that a medal cup ended without their medals.</summary>
    public static bool GetMissedMedalNotice() => GetBool("MissedMedalNotice");

    public static void SetMissedMedalNotice(bool isDue) => SetValue("MissedMedalNotice", isDue);

    /// <summary>The first run of the medal cup that the player could join, or the largest number if there was none yet.</summary>
    public static int GetFirstMedalCup() => GetInt("FirstMedalCup", otherwise: int.MaxValue);

    public static void SetFirstMedalCup(int cycling) => SetValue("FirstMedalCup", cycling);

    /// <summary>The last run of the medal cup that the player has joined, or -1.</summary>
    public static int GetJoinMedalActivityCycling() => GetInt("JoinMedalActivityCycling", otherwise: -1);

    public static void SetJoinMedalActivityCycling(int cycling) => SetValue("JoinMedalActivityCycling", cycling);

    /// <summary>The last run of the medal cup whose award for joining was claimed, or -1.</summary>
    public static int GetMedalActivityClaimJoinAwardCycling() => GetInt("MedalActivityClaimJoinAwardCycling", otherwise: -1);

    public static void SetMedalActivityClaimJoinAwardCycling(int cycling) => SetValue("MedalActivityClaimJoinAwardCycling", cycling);

    /// <summary>Whether the current level counts for the medal cup.</summary>
    public static bool GetMedalActivityIntoBattleIsInMatch() => GetBool("MedalActivityIntoBattleIsInMatch");

    public static void SetMedalActivityIntoBattleIsInMatch(bool isTrue) => SetValue("MedalActivityIntoBattleIsInMatch", isTrue);

    public static int GetMedalActivityIntoBattleTimes() => GetInt("MedalActivityIntoBattleTimes");

    public static void SetMedalActivityIntoBattleTimes(int times) => SetValue("MedalActivityIntoBattleTimes", times);

    public static int GetMedalActivityGetCannedLevel() => GetInt("MedalActivityGetCannedLevel");

    public static void SetMedalActivityGetCannedLevel(int level) => SetValue("MedalActivityGetCannedLevel", level);

    public static int GetMedalActivityLastRank() => GetInt("MedalActivityLastRank");

    public static void SetMedalActivityLastRank(int rank) => SetValue("MedalActivityLastRank", rank);

    public static bool GetMedalActivityIsCanClaimEnergyAward() => GetBool("MedalActivityIsCanClaimEnergyAward");

    public static void SetMedalActivityIsCanClaimEnergyAward(bool isTrue) => SetValue("MedalActivityIsCanClaimEnergyAward", isTrue);

    public static int GetSetMedalActivityGiftLevel() => GetInt("SetMedalActivityGiftLevel");

    public static void SetSetMedalActivityGiftLevel(int level) => SetValue("SetMedalActivityGiftLevel", level);

    public static string GetSelfMedalDataCache() => GetString("SelfMedalDataCache");

    public static void SetSelfMedalDataCache(string value) => SetValue("SelfMedalDataCache", value);

    public static int GetMedalActivityGoldCount() => GetInt("MedalActivityGoldCount");

    public static long GetTaskEndTime() => GetLong("TaskEndTime");

    public static void SetTaskEndTime(long time) => SetValue("TaskEndTime", time);

    public static bool GetAdvocateShowNoobBoxPage() => GetBool("AdvocateShowNoobBoxPage");

    public static void SetAdvocateShowNoobBoxPage(bool isTrue) => SetValue("AdvocateShowNoobBoxPage", isTrue);

    public static bool GetAdvocateShowNoobTaskPage() => GetBool("AdvocateShowNoobTaskPage");

    public static void SetAdvocateShowNoobTaskPage(bool isTrue) => SetValue("AdvocateShowNoobTaskPage", isTrue);

    public static int GetTeamCollectActivityGetScore() => GetInt("TeamCollectActivityGetScore");

    public static void SetTeamCollectActivityGetScore(int score) => SetValue("TeamCollectActivityGetScore", score);

    public static bool GetIsFirstUploadTeamCollectActivityScore() => GetBool("IsFirstUploadTeamCollectActivityScore", otherwise: true);

    public static void SetIsFirstUploadTeamCollectActivityScore(bool isTrue) => SetValue("IsFirstUploadTeamCollectActivityScore", isTrue);

    public static int GetBattlePassActivityPassCycling() => GetInt("BattlePassActivityPassCycling", otherwise: -1);

    public static void SetBattlePassActivityPassCycling(int cycling) => SetValue("BattlePassActivityPassCycling", cycling);
}
