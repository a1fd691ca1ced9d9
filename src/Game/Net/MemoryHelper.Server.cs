namespace Hedgerow;

/// <summary>Cached data from the server and the team.</summary>
public static partial class MemoryHelper
{
    /// <summary>How far this machine's clock was ahead of network time. Stored so that the next start does not mistake the known error for a jump.</summary>
    public static TimeSpan GetClockError() => TimeSpan.FromSeconds(GetLong("ClockError"));

    /// <summary>Errors of a day or more are not stored, because players soon correct a clock that shows the wrong date.</summary>
    public static void SetClockError(TimeSpan ahead) => SetValue("ClockError", ahead.Duration() < TimeSpan.FromDays(1) ? (long)ahead.TotalSeconds : 0);

    /// <summary>The list of events as received from the server.</summary>
    public static string GetActivityInfo() => GetString("ActivityInfo");

    public static void SetActivityInfo(string value) => SetValue("ActivityInfo", value);

    public static void DeleteActivityInfo() => DeleteKey("ActivityInfo");

    /// <summary>Awards given to the player that the server has not confirmed yet.</summary>
    public static List<string> GetSyncAwardIdList() => GetStringListCache("AwardIdList");

    public static void AddSyncAwardId(string awardId) => AddStringListCache("AwardIdList", [awardId]);

    /// <summary>Removes awards that the server has confirmed. Newer ones stay.</summary>
    public static void DeleteSyncAwardIdList(IEnumerable<string> awardIds) => RemoveStringListCache("AwardIdList", awardIds);

    public static string GetOpenedAnnounceEmailList() => GetString("OpenedAnnounceEmailList");

    public static void SetOpenedAnnounceEmailList(string value) => SetValue("OpenedAnnounceEmailList", value);

    public static string GetTodayPopupedAnnounceEmailList() => GetString("TodayPopupedAnnounceEmailList");

    public static void SetTodayPopupedAnnounceEmailList(string value) => SetValue("TodayPopupedAnnounceEmailList", value);

    public static void DeleteTodayPopupedAnnounceEmailList() => DeleteKey("TodayPopupedAnnounceEmailList");

    /// <summary>Mailbox messages with awards that were created on this machine.</summary>
    public static string GetClientAwardEmail() => GetString("ClientAwardEmail");

    public static void SetClientAwardEmail(string value) => SetValue("ClientAwardEmail", value);

    public static int GetChatIndex() => GetInt("ChatIndex");

    public static void SetChatIndex(int index) => SetValue("ChatIndex", index);

    /// <summary>The id of the team that the cached chat belongs to.</summary>
    public static string GetChatTeam() => GetString("ChatTeam");

    public static void SetChatTeam(string id) => SetValue("ChatTeam", id);

    public static string GetChatInfo() => GetString("ChatInfo");

    public static void SetChatInfo(string value) => SetValue("ChatInfo", value);

    public static bool GetFirstJoinTeamAwardEmailFlag() => GetBool("FirstJoinTeamAwardEmailFlag");

    public static void SetFirstJoinTeamAwardEmailFlag(bool isTrue) => SetValue("FirstJoinTeamAwardEmailFlag", isTrue);

    /// <summary>The time at which the player last asked the team for lives.</summary>
    public static long GetRequestLifeTime() => GetLong("RequestLifeTime");

    public static void SetRequestLifeTime(long time) => SetValue("RequestLifeTime", time);
}
