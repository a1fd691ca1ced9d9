using System.Globalization;
using System.Reflection;

namespace Hedgerow.Server;

/// <summary>What a game can have done at most: it may say more, and is not believed.</summary>
static class Believable
{
    /// <summary>Nobody wins more of an event's prizes than a hard level with a double bonus brings, or faster than this.</summary>
    const int PrizesOfLevel = 6, SecondsOfLevel = 15;

    /// <summary>The levels that the game had when the server was built.</summary>
    static readonly int Levels = int.Parse(typeof(Believable).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
        .First(static value => value.Key == "Levels").Value!, CultureInfo.InvariantCulture);

    /// <summary>The levels that a player has passed. Their record comes some seconds after a win, and may be one behind.</summary>
    public static int Passed(Database db, string player, int said)
    {
        long kept = db.Read($"SELECT archive ->> '$.MaxPassLevelId.Value' FROM accounts WHERE user_id = {player} AND archive <> ''",
            static row => row.IsDBNull(0) ? Levels : row.GetInt64(0)).FirstOrDefault();
        return (int)Math.Clamp(said, 0, Math.Min(kept + 1, Levels));
    }

    /// <summary>The prizes that somebody can have by now who has played all the time since an event began.</summary>
    public static int Prizes(ActivityInfo run, int said) =>
        (int)Math.Clamp(said, 0, PrizesOfLevel * (1 + (Clock.Now.ToUnixTimeSeconds() - run.start_ts) / SecondsOfLevel));
}
