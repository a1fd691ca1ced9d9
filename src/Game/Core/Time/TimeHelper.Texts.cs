using System.Globalization;

namespace Hedgerow;

/// <summary>The units that a time is shown in. The first one includes everything above it: 90 minutes are "90:00" as <see cref="MM_SS"/>.</summary>
public enum TimeFormat { SS, MM_SS, HH_MM_SS, DD_HH_MM_SS, DD_HH_MM, DD_HH, DD, HH_MM }

/// <summary>Formats times as text.</summary>
public static partial class TimeHelper
{
    static string _day = "天", _hour = "时", _minute = "分", _second = "秒";

    /// <summary>Sets the words for the units of time.</summary>
    public static void InitLocalization(string day, string hour, string minute, string second) => (_day, _hour, _minute, _second) = (day, hour, minute, second);

    /// <summary>Formats a time in seconds, such as "01:02:05" or "2d 5h".</summary>
    /// <param name="isShowTimeWords">Whether each number is followed by the word for its unit.</param>
    /// <param name="isShowZeroWhenSingle">Whether numbers below 10 start with a 0.</param>
    /// <param name="isShowZeroWhenZero">Whether leading units are shown even if they are 0.</param>
    /// <param name="interval">The text between two units.</param>
    public static string ConvertTimeToString(long time, TimeFormat timeFormat,
        bool isShowTimeWords = true, bool isShowZeroWhenSingle = true, bool isShowZeroWhenZero = true, string? interval = ":") =>
        ConvertTimeToString(time, timeFormat, out _, out _, out _, out _, isShowTimeWords, isShowZeroWhenSingle, isShowZeroWhenZero, interval);

    /// <summary>Same as above, and also returns the numbers. Units that the format doesn't show are 0.</summary>
    public static string ConvertTimeToString(long time, TimeFormat timeFormat, out long days, out long hours, out long minutes, out long seconds,
        bool isShowTimeWords = true, bool isShowZeroWhenSingle = true, bool isShowZeroWhenZero = true, string? interval = ":")
    {
        const long minute = TimeSpan.SecondsPerMinute, hour = TimeSpan.SecondsPerHour, day = TimeSpan.SecondsPerDay;
        (days, hours, minutes, seconds) = timeFormat switch
        {
            TimeFormat.SS => (0, 0, 0, time),
            TimeFormat.MM_SS => (0, 0, time / minute, time % minute),
            TimeFormat.HH_MM_SS => (0, time / hour, time % hour / minute, time % minute),
            TimeFormat.HH_MM => (0, time / hour, time % hour / minute, 0),
            TimeFormat.DD_HH_MM_SS or TimeFormat.DD_HH_MM or TimeFormat.DD_HH or TimeFormat.DD =>
                (time / day, time % day / hour, time % hour / minute, time % minute),
            _ => throw new ArgumentOutOfRangeException(nameof(timeFormat)),
        };
        string dayText = Words(days, _day), hourText = Words(hours, _hour), minuteText = Words(minutes, _minute), secondText = Words(seconds, _second);
        if (!isShowZeroWhenZero && days <= 0)
        {
            dayText = "";
            if (hours <= 0) hourText = "";
            if (hours <= 0 && minutes <= 0)
            {
                minuteText = "";
                if (seconds <= 0) secondText = "0";
            }
        }
        string text = timeFormat switch
        {
            TimeFormat.SS => secondText,
            TimeFormat.MM_SS => GString.Concat(minuteText, secondText),
            TimeFormat.HH_MM_SS => GString.Concat(hourText, minuteText, secondText),
            TimeFormat.DD_HH_MM_SS => GString.Concat(dayText, hourText, GString.Concat(minuteText, secondText)),
            TimeFormat.DD_HH_MM => GString.Concat(dayText, hourText, minuteText),
            TimeFormat.DD_HH => GString.Concat(dayText, hourText),
            TimeFormat.DD => dayText,
            _ => GString.Concat(hourText, minuteText),
        };
        return string.IsNullOrEmpty(interval) ? text : text.TrimEnd([.. interval]);

        string Words(long unit, string word) => GenerateTimeWords(unit, word, isShowTimeWords, isShowZeroWhenSingle, interval);
    }

    /// <summary>Formats the number of one unit, followed by its word and the text between two units.</summary>
    public static string GenerateTimeWords(long time, string word, bool isShowTimeWords, bool isShowZeroWhenSingle, string? interval = ":") =>
        GString.Concat(time.ToString(isShowZeroWhenSingle ? "00" : "0", CultureInfo.InvariantCulture), isShowTimeWords ? word : "", interval ?? "");
}
