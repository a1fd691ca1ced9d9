using System.Globalization;
using System.Reflection;

namespace Hedgerow.Server;

/// <summary>Limits the values that games report to what is possible.</summary>
static class ReportLimits
{
    /// <summary>The most prizes of an event that a level can bring (a hard one with a double bonus), and the least seconds that it takes.</summary>
    const int PrizesOfLevel = ActivityInfo.HardLevelFactor * 2, SecondsOfLevel = 15;

    /// <summary>The number of levels in the game when the server was built.</summary>
    public static readonly int Levels = int.Parse(typeof(ReportLimits).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .First(static value => value.Key == "Levels").Value!, CultureInfo.InvariantCulture);

    /// <summary>Limits the number of passed levels to that in the save data, plus one: the save data arrives some seconds after a win.</summary>
    /// <param name="reported">The number that the game has sent.</param>
    public static int Passed(Database db, string player, int reported)
    {
        long saved = db.Read($"SELECT archive ->> '$.MaxPassLevelId.Value' FROM accounts WHERE user_id = {player} AND archive <> ''",
            static row => row.IsDBNull(0) ? Levels : row.GetInt64(0)).FirstOrDefault();
        return Math.Clamp(reported, 0, (int)Math.Clamp(saved, 0, Levels - 1) + 1);
    }

    /// <summary>Limits a reported number of prizes to what a player can have won since the start of an event.</summary>
    public static int Prizes(ActivityInfo run, int reported) =>
        (int)Math.Clamp(reported, 0, PrizesOfLevel * (1 + (Clock.Now.ToUnixTimeSeconds() - run.start_ts) / SecondsOfLevel));
}
