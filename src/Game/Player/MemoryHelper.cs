using System.Globalization;

namespace Hedgerow;

/// <summary>The kinds of accounts that a player can sign in with.</summary>
public enum ESocialType { none, facebook, apple }

/// <summary>Key-value settings. Each has a pair of methods in its feature's MemoryHelper.X.cs,
/// which call <c>SetValue("Key", …)</c> and, for example, <c>GetBool("Key")</c>.
/// Settings belong to the player: they are part of the save data, are saved with it in the same frame
/// and move with it to other machines. Only the keys that are listed here stay on this machine.</summary>
public static partial class MemoryHelper
{
    const char ListSeparator = '|';

    /// <summary>The maximum number of past days to remember.</summary>
    const int MaxDays = 10;

    /// <summary>The suffix of the switches with which developers turn events on and off.</summary>
    const string EventSwitch = "_OpenState";

    /// <summary>Settings of this machine, which apply to all players.</summary>
    static readonly HashSet<string> MachineKeys =
    [
        "BgMusicState", "EffectMusicState", "AudioConfig", "LanguageType", "FullScreen", "Maximized",
        "WindowWidth", "WindowHeight", "HintState", "NotificationEnabled", "AcceptPrivacyInfo",
        "ServerURL", "ServerName", "OwnGarden", "ResVersion", "ForceUpdate", "ForceUpdateAppVersion",
        CustomTimer.LAST_CLOSE_GAME_ELAPSED_TIME_KEY, CustomTimer.LAST_CLOSE_GAME_TIME_KEY, CustomTimer.LAST_CLOSE_GAME_LOCAL_TIME_KEY,
        "ClockError", "TempDeviceId", "LogLevel", "myTimeScale", "BattleBgm", "AdsState", "ActivityState",
        "DontChangeLevelState", "ResurgencePropState", "MissionCompleteScoreInfoState", "EnergyCD",
        "CurPetRoomDownloadName", "InPetRoomDownloading", "BattlePassActivityPassCycling",
    ];

    /// <summary>Settings that are deleted from this machine when the player leaves, and never sent anywhere:
    /// the sign-in, and data from servers, which they will send again.</summary>
    static readonly HashSet<string> SessionKeys =
    [
        "SocialId", "SocialName", "SocialType", "SocialToken", "SocialServer", AppleSignInPlatform.AppleIdPrefsKey,
        "ActivityInfo", "ShopInfo", "ChatIndex", "ChatTeam", "ChatInfo", CustomTimer.CacheKey, DesktopNotifications.Key,
    ];

    static UserDataManager User => UserDataManager.instance;

    public static void SetValue<T>(string key, T value)
    {
        string? text = value switch
        {
            string or bool or Enum => value.ToString(),
            int or long or float => ((IFormattable)value).ToString(null, CultureInfo.InvariantCulture),
            _ => null,
        };
        if (text is null) LogUtil.LogError($"The setting '{key}' can't store a {typeof(T).Name}");
        else if (IsPlayerKey(key)) User.SetSetting(key, text);
        else StoreOnMachine(key, text);
    }

    public static string GetString(string key, string otherwise = "") => Find(key) is { Length: > 0 } text ? text : otherwise;

