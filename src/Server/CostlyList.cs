using System.Diagnostics;

namespace Hedgerow.Server;

/// <summary>A list whose query has to read a whole table, such as a leaderboard. It is stored for a hundred times as long as the query has taken,
/// so that it never uses more than a hundredth of the store's time, and small servers always return the current state.</summary>
sealed class CostlyList<T>(Func<Database, List<T>> load)
{
    const int Pause = 100;

    List<T> rows = [];
    long outdatedAt;

    /// <summary>The current rows. Must be called from a job of the store.</summary>
    public List<T> Get(Database db)
    {
        long start = Stopwatch.GetTimestamp();
        if (start < outdatedAt) return rows;
        rows = load(db);
        outdatedAt = Stopwatch.GetTimestamp() + (Stopwatch.GetTimestamp() - start) * Pause;
        return rows;
    }
}
