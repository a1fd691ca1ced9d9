using System.Data.Common;

namespace Hedgerow.Server;

/// <summary>The regular maintenance of the server: deletes outdated data, keeps backups of the last few days,
/// and writes statistics to the log.</summary>
sealed class Maintenance(Store store, string folder, Func<string?> statistics)
{
    /// <summary>The number of daily backups to keep.</summary>
    const int Copies = 3;

    const int RoundsBetweenStatistics = 5;
    static readonly TimeSpan Rate = TimeSpan.FromMinutes(2);

    readonly string copies = Path.Combine(folder, "backups");
    long cleared;
    int rounds;

    /// <summary>The latest backup, if any.</summary>
    public static string? NewestCopy(string folder) => CopiesIn(Path.Combine(folder, "backups")).LastOrDefault();

    public Task Live(CancellationToken end) => PeriodicWork.Every(Rate, () => Round(end), "Maintenance of the data folder failed", end);

    async Task Round(CancellationToken end)
    {
        if (++rounds % RoundsBetweenStatistics == 0 && statistics() is { } line) ServerLog.Write(line);
        long today = Clock.Today;
        if (cleared == today) return;
        if (await store.Do(FindDayBefore) is { } before)
            foreach (Func<Database, DateTimeOffset, int> cleanUp in store.CleanUps)
                while (await store.Do(db => cleanUp(db, Clock.StartOf(before))) > 0)
                    // The rest can take minutes. It is deleted after the next start.
                    if (end.IsCancellationRequested) return;
        await Copy();
        cleared = today;
    }

    /// <summary>The last day before today on which the server has run. Only data that was outdated by then is deleted.
    /// Otherwise, a clock that is ahead for a moment would delete the points of running events.</summary>
    static long? FindDayBefore(Database db)
    {
        db.Define("CREATE TABLE IF NOT EXISTS server_days (day INT PRIMARY KEY) WITHOUT ROWID");
        db.Run($"DELETE FROM server_days WHERE day > {Clock.Today}");
        db.Run($"INSERT OR IGNORE INTO server_days VALUES ({Clock.Today})");
        return db.Read($"SELECT max(day) FROM server_days WHERE day < {Clock.Today}", static row => row.IsDBNull(0) ? (long?)null : row.GetInt64(0))[0];
    }

    async Task Copy()
    {
        Directory.CreateDirectory(copies);
        string copy = CopyOfToday(copies);
        if (File.Exists(copy)) return;
        // The rest of a backup that was interrupted also takes up space.
        File.Delete(Path.Combine(copies, Store.Unfinished));
        // A backup must not take up the space that players' data needs.
        long size = await store.Do(static db => (long)db.Pages * Database.PageSize);
        if (new DriveInfo(copies).AvailableFreeSpace < size * 2)
        {
            ServerLog.Fail("Today's backup was not made", $"'{copies}' needs {size * 2 / 1_000_000} MB of free space");
            return;
        }
        store.CopyTo(copy);
        foreach (string old in CopiesIn(copies).SkipLast(Copies)) File.Delete(old);
    }

    static string CopyOfToday(string copies) => Path.Combine(copies, $"players-{Clock.Now:yyyy-MM-dd}.db");

    /// <summary>All backups, oldest first. Those with a date in the future were made while the clock was ahead.
    /// They count as the oldest, because they would otherwise replace all newer ones.</summary>
    static IEnumerable<string> CopiesIn(string copies) => !Directory.Exists(copies) ? [] : Directory.GetFiles(copies, "players-*.db")
        .OrderBy(copy => string.CompareOrdinal(copy, CopyOfToday(copies)) <= 0).ThenBy(static copy => copy, StringComparer.Ordinal);
}

/// <summary>Work that is repeated as long as the server runs.</summary>
static class PeriodicWork
{
    /// <summary>Runs the work immediately and then at a fixed rate. It continues after a failed round, for example on a full disk.</summary>
    public static async Task Every(TimeSpan rate, Func<Task> round, string whenItFails, CancellationToken end)
    {
        using var rounds = new PeriodicTimer(rate);
        using CancellationTokenRegistration last = end.Register(rounds.Dispose);
        do
        {
            try
            {
                await round();
            }
            catch (StorageException)
            {
                // This has already been logged.
            }
            catch (Exception error)
            {
                // For a disk error, the stack trace doesn't matter.
                ServerLog.Fail(whenItFails, error is IOException or DbException ? error.Message : $"{error}");
            }
        }
        while (await rounds.WaitForNextTickAsync(CancellationToken.None));
    }
}