    public static int GetInt(string key, int otherwise = 0) =>
        int.TryParse(Find(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public static long GetLong(string key) => long.TryParse(Find(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : 0;

    public static float GetFloat(string key) => float.TryParse(Find(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : 0;

    public static bool GetBool(string key, bool otherwise = false) => Find(key) is { } text ? text == bool.TrueString : otherwise;

    public static T GetEnum<T>(string key, T otherwise) where T : struct, Enum =>
        Enum.TryParse(Find(key), out T member) && Enum.IsDefined(member) ? member : otherwise;

    public static bool HasKey(string key) => Find(key) is not null;

    public static void DeleteKey(string key)
    {
        if (IsPlayerKey(key)) User.SetSetting(key, null);
        else Preferences.DeleteKey(key);
    }

    /// <summary>Deletes all settings that are not part of the save data.</summary>
    public static void DeleteAll()
    {
        LogUtil.Log("All settings of this machine are deleted");
        Preferences.DeleteAll();
    }

    public static List<string> GetStringListCache(string key) => [.. GetString(key).Split(ListSeparator, StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>Adds texts to a list. Those that it already contains are only added if duplicates are allowed.</summary>
    public static void AddStringListCache(string key, IEnumerable<string> texts, bool allowDuplicated = false)
    {
        List<string> list = GetStringListCache(key);
        foreach (string text in texts)
            if (allowDuplicated || !list.Contains(text)) list.Add(text);
        SetValue(key, string.Join(ListSeparator, list));
    }

    public static void RemoveStringListCache(string key, IEnumerable<string> texts) =>
        SetValue(key, string.Join(ListSeparator, GetStringListCache(key).Where(text => !texts.Contains(text))));

    /// <summary>Resets temporary settings from the previous run.</summary>
    public static void DoSomeThingOnGameStart()
    {
        DeleteCityLevelBtnAniTag();
        DoEnterBattleFlagDeleteCheck();
        SetWheelFirstOpen(false);
    }

    /// <summary>Ends the win streak if the player quit the game during a level.</summary>
    public static void DoEnterBattleFlagDeleteCheck()
    {
        if (!HasEnterGameFlag()) return;
        SetContinuousVictoryTimes(0, checkTriggerCityEvent: false);
        SetLastContinuousVictoryTimes(0);
    }

    /// <summary>The player's current day, in days since the year 1; 0 if there is none yet.</summary>
    public static int GetDay() => GetInt("Day");

    public static void SetDay(int day) => SetValue("Day", day);

    /// <summary>Changes the player's current day and resets the daily settings. If the new day was played before, its settings are restored,
    /// so that a clock that was wrong for a while does not give the day's gifts twice.</summary>
    public static void ChangeDay(int last, int today)
    {
        Dictionary<string, string> settings = User.UserData.Settings, before = new(settings);
        DeleteMomoryDataWhenNewDay();
        List<PastDay> days = User.UserData.PastDays;
        days.Add(new PastDay { Day = last, Settings = before.Where(each => settings.GetValueOrDefault(each.Key) != each.Value).ToDictionary() });
        if (days.Find(day => day.Day == today) is { } again)
        {
            days.Remove(again);
            foreach ((string key, string value) in again.Settings) SetValue(key, value);
        }
        if (days.Count > MaxDays) days.RemoveAt(0);
    }

    /// <summary>Resets the daily settings. Events stay, because they last for days and have their own end times: they must continue without a server.</summary>
    public static void DeleteMomoryDataWhenNewDay()
    {
        DeleteTodayPopupedAnnounceEmailList();
        SetDailySignOpen(false);
        DeleteEnterBattleTimes();
        DeleteBattlePauseTimes();
        DeleteBattleOverTimes();
        DoDailySignLastAwardCheck();
        SetGoldAdsTimes(0);
        SetIsSpinToday(false);
        SetPreLevelAdsPlayTimes(0);
        SetPreLevelAdsDetectTimes(0);
        SetInterstitialAdsPlayTimes(0);
        SetInterstitialAdsDetectTimes(0);
        SetRebornAdsPlayTimes(0);
        SetRebornAdsDetectTimes(0);
        SetNoAdsFlag(false);
        SetResurgenceOffersFlag(false);
        if (UserDataManager.instance.Exists()) UserDataManager.instance.ResetWheelData(ServerTimeManager.instance.Today);
    }

    /// <summary>Removes and returns the player's settings that are stored outside the save data.</summary>
    public static Dictionary<string, string> RemovePlayerSettings()
    {
        Dictionary<string, string> taken = Preferences.All(static key => !IsMachineKey(key));
        foreach (string key in taken.Keys) Preferences.DeleteKey(key);
        return taken;
    }

    /// <summary>Restores the settings that <see cref="RemovePlayerSettings"/> has removed.</summary>
    public static void RestorePlayerSettings(Dictionary<string, string> taken)
    {
        foreach ((string key, string value) in taken) StoreOnMachine(key, value);
    }

    /// <summary>Deletes the player's settings from this machine, but keeps the account.</summary>
    public static void Logout()
    {
        (string id, string name, ESocialType type, string token) = (GetSocialId(), GetSocialName(), GetSocialType(), GetSocialToken());
        RemovePlayerSettings();
        Bind(type, id);
        SetSocialName(name);
        SetSocialToken(token);
    }

#pragma warning disable RS0030 // This class decides what is stored on the machine.
    static void StoreOnMachine(string key, string value) => Preferences.SetString(key, value);
#pragma warning restore RS0030

    static string? Find(string key) => IsPlayerKey(key) ? User.UserData.Settings.GetValueOrDefault(key) : Preferences.Find(key);

    static bool IsPlayerKey(string key) => !IsMachineKey(key) && !SessionKeys.Contains(key);

    static bool IsMachineKey(string key) => MachineKeys.Contains(key) || key.EndsWith(EventSwitch, StringComparison.Ordinal)
        || key.EndsWith(RoomVersion, StringComparison.Ordinal) || key.EndsWith(RoomIsOver, StringComparison.Ordinal);
}
