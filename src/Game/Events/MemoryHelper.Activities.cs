namespace Hedgerow;

/// <summary>Settings stored by events.</summary>
public static partial class MemoryHelper
{
    /// <summary>The last run of an event whose introduction the player has seen, or -1.</summary>
    public static int GetExplainedRun(EActivityType type) => GetInt($"Explained_{type}", otherwise: -1);

    public static void SetExplainedRun(EActivityType type, int cycling) => SetValue($"Explained_{type}", cycling);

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
