using System.Globalization;

namespace Hedgerow;

/// <summary>How the seconds of countdowns are written on buttons, bars and pages.</summary>
public static class CountdownText
{
    const long Hour = TimeSpan.SecondsPerHour, Day = TimeSpan.SecondsPerDay;

    /// <summary>Hours, minutes and seconds; days and hours for what lasts longer than a day.</summary>
    public static string Of(long seconds)
    {
        long left = Math.Max(seconds, 0);
        return left > Day
            ? string.Create(CultureInfo.InvariantCulture, $"{left / Day}{Word("key_day")} {left % Day / Hour}{Word("key_hour")}")
            : string.Create(CultureInfo.InvariantCulture, $"{left / Hour:00}:{left / 60 % 60:00}:{left % 60:00}");
    }

    /// <summary>Minutes and seconds, however many minutes there are.</summary>
    public static string Minutes(long seconds)
    {
        long left = Math.Max(seconds, 0);
        return string.Create(CultureInfo.InvariantCulture, $"{left / 60:00}:{left % 60:00}");
    }

    static string Word(string key) => GameManager.instance.Localize.GetLocalizeValue(key);
}
