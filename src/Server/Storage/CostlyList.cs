using System.Diagnostics;

namespace Hedgerow.Server;

/// <summary>A list whose query has to read a whole table, such as a leaderboard. It is stored for a hundred times as long as the query has taken,
/// so that it hardly uses any processor time, and small servers always return the current state.
/// On large ones, the query runs in the background, and players get the previous list meanwhile.</summary>
sealed class CostlyList<T>(Func<Database, List<T>> load)
{
    const int Pause = 100;

    /// <summary>The longest time for which the list is stored, in case the query was only slow because the machine was busy.
    /// After this time, a query in the background has ended or failed.</summary>
    static readonly TimeSpan MaxAge = TimeSpan.FromMinutes(2);

    /// <summary>The longest query that runs in a job of the store, for which all other jobs wait.</summary>
    static readonly TimeSpan MaxWait = TimeSpan.FromMilliseconds(20);

    /// <summary>The same for a list that is still empty, such as on a new server.</summary>
    static readonly TimeSpan MaxFirstWait = TimeSpan.FromSeconds(1);

    List<T> rows = [];

    /// <summary>The time that the query takes. Until it has succeeded, it only runs in the background,
    /// because an error in a job of the store also undoes the jobs that run together with it.</summary>
    TimeSpan time = MaxWait;

    long outdatedAt;

    /// <summary>Runs the query when the server starts. On a large server it takes seconds, and the first players would get an empty list meanwhile.
    /// The next request runs it again, because a new server has no players or teams yet. If the query fails, the server still starts.</summary>
    public void Prepare(Store store) => store.Do(db => db.RunApart(reader => (rows, time) = (load(reader), TimeSpan.Zero))).Unwrap().Wait();

    /// <summary>The current rows. Must be called from a job of the store.</summary>
    public List<T> Get(Database db)
    {
        if (Stopwatch.GetTimestamp() < Volatile.Read(ref outdatedAt)) return rows;
        if (time >= MaxWait || !db.RunFor(rows.Count > 0 ? MaxWait : MaxFirstWait, Load))
        {
            KeepFor(MaxAge);
            db.RunApart(Load);
        }
        return rows;
    }

    void Load(Database db)
    {
        long start = Stopwatch.GetTimestamp();
        time = MaxWait;
        rows = load(db);
        time = Stopwatch.GetElapsedTime(start);
        KeepFor(time * Pause < MaxAge ? time * Pause : MaxAge);
    }

    void KeepFor(TimeSpan age) => Volatile.Write(ref outdatedAt, Stopwatch.GetTimestamp() + (long)(age.TotalSeconds * Stopwatch.Frequency));
}
