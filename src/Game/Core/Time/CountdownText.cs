namespace Hedgerow;

/// <summary>Formats the remaining time of countdowns.</summary>
public static class CountdownText
{
    /// <summary>Formats as hours, minutes and seconds, or as days and hours if more than a day remains.</summary>
    public static string Of(long seconds) => seconds > TimeSpan.SecondsPerDay
        ? TimeHelper.ConvertTimeToString(seconds, TimeFormat.DD_HH, isShowTimeWords: true, isShowZeroWhenSingle: false, interval: " ")
        : TimeHelper.ConvertTimeToString(Math.Max(seconds, 0), TimeFormat.HH_MM_SS, isShowTimeWords: false);

    /// <summary>Formats as minutes and seconds, even above 60 minutes.</summary>
    public static string Minutes(long seconds) => TimeHelper.ConvertTimeToString(Math.Max(seconds, 0), TimeFormat.MM_SS, isShowTimeWords: false);
}
