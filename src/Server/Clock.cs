namespace Hedgerow.Server;

/// <summary>The server's time. All days begin at midnight UTC.</summary>
public static class Clock
{
    /// <summary>Where it comes from. Tests turn it on.</summary>
#pragma warning disable RS0030 // Here everybody gets it.
    public static TimeProvider Source { get; set; } = TimeProvider.System;
#pragma warning restore RS0030

    /// <summary>How many times faster games may ask than players do. Tests run days in seconds.</summary>
    public static int Haste { get; set; } = 1;

    public static DateTimeOffset Now => Source.GetUtcNow();

    /// <summary>What the clocks show where the server stands. Its animals sleep by it.</summary>
    public static DateTimeOffset Local => Source.GetLocalNow();

    /// <summary>Days since 1970.</summary>
    public static long Today => Now.ToUnixTimeSeconds() / TimeSpan.SecondsPerDay;

    /// <summary>When today ends.</summary>
    public static DateTimeOffset Tomorrow => DateTimeOffset.FromUnixTimeSeconds((Today + 1) * TimeSpan.SecondsPerDay);
}
