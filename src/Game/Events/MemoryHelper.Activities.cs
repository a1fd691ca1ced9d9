namespace Hedgerow;

/// <summary>What events keep for the player.</summary>
public static partial class MemoryHelper
{
    /// <summary>The last run of an event that was explained to the player.</summary>
    public static int GetExplainedRun(EActivityType type) => GetInt($"Explained_{type}", otherwise: -1);

    public static void SetExplainedRun(EActivityType type, int cycling) => SetValue($"Explained_{type}", cycling);

    public static bool GetIsJoinedContinuousVictory() => GetBool("JoinedContinuousVictory");

    public static void SetIsJoinedContinuousVictory(bool isTrue) => SetValue("JoinedContinuousVictory", isTrue);

    public static bool GetIsPlayContinuousVictoryAniFlag() => GetBool("IsPlayContinuousVictoryAniFlag");

    public static void SetIsPlayContinuousVictoryAniFlag(bool isTrue) => SetValue("IsPlayContinuousVictoryAniFlag", isTrue);

    public static bool GetOpenContinuousVictoryWindowFlag() => GetBool("OpenContinuousVictoryWindowFlag");

    public static void SetOpenContinuousVictoryWindowFlag(bool isTrue) => SetValue("OpenContinuousVictoryWindowFlag", isTrue);

    public static bool GetPlayContinuousVictoryTipsFlag() => GetBool("PlayContinuousVictoryTipsFlag");

    public static void SetPlayContinuousVictoryTipsFlag(bool isTrue) => SetValue("PlayContinuousVictoryTipsFlag", isTrue);

    /// <summary>The run of the activity that the series of wins belongs to.</summary>
    public static int GetContinuousVictoryCycle() => GetInt("ContinuousVictoryCycle", otherwise: -1);

    public static void SetContinuousVictoryCycle(int cycling) => SetValue("ContinuousVictoryCycle", cycling);

    public static int GetMedalActivityGetMedalCount() => GetInt("MedalActivityGetMedalCount");

    public static void SetMedalActivityGetMedalCount(int count) => SetValue("MedalActivityGetMedalCount", count);

    public static int GetMedalActivityGoldCount() => GetInt("MedalActivityGoldCount");

    public static int GetTeamCollectActivityGetScore() => GetInt("TeamCollectActivityGetScore");

    public static void SetTeamCollectActivityGetScore(int score) => SetValue("TeamCollectActivityGetScore", score);

    public static bool GetIsFirstUploadTeamCollectActivityScore() => GetBool("IsFirstUploadTeamCollectActivityScore", otherwise: true);

    public static void SetIsFirstUploadTeamCollectActivityScore(bool isTrue) => SetValue("IsFirstUploadTeamCollectActivityScore", isTrue);

    public static int GetBattlePassActivityPassCycling() => GetInt("BattlePassActivityPassCycling", otherwise: -1);

    public static void SetBattlePassActivityPassCycling(int cycling) => SetValue("BattlePassActivityPassCycling", cycling);
}
