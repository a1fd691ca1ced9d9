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
}
