using System.Globalization;
using System.Reflection;

namespace Hedgerow.Server;

/// <summary>Limits the values that games report to what is possible.</summary>
static class ReportLimits
{
    /// <summary>The most prizes of an event that a level can bring (a hard one with a double bonus), and the least seconds that it takes.</summary>
    const int PrizesOfLevel = ActivityInfo.HardLevelFactor * 2, SecondsOfLevel = 15;

    /// <summary>The level of players who have passed all levels that the game had when the server was built.</summary>
    public static readonly int TopLevel = 1 + int.Parse(typeof(ReportLimits).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .First(static value => value.Key == "Levels").Value!, CultureInfo.InvariantCulture);

    /// <summary>Limits a reported number of prizes to what a player can have won since the start of an event.</summary>
    public static int Prizes(ActivityInfo run, int reported) =>
        (int)Math.Clamp(reported, 0, PrizesOfLevel * (1 + (Clock.Now.ToUnixTimeSeconds() - run.start_ts) / SecondsOfLevel));
}
