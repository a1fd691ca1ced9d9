namespace Hedgerow.Server;

/// <summary>The server's time. All days start at midnight UTC.</summary>
public static class Clock
{
    /// <summary>The time source. Tests replace it to move the time forward.</summary>
#pragma warning disable RS0030 // The only place that may use the banned API.
    public static TimeProvider Source { get; set; } = TimeProvider.System;
#pragma warning restore RS0030

    /// <summary>A factor by which the rate limits for games are raised, for tests that run through days in seconds.</summary>
    public static int RateLimitFactor { get; set; } = 1;

    public static DateTimeOffset Now => Source.GetUtcNow();

    /// <summary>The local time of the server. Its animals sleep at night.</summary>
    public static DateTimeOffset Local => Source.GetLocalNow();

    /// <summary>The current day, in days since 1970.</summary>
    public static long Today => DayOf(Now);

    /// <summary>The start of the next day.</summary>
    public static DateTimeOffset Tomorrow => StartOf(Today + 1);

    /// <summary>The day of a given time, in days since 1970.</summary>
    public static long DayOf(DateTimeOffset time) => time.ToUnixTimeSeconds() / TimeSpan.SecondsPerDay;

    /// <summary>The start of a given day.</summary>
    public static DateTimeOffset StartOf(long day) => DateTimeOffset.FromUnixTimeSeconds(day * TimeSpan.SecondsPerDay);
}
