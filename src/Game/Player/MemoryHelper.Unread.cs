namespace Hedgerow;

/// <summary>Settings that are kept up to date for features that no build has yet.</summary>
public static partial class MemoryHelper
{
    public static void SetDailySignOpen(bool isTrue) => SetValue("DailySignOpen", isTrue);

    public static void SetIsSpinToday(bool isTrue) => SetValue("IsSpinToday", isTrue);

    public static void SetLevelBoxTag(bool isTrue) => SetValue("LevelBoxTag", isTrue);

    public static void SetUnlockNewPetPiecesTag(bool isTrue) => SetValue("UnlockNewPetPiecesTag", isTrue);

    public static void SetUnlockNewPetRoomTag(bool isTrue) => SetValue("UnlockNewPetRoomTag", isTrue);

    public static void SetGoldAdsTimes(int times) => SetValue("GoldAdsTimes", times);

    /// <summary>A sign-in that was open when the day ended still has its last award to give.</summary>
    static void DoDailySignLastAwardCheck()
    {
        if (GetString("DailySignInfo").Length > 0) SetValue("HasDailySignLastAward", true);
        SetValue("DailySignInfo", "");
    }
}
