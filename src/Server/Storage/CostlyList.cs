using System.Diagnostics;

namespace Hedgerow.Server;

/// <summary>A list whose query has to read a whole table, such as the teams' leaderboard. It is stored for a hundred times as long as the query has taken,
/// so that it hardly uses any of the store's time, and small servers always return the current state.</summary>
sealed class CostlyList<T>(Func<Database, List<T>> load)
{
    const int Pause = 100;

    /// <summary>The maximum age of the list, in case the query was only slow because the machine was busy.</summary>
    static readonly TimeSpan MaxAge = TimeSpan.FromSeconds(20);

    List<T> rows = [];
    long outdatedAt;

    /// <summary>The current rows. Must be called from a job of the store.</summary>
    public List<T> Get(Database db)
    {
        long start = Stopwatch.GetTimestamp();
        if (start < outdatedAt) return rows;
        rows = load(db);
        TimeSpan age = Stopwatch.GetElapsedTime(start) * Pause;
        outdatedAt = Stopwatch.GetTimestamp() + (long)((age < MaxAge ? age : MaxAge).TotalSeconds * Stopwatch.Frequency);
        return rows;
    }
}
