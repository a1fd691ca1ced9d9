/*
 * Wraps a key-value store in typed accessors, where the methods for one value share a string key
 * that must stay identical in all of them. The value that marks a started level is judged by
 * whether its key exists, while the other flags are judged by the stored boolean. Battle counters
 * are raised by one here and cleared by deleting their key, whereas the ad values are overwritten
 * with whatever the caller passes. No method here updates a second key, so callers must keep
 * related values in step themselves.
 */
namespace Hedgerow;

/// <summary>Stored values about levels: whether a life is owed, and how often something happened today.</summary>
public static partial class MemoryHelper
{
    /// <summary>Whether a level was started, but neither won nor left.</summary>
    public static bool HasEnterGameFlag() => HasKey("EnterBattleFlag");

    /// <summary>
    /// The stored 1 is never examined by HasEnterGameFlag, which tests only for the key, so writing
    /// 0 here would still leave the flag set.
    /// </summary>
    public static void SetEnterBattleFlag() => SetValue("EnterBattleFlag", 1);

    public static void DeleteEnterBattleFlag() => DeleteKey("EnterBattleFlag");

    /// <summary>Whether the level costs a life if it is not won.</summary>
    public static bool GetBattleEnergyFlag() => GetBool("BattleEnergyFlag");

    /// <summary>
    /// Passing false keeps the key and stores false, whereas DeleteBattleEnergyFlag removes the
    /// entry.
    /// </summary>
    public static void SetBattleEnergyFlag(bool shouldDeduct) => SetValue("BattleEnergyFlag", shouldDeduct);

    public static void DeleteBattleEnergyFlag() => DeleteKey("BattleEnergyFlag");

    /// <summary>Number of lives that the player received when there was no room for them.</summary>
    public static int GetOverstepEnergy() => GetInt("overstepEnergy");

    /// <summary>
    /// Takes a difference, not a new total, and stops at zero: with 2 stored, a change of 1 writes
    /// 3 and a change of -3 writes 0.
    /// </summary>
    public static void ChangeOverstepEnergy(int change) =>
        SetValue("overstepEnergy", Math.Max(GetOverstepEnergy() + change, 0));

    public static long GetEnergyRecoveryStartTime() => GetLong("EnergyRecoveryStartTime");

    /// <summary>
    /// Stores the number unconverted, so writers and readers must agree on its unit and starting
    /// point.
    /// </summary>
    public static void SetEnergyRecoveryStartTime(long time) => SetValue("EnergyRecoveryStartTime", time);

    public static int GetEnterBattleTimes() => GetInt("EnterBattleTimes");

    public static void AddEnterBattleTimes() => SetValue("EnterBattleTimes", GetEnterBattleTimes() + 1);

    public static void DeleteEnterBattleTimes() => DeleteKey("EnterBattleTimes");

    public static int GetBattlePauseTimes() => GetInt("BattlePauseTimes");

    public static void AddBattlePauseTimes() => SetValue("BattlePauseTimes", GetBattlePauseTimes() + 1);

    public static void DeleteBattlePauseTimes() => DeleteKey("BattlePauseTimes");

    public static int GetBattleOverTimes() => GetInt("BattleOverTimes");

    public static void AddBattleOverTimes() => SetValue("BattleOverTimes", GetBattleOverTimes() + 1);

    public static void DeleteBattleOverTimes() => DeleteKey("BattleOverTimes");

    public static int GetAdCoolTime() => GetInt("AdCoolTime");

    /// <summary>
    /// Nothing here counts the seconds down; the value stays until a caller writes another.
    /// </summary>
    public static void SetAdCoolTime(int seconds) => SetValue("AdCoolTime", seconds);

    public static int GetPreLevelAdsPlayTimes() => GetInt("PreLevelAdsPlayTimes");

    /// <summary>
    /// Expects the new total, so a caller that counts one more has to read the old number and add
    /// to it first.
    /// </summary>
    public static void SetPreLevelAdsPlayTimes(int times) => SetValue("PreLevelAdsPlayTimes", times);

    public static int GetPreLevelAdsDetectTimes() => GetInt("PreLevelAdsDetectTimes");

    public static void SetPreLevelAdsDetectTimes(int times) => SetValue("PreLevelAdsDetectTimes", times);

    public static int GetInterstitialAdsPlayTimes() => GetInt("InterstitialAdsPlayTimes");

    public static void SetInterstitialAdsPlayTimes(int times) => SetValue("InterstitialAdsPlayTimes", times);

    public static int GetInterstitialAdsDetectTimes() => GetInt("InterstitialAdsDetectTimes");

    public static void SetInterstitialAdsDetectTimes(int times) => SetValue("InterstitialAdsDetectTimes", times);

    public static int GetRebornAdsPlayTimes() => GetInt("RebornAdsPlayTimes");

    public static void SetRebornAdsPlayTimes(int times) => SetValue("RebornAdsPlayTimes", times);

    public static int GetRebornAdsDetectTimes() => GetInt("RebornAdsDetectTimes");

    public static void SetRebornAdsDetectTimes(int times) => SetValue("RebornAdsDetectTimes", times);

    /// <summary>Whether offers were shown below a lost level today.</summary>
    public static bool GetResurgenceOffersFlag() => GetBool("ShowResurgenceOffers");

    public static void SetResurgenceOffersFlag(bool isTrue) => SetValue("ShowResurgenceOffers", isTrue);
}
