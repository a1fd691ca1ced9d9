using System.Globalization;

namespace Hedgerow;

/// <summary>Formats the remaining time of countdowns.</summary>
public static class CountdownText
{
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    /// <summary>Formats as hours, minutes and seconds, or as days and hours if more than a day remains.</summary>
    public static string Of(long seconds)
    {
        long left = Math.Max(seconds, 0);
        return left > Day
            ? string.Create(CultureInfo.InvariantCulture, $"{left / Day}{Word("key_day")} {left % Day / Hour}{Word("key_hour")}")
            : string.Create(CultureInfo.InvariantCulture, $"{left / Hour:00}:{left / 60 % 60:00}:{left % 60:00}");
    }

    /// <summary>Formats as minutes and seconds, even above 60 minutes.</summary>
    public static string Minutes(long seconds)
    {
        long left = Math.Max(seconds, 0);
        return string.Create(CultureInfo.InvariantCulture, $"{left / 60:00}:{left % 60:00}");
    }

    static string Word(string key) => GameManager.instance.Localize.GetLocalizeValue(key);
}
