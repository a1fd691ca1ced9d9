using System.Globalization;

namespace Hedgerow;

/// <summary>Converts between seconds since 1970 and local dates, with the time zone rules that apply on the date in question.</summary>
public static partial class TimeHelper
{
    /// <summary>The first and last times that can be converted to a date in every time zone.</summary>
    static readonly long First = DateTimeOffset.MinValue.AddDays(1).ToUnixTimeSeconds(), Last = DateTimeOffset.MaxValue.AddDays(-1).ToUnixTimeSeconds();

    static TimeZoneInfo Zone => Device.Clock.LocalTimeZone;

    /// <summary>Converts seconds since 1970. Impossible times, which a server may have sent, become the first or last possible date.</summary>
    public static DateTime ConvertTimestampToDateTime(long timestamp) =>
        TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(timestamp, First, Last)), Zone).DateTime;

    public static long ConvertDateTimeToTimestamp(DateTime local)
    {
        TimeSpan sinceStart = DateTime.SpecifyKind(local, DateTimeKind.Unspecified) - Zone.GetUtcOffset(local) - DateTime.UnixEpoch;
        return (long)Math.Round(sinceStart.TotalSeconds, MidpointRounding.ToEven);
    }

    /// <summary>Converts a text with seconds since 1970 to a local date. Returns the default date for an empty text.</summary>
    public static DateTime ConvertStringToDateTime(string timeStamp)
    {
        if (!string.IsNullOrEmpty(timeStamp)) return ConvertTimestampToDateTime(long.Parse(timeStamp, CultureInfo.InvariantCulture));
        LogUtil.LogError("A time is missing: using the earliest possible date");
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
