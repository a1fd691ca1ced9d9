namespace Hedgerow;

/// <summary>Settings of daily features: what has been done today, and what is left over from the day before.</summary>
public static partial class MemoryHelper
{
    /// <summary>A sign-in with a final award that is still open; empty if there is none.</summary>
    public static string GetDailySignInfo() => GetString("DailySignInfo");

    public static void SetDailySignInfo(string value) => SetValue("DailySignInfo", value);

    /// <summary>Whether the final award of an earlier day's sign-in is still due.</summary>
    public static bool GetHasDailySignLastAward() => GetBool("HasDailySignLastAward");

    public static void SetHasDailySignLastAward(bool isTrue) => SetValue("HasDailySignLastAward", isTrue);

    public static string GetDailySignLastAwardInfo() => GetString("DailySignLastAwardInfo");

    public static void SetDailySignLastAwardInfo(string value) => SetValue("DailySignLastAwardInfo", value);

    public static bool GetDailySignOpen() => GetBool("DailySignOpen");

    public static void SetDailySignOpen(bool isTrue) => SetValue("DailySignOpen", isTrue);

    public static long GetDailySignTimestamp() => GetLong("DailySignTimestamp");

    public static void SetDailySignTimestamp(long time) => SetValue("DailySignTimestamp", time);

    public static bool GetIsSpinToday() => GetBool("IsSpinToday");

    public static void SetIsSpinToday(bool isTrue) => SetValue("IsSpinToday", isTrue);

    /// <summary>How often the player has watched a film for coins today.</summary>
    public static int GetGoldAdsTimes() => GetInt("GoldAdsTimes");

    public static void SetGoldAdsTimes(int times) => SetValue("GoldAdsTimes", times);

    public static bool GetIsCanGetAward() => GetBool("IsCanGetAward");

    public static void SetIsCanGetAward(bool isTrue) => SetValue("IsCanGetAward", isTrue);

    /// <summary>Remembers that a sign-in that was open at the end of the day still has a final award to give.</summary>
    static void DoDailySignLastAwardCheck()
    {
        if (GetDailySignInfo().Length > 0) SetHasDailySignLastAward(true);
        SetDailySignInfo("");
    }

    /// <summary>Whether the player has opened the lucky wheel since the game was started.</summary>
    public static bool GetWheelFirstOpen() => GetBool("WheelFirstOpen");

    public static void SetWheelFirstOpen(bool isTrue) => SetValue("WheelFirstOpen", isTrue);

    /// <summary>The number of days on which the player has signed in without a break.</summary>
    public static int GetDailySignContinueDays() => GetInt("dailySignContinueDays");

    /// <summary>Whether the player has signed in today.</summary>
    public static bool GetIsSignIn() => GetBool("IsSignIn");

    public static void SetIsSignIn(bool isTrue) => SetValue("IsSignIn", isTrue);

    public static long GetNextSignInTime() => GetLong("NextSignInTime");

    public static void SetNextSignInTime(long time) => SetValue("NextSignInTime", time);
}
