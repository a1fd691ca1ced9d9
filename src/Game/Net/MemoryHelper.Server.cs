namespace Hedgerow;

/// <summary>What the server and the team have told, until they are asked again.</summary>
public static partial class MemoryHelper
{
    /// <summary>By how much this machine's clock was ahead of the network's. It is so at the next start, too: that is no jump of the clock.</summary>
    public static TimeSpan GetClockError() => TimeSpan.FromSeconds(GetLong("ClockError"));

    /// <summary>Nobody leaves a clock wrong for long that shows another day.</summary>
    public static void SetClockError(TimeSpan ahead) => SetValue("ClockError", ahead.Duration() < TimeSpan.FromDays(1) ? (long)ahead.TotalSeconds : 0);

    /// <summary>The list of activities as the server sent it.</summary>
    public static string GetActivityInfo() => GetString("ActivityInfo");

    public static void SetActivityInfo(string value) => SetValue("ActivityInfo", value);

    public static void DeleteActivityInfo() => DeleteKey("ActivityInfo");

    /// <summary>Awards that the server does not know to be given yet.</summary>
    public static List<string> GetSyncAwardIdList() => GetStringListCache("AwardIdList");

    public static void AddSyncAwardId(string awardId) => AddStringListCache("AwardIdList", [awardId]);

    /// <summary>Forgets awards that the server has confirmed. Those that came meanwhile stay.</summary>
    public static void DeleteSyncAwardIdList(IEnumerable<string> awardIds) => RemoveStringListCache("AwardIdList", awardIds);

    public static string GetOpenedAnnounceEmailList() => GetString("OpenedAnnounceEmailList");

    public static void SetOpenedAnnounceEmailList(string value) => SetValue("OpenedAnnounceEmailList", value);

    public static string GetTodayPopupedAnnounceEmailList() => GetString("TodayPopupedAnnounceEmailList");

    public static void SetTodayPopupedAnnounceEmailList(string value) => SetValue("TodayPopupedAnnounceEmailList", value);

    public static void DeleteTodayPopupedAnnounceEmailList() => DeleteKey("TodayPopupedAnnounceEmailList");

    /// <summary>Letters with awards that this machine wrote itself.</summary>
    public static string GetClientAwardEmail() => GetString("ClientAwardEmail");

    public static void SetClientAwardEmail(string value) => SetValue("ClientAwardEmail", value);

    public static int GetChatIndex() => GetInt("ChatIndex");

    public static void SetChatIndex(int index) => SetValue("ChatIndex", index);

    /// <summary>The team that the kept chat belongs to.</summary>
    public static string GetChatTeam() => GetString("ChatTeam");

    public static void SetChatTeam(string id) => SetValue("ChatTeam", id);

    public static string GetChatInfo() => GetString("ChatInfo");

    public static void SetChatInfo(string value) => SetValue("ChatInfo", value);

    /// <summary>When the player asked the team for lives.</summary>
    public static long GetRequestLifeTime() => GetLong("RequestLifeTime");

    public static void SetRequestLifeTime(long time) => SetValue("RequestLifeTime", time);
}
