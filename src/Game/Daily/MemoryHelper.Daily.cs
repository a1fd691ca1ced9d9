namespace Hedgerow;

/// <summary>What of a day is done, and what is left over from the day before.</summary>
public static partial class MemoryHelper
{
    public static void SetDailySignOpen(bool isTrue) => SetValue("DailySignOpen", isTrue);

    public static void SetIsSpinToday(bool isTrue) => SetValue("IsSpinToday", isTrue);

    /// <summary>A sign-in that was open when the day ended still has its last award to give.</summary>
    static void DoDailySignLastAwardCheck()
    {
        if (GetString("DailySignInfo").Length > 0) SetValue("HasDailySignLastAward", true);
        SetValue("DailySignInfo", "");
    }

    /// <summary>Whether the lucky wheel was opened since the game started.</summary>
    public static bool GetWheelFirstOpen() => GetBool("WheelFirstOpen");

    public static void SetWheelFirstOpen(bool isTrue) => SetValue("WheelFirstOpen", isTrue);

    /// <summary>Whether today's sign-in was made.</summary>
    public static bool GetIsSignIn() => GetBool("IsSignIn");

    public static void SetIsSignIn(bool isTrue) => SetValue("IsSignIn", isTrue);

    public static long GetNextSignInTime() => GetLong("NextSignInTime");

    public static void SetNextSignInTime(long time) => SetValue("NextSignInTime", time);
}
