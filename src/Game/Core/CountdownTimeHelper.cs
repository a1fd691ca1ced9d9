using System.Globalization;

namespace Hedgerow.CustomUtility;

/// <summary>Which units a countdown shows: days, hours, minutes, seconds.</summary>
public enum TimeFormat { SS, MM_SS, HH_MM_SS, DD_HH_MM_SS, DD_HH_MM, DD_HH, DD, HH_MM }

/// <summary>Turns seconds into the countdown texts of pages.</summary>
public static class TimeHelper
{
    static string _day = "天", _hour = "时", _minute = "分", _second = "秒";

    /// <summary>Sets the words of the units in the player's language.</summary>
    public static void InitLocalization(string day, string hour, string minute, string second) =>
        (_day, _hour, _minute, _second) = (day, hour, minute, second);

    /// <param name="time">Seconds left.</param>
    /// <param name="isShowTimeWords">Whether each number carries the word of its unit.</param>
    /// <param name="isShowZeroWhenSingle">Whether numbers below ten begin with a zero.</param>
    /// <param name="isShowZeroWhenZero">Whether leading units that are zero are shown.</param>
    public static string ConvertTimeToString(long time, TimeFormat timeFormat, bool isShowTimeWords = true, bool isShowZeroWhenSingle = true, bool isShowZeroWhenZero = true, string? interval = ":") =>
        ConvertTimeToString(time, timeFormat, out _, out _, out _, out _, isShowTimeWords, isShowZeroWhenSingle, isShowZeroWhenZero, interval);

    public static string ConvertTimeToString(long time, TimeFormat timeFormat, out long days, out long hours, out long minutes, out long seconds, bool isShowTimeWords = true, bool isShowZeroWhenSingle = true, bool isShowZeroWhenZero = true, string? interval = ":")
    {
        bool hasDays = timeFormat is TimeFormat.DD_HH_MM_SS or TimeFormat.DD_HH_MM or TimeFormat.DD_HH or TimeFormat.DD;
        bool hasHours = timeFormat is TimeFormat.HH_MM_SS or TimeFormat.HH_MM || hasDays;
        bool hasMinutes = timeFormat is TimeFormat.MM_SS || hasHours;
        if (!hasMinutes && timeFormat != TimeFormat.SS) throw new ArgumentOutOfRangeException(nameof(timeFormat), timeFormat, null);

        // A timer that ends reports a time below zero once.
        seconds = Math.Max(time, 0);
        days = hasDays ? Take(ref seconds, 86400) : 0;
        hours = hasHours ? Take(ref seconds, 3600) : 0;
        minutes = hasMinutes ? Take(ref seconds, 60) : 0;

        string day = Unit(days, _day), hour = Unit(hours, _hour), minute = Unit(minutes, _minute), second = Unit(seconds, _second);
        if (!isShowZeroWhenZero && days == 0)
        {
            day = "";
            if (hours == 0) hour = "";
            if (hours == 0 && minutes == 0)
            {
                minute = "";
                if (seconds == 0) second = "0";
            }
        }
        string text = timeFormat switch
        {
            TimeFormat.SS => second,
            TimeFormat.MM_SS => minute + second,
            TimeFormat.HH_MM_SS => hour + minute + second,
            TimeFormat.DD_HH_MM_SS => day + hour + minute + second,
            TimeFormat.DD_HH_MM => day + hour + minute,
            TimeFormat.DD_HH => day + hour,
            TimeFormat.DD => day,
            _ => hour + minute,
        };
        return string.IsNullOrEmpty(interval) ? text : text.TrimEnd(interval.ToCharArray());

        string Unit(long count, string word) =>
            count.ToString(isShowZeroWhenSingle ? "00" : "0", CultureInfo.InvariantCulture) + (isShowTimeWords ? word : "") + interval;
    }

    static long Take(ref long seconds, int unit)
    {
        long whole = seconds / unit;
        seconds %= unit;
        return whole;
    }
}
