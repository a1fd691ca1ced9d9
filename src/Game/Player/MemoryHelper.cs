namespace Hedgerow;

/// <summary>Accounts that a player can sign in with.</summary>
public enum ESocialType { none, facebook, apple }

/// <summary>The settings of this machine, each under a name of its own. None of them is part of the player's save.</summary>
public static partial class MemoryHelper
{
    const char ListSeparator = '|';

    /// <summary>What stays the same whoever plays.</summary>
    static readonly string[] OfMachine = ["BgMusicState", "EffectMusicState", "LanguageType",
        "LogLevel", "HintState", "AcceptPrivacyInfo", "TempDeviceId", "ServerURL", "OwnGarden"];

    public static void SetValue<T>(string key, T value)
    {
        switch (value)
        {
            case string text: Preferences.SetString(key, text); break;
            case int number: Preferences.SetInt(key, number); break;
            case float number: Preferences.SetFloat(key, number); break;
            case bool isTrue: Preferences.SetString(key, isTrue.ToString()); break;
            case long number: Preferences.SetLong(key, number); break;
            case Enum member: Preferences.SetString(key, member.ToString()); break;
            default: LogUtil.LogError($"The setting '{key}' can't hold a {typeof(T).Name}"); break;
        }
    }

    public static string GetString(string key, string otherwise = "") => Preferences.GetString(key) is { Length: > 0 } text ? text : otherwise;

    public static int GetInt(string key, int otherwise = 0) => Preferences.GetInt(key, otherwise);

    public static long GetLong(string key) => Preferences.GetLong(key);

    public static bool GetBool(string key, bool otherwise = false) => Preferences.HasKey(key) ? Preferences.GetString(key) == bool.TrueString : otherwise;

    public static T GetEnum<T>(string key, T otherwise) where T : struct, Enum =>
        Enum.TryParse(Preferences.GetString(key), out T member) && Enum.IsDefined(member) ? member : otherwise;

    public static bool HasKey(string key) => Preferences.HasKey(key);

    public static void DeleteKey(string key) => Preferences.DeleteKey(key);

    public static void DeleteAll()
    {
        LogUtil.Log("All settings of this machine are deleted");
        Preferences.DeleteAll();
    }

    public static List<string> GetStringListCache(string key) => [.. GetString(key).Split(ListSeparator, StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Adds texts to a list; those that are in it already only if they may be there twice.</summary>
    public static void AddStringListCache(string key, IEnumerable<string> texts, bool allowDuplicated = false)
    {
        List<string> list = GetStringListCache(key);
        foreach (string text in texts)
            if (allowDuplicated || !list.Contains(text)) list.Add(text);
        SetValue(key, string.Join(ListSeparator, list));
    }

    public static void RemoveStringListCache(string key, IEnumerable<string> texts) =>
        SetValue(key, string.Join(ListSeparator, GetStringListCache(key).Where(text => !texts.Contains(text))));

    /// <summary>Cleans up after the run before.</summary>
    public static void DoSomeThingOnGameStart()
    {
        DeleteCityLevelBtnAniTag();
        DoEnterBattleFlagDeleteCheck();
        SetWheelFirstOpen(false);
    }

    /// <summary>Who left the game in the middle of a level has lost their series of wins.</summary>
    public static void DoEnterBattleFlagDeleteCheck()
    {
        if (!HasEnterGameFlag()) return;
        SetContinuousVictoryTimes(0, checkTriggerCityEvent: false);
        SetLastContinuousVictoryTimes(0);
    }

    /// <summary>Forgets what counts for one day only.</summary>
    public static void DeleteMomoryDataWhenNewDay()
    {
        DeleteTodayPopupedAnnounceEmailList();
        SetDailySignOpen(false);
        DeleteEnterBattleTimes();
        DeleteBattlePauseTimes();
        DeleteBattleOverTimes();
        DoDailySignLastAwardCheck();
        DeleteActivityInfo();
        SetIsSpinToday(false);
        SetPreLevelAdsPlayTimes(0);
        SetPreLevelAdsDetectTimes(0);
        SetInterstitialAdsPlayTimes(0);
        SetInterstitialAdsDetectTimes(0);
        SetRebornAdsPlayTimes(0);
        SetRebornAdsDetectTimes(0);
        SetNoAdsFlag(false);
        if (UserDataManager.instance.Exists()) UserDataManager.instance.ResetWheelData((int)(ServerTimeManager.instance.CurrrentTimeStamp / 86400));
    }

    /// <summary>Takes out all that belongs to the player and not to the machine.</summary>
    public static Dictionary<string, string> TakePlayer() => Preferences.Take(key => !OfMachine.Contains(key));

    /// <summary>Forgets the player, but not the account.</summary>
    public static void Logout()
    {
        (string id, ESocialType type, string token) = (GetSocialId(), GetSocialType(), GetSocialToken());
        TakePlayer();
        Bind(type, id);
        SetSocialToken(token);
    }
}
