using System.Globalization;

namespace Hedgerow;

/// <summary>Accounts that a player can sign in with.</summary>
public enum ESocialType { none, facebook, apple }

/// <summary>Settings, each under a name of its own:
/// a pair of methods in a feature's MemoryHelper.X.cs around <c>SetValue("Key", …)</c> and <c>GetBool("Key")</c>.
/// They belong to the player: they lie in the record,
/// are saved with it in the same frame and go with it to other machines. Only those named here stay behind.</summary>
public static partial class MemoryHelper
{
    const char ListSeparator = '|';

    /// <summary>Days of the player that are remembered.</summary>
    const int MostDays = 10;

    /// <summary>The switch of an event, for developers.</summary>
    const string EventSwitch = "_OpenState";

    /// <summary>What stays the same on this machine, whoever plays.</summary>
    static readonly HashSet<string> OfMachine =
    [
        "BgMusicState", "EffectMusicState", "LanguageType", "FullScreen", "WindowWidth",
        "WindowHeight", "HintState", "NotificationEnabled", "AcceptPrivacyInfo",
        "ServerURL", "ServerName", "OwnGarden", "ResVersion", "ForceUpdate", "ForceUpdateAppVersion",
        CustomTimer.LAST_CLOSE_GAME_ELAPSED_TIME_KEY, CustomTimer.LAST_CLOSE_GAME_TIME_KEY, CustomTimer.LAST_CLOSE_GAME_LOCAL_TIME_KEY,
        "ClockError", "TempDeviceId", "LogLevel", "myTimeScale", "BattleBgm", "AdsState", "ActivityState",
        "DontChangeLevelState", "ResurgencePropState", "MissionCompleteScoreInfoState", "EnergyCD",
    ];

    /// <summary>What ends on this machine when the player goes, and is never sent to anybody:
    /// how they sign in, and what servers have told them and tell again.</summary>
    static readonly HashSet<string> OfVisit =
    [
        "SocialId", "SocialType", "SocialToken", "SocialServer",
        "ActivityInfo", "ShopInfo", "ChatIndex", "ChatTeam", "ChatInfo", CustomTimer.CacheKey, NotificationManager.Key,
    ];

    static UserDataManager Player => UserDataManager.instance;

    public static void SetValue<T>(string key, T value)
    {
        string? text = value switch
        {
            string or bool or Enum => value.ToString(),
            int or long or float => ((IFormattable)value).ToString(null, CultureInfo.InvariantCulture),
            _ => null,
        };
        if (text is null) LogUtil.LogError($"The setting '{key}' can't hold a {typeof(T).Name}");
        else if (IsPlayers(key)) Player.SetSetting(key, text);
        else KeepHere(key, text);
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
        if (IsPlayers(key)) Player.SetSetting(key, null);
        else Preferences.DeleteKey(key);
    }

    /// <summary>Deletes all that does not lie in the player's record.</summary>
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

    /// <summary>The day for which counts, as days since the year 1; 0 until there is one.</summary>
    public static int GetDay() => GetInt("Day");

    public static void SetDay(int day) => SetValue("Day", day);

    /// <summary>Lets another day begin for the player. Whatever is forgotten with the last one comes back with it:
    /// a clock that was wrong for a while brings no day's gifts again.</summary>
    public static void ChangeDay(int last, int today)
    {
        Dictionary<string, string> settings = Player.UserData.Settings, before = new(settings);
        DeleteMomoryDataWhenNewDay();
        List<PastDay> days = Player.UserData.PastDays;
        days.Add(new PastDay { Day = last, Settings = before.Where(each => settings.GetValueOrDefault(each.Key) != each.Value).ToDictionary() });
        if (days.Find(day => day.Day == today) is { } again)
        {
            days.Remove(again);
            foreach ((string key, string value) in again.Settings) SetValue(key, value);
        }
        if (days.Count > MostDays) days.RemoveAt(0);
    }

    /// <summary>Forgets what counts for one day only. Events last for days and know their ends: who starts without a server still has them.</summary>
    public static void DeleteMomoryDataWhenNewDay()
    {
        DeleteTodayPopupedAnnounceEmailList();
        SetDailySignOpen(false);
        DeleteEnterBattleTimes();
        DeleteBattlePauseTimes();
        DeleteBattleOverTimes();
        DoDailySignLastAwardCheck();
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

    /// <summary>Takes out what this machine keeps of the player beside the record.</summary>
    public static Dictionary<string, string> TakePlayer()
    {
        Dictionary<string, string> taken = Preferences.All(static key => !IsMachines(key));
        foreach (string key in taken.Keys) Preferences.DeleteKey(key);
        return taken;
    }

    /// <summary>Puts back what was taken out.</summary>
    public static void BringPlayer(Dictionary<string, string> taken)
    {
        foreach ((string key, string value) in taken) KeepHere(key, value);
    }

    /// <summary>Forgets the player, but not the account.</summary>
    public static void Logout()
    {
        (string id, ESocialType type, string token) = (GetSocialId(), GetSocialType(), GetSocialToken());
        TakePlayer();
        Bind(type, id);
        SetSocialToken(token);
    }

    /// <summary>The player's settings from before they lay in the record.</summary>
    internal static Dictionary<string, string> Old => Preferences.All(IsPlayers);

    internal static void ForgetOld()
    {
        foreach (string key in Old.Keys) Preferences.DeleteKey(key);
    }

#pragma warning disable RS0030 // Here it is known what may stay on the machine.
    static void KeepHere(string key, string value) => Preferences.SetString(key, value);
#pragma warning restore RS0030

    static string? Find(string key) => IsPlayers(key) ? Player.UserData.Settings.GetValueOrDefault(key) : Preferences.Find(key);

    static bool IsPlayers(string key) => !IsMachines(key) && !OfVisit.Contains(key);

    static bool IsMachines(string key) => OfMachine.Contains(key) || key.EndsWith(EventSwitch, StringComparison.Ordinal);
}
