namespace Hedgerow;

/// <summary>Settings of daily features: what has been done today, and what is left over from the day before.</summary>
public static partial class MemoryHelper
{
    public static void SetDailySignOpen(bool isTrue) => SetValue("DailySignOpen", isTrue);

    public static void SetIsSpinToday(bool isTrue) => SetValue("IsSpinToday", isTrue);

    /// <summary>Remembers that a sign-in that was open at the end of the day still has a final award to give.</summary>
    static void DoDailySignLastAwardCheck()
    {
        if (GetString("DailySignInfo").Length > 0) SetValue("HasDailySignLastAward", true);
        SetValue("DailySignInfo", "");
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
