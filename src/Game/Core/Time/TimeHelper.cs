using System.Globalization;

namespace Hedgerow;

/// <summary>Turns seconds since 1970 into local dates and back, with the rules that the player's time zone has on that very day.</summary>
public static class TimeHelper
{
    static TimeZoneInfo Zone => Device.Clock.LocalTimeZone;

    public static DateTime ConvertTimestampToDateTime(long timestamp) => TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(timestamp), Zone).DateTime;

    public static long ConvertDateTimeToTimestamp(DateTime local)
    {
        TimeSpan sinceStart = DateTime.SpecifyKind(local, DateTimeKind.Unspecified) - Zone.GetUtcOffset(local) - DateTime.UnixEpoch;
        return (long)Math.Round(sinceStart.TotalSeconds, MidpointRounding.ToEven);
    }

    /// <summary>The local date of a text that holds seconds since 1970; the first of all dates for an empty one.</summary>
    public static DateTime ConvertStringToDateTime(string timeStamp)
    {
        if (!string.IsNullOrEmpty(timeStamp)) return ConvertTimestampToDateTime(long.Parse(timeStamp, CultureInfo.InvariantCulture));
        LogUtil.LogError("A time is missing: the first of all dates is taken");
        return default;
    }

    public static TimeSpan GetTimeSpan(long seconds) => TimeSpan.FromSeconds(seconds);

    public static DateTime GetIncreaseDateTime(DateTime date, long seconds) => date.AddSeconds(seconds);

    public static DateTime GetDecreaseDateTime(DateTime date, long seconds) => date.AddSeconds(-seconds);

    public static bool CheckIsTheSameDay(long a, long b) => CheckIsTheSameDay(ConvertTimestampToDateTime(a), ConvertTimestampToDateTime(b));

    public static bool CheckIsTheSameDay(DateTime a, DateTime b) => a.Date == b.Date;

    /// <summary>Whether the second date is the day after the first.</summary>
    public static bool IsAddOne(DateTime a, DateTime b) => a.Date.AddDays(1) == b.Date;
}
