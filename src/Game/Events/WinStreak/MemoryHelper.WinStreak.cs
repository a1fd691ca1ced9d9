/*
 * Stores the win streak as separate values, with flags for changes still to be shown.
 * SetContinuousVictoryTimes saves the old count, then raises three flags together. Each has its
 * own consumer: the streak page clears the animation flag, WinStreak.MarkSeen the window flag and
 * the home page button the tips flag.
 */
namespace Hedgerow;

/// <summary>The win streak, and which of its changes the player hasn't seen yet.</summary>
public static partial class MemoryHelper
{
    public static bool GetIsJoinedContinuousVictory() => GetBool("JoinedContinuousVictory");

    public static void SetIsJoinedContinuousVictory(bool isTrue) => SetValue("JoinedContinuousVictory", isTrue);

    public static bool GetIsPlayContinuousVictoryAniFlag() => GetBool("IsPlayContinuousVictoryAniFlag");

    public static void SetIsPlayContinuousVictoryAniFlag(bool isTrue) => SetValue("IsPlayContinuousVictoryAniFlag", isTrue);

    public static bool GetOpenContinuousVictoryWindowFlag() => GetBool("OpenContinuousVictoryWindowFlag");

    public static void SetOpenContinuousVictoryWindowFlag(bool isTrue) => SetValue("OpenContinuousVictoryWindowFlag", isTrue);

    public static bool GetPlayContinuousVictoryTipsFlag() => GetBool("PlayContinuousVictoryTipsFlag");

    public static void SetPlayContinuousVictoryTipsFlag(bool isTrue) => SetValue("PlayContinuousVictoryTipsFlag", isTrue);

    /// <summary>The run of the event that the win streak belongs to.</summary>
    public static int GetContinuousVictoryCycle() => GetInt("ContinuousVictoryCycle", otherwise: -1);

    /// <summary>
    /// Any stored number from 0 up counts as a joined run. The default of -1 means that none is
    /// stored.
    /// </summary>
    public static void SetContinuousVictoryCycle(int cycling) => SetValue("ContinuousVictoryCycle", cycling);

    /// <summary>The number of consecutive wins, up to three.</summary>
    public static int GetContinuousVictoryTimes() => Wins(GetInt("ContinuousVictoryTimes"));

    /// <param name="checkTriggerCityEvent">Whether the home page should show the change.</param>
    public static void SetContinuousVictoryTimes(int value, bool checkTriggerCityEvent)
    {
        int before = GetContinuousVictoryTimes();
        // Must happen before the new count is written, or the old one would be lost.
        SetLastContinuousVictoryTimes(before);
        // With three wins, a further win passes 4: no flag is raised and the count stays 3. A loss
        // from 2 passes 0 and raises all three, but a loss from 0 changes nothing and raises none.
        if (value <= WinStreak.MaxWins && checkTriggerCityEvent && value != before)
        {
            SetIsPlayContinuousVictoryAniFlag(true);
            SetOpenContinuousVictoryWindowFlag(true);
            SetPlayContinuousVictoryTipsFlag(true);
        }
        SetValue("ContinuousVictoryTimes", Wins(value));
    }

    /// <summary>The streak before its last change.</summary>
    public static int GetLastContinuousVictoryTimes() => Wins(GetInt("LastContinuousVictoryTimes"));

    public static void SetLastContinuousVictoryTimes(int value) => SetValue("LastContinuousVictoryTimes", value);

    public static void ClearAllContinuousVictoryMemoryData()
    {
        DeleteKey("ContinuousVictoryCycle");
        SetIsPlayContinuousVictoryAniFlag(false);
        SetContinuousVictoryTimes(0, checkTriggerCityEvent: false);
        // Has to follow the reset of the count, which has just stored the old streak here.
        SetLastContinuousVictoryTimes(0);
        SetIsJoinedContinuousVictory(false);
    }

    static int Wins(int value) => Math.Clamp(value, 0, WinStreak.MaxWins);
}
