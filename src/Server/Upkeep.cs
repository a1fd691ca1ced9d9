using System.Data.Common;

namespace Hedgerow.Server;

/// <summary>What the server does for itself while it runs: it settles its file, clears away what nobody
/// needs any more, keeps a copy of each of the last days, and tells the log how it goes.</summary>
sealed class Upkeep(Store store, string folder, Func<string?> news)
{
    /// <summary>Days of which there is a copy.</summary>
    const int Copies = 3;

    const int RoundsBetweenNews = 5;
    static readonly TimeSpan Rate = TimeSpan.FromMinutes(2);

    readonly string copies = Path.Combine(folder, "backups");
    long cleared;
    int rounds;

    /// <summary>The copy that was made last, if there is one.</summary>
    public static string? NewestCopy(string folder) => CopiesIn(Path.Combine(folder, "backups")).LastOrDefault();

    public Task Live(CancellationToken end) => Rounds.Every(Rate, Round, "The server can't look after its files", end);

    public async Task Round()
    {
        if (++rounds % RoundsBetweenNews == 0 && news() is { } line) ServerLog.Tell(line);
        store.Settle();
        if (cleared == Clock.Today) return;
        foreach (Func<Database, int> clear in store.Clearings)
            while (await store.Do(clear) > 0) { }
        Copy();
        cleared = Clock.Today;
    }

    void Copy()
    {
        Directory.CreateDirectory(copies);
        string copy = Path.Combine(copies, $"players-{Clock.Now:yyyy-MM-dd}.db");
        if (File.Exists(copy)) return;
        // It must not take the last room from players.
        if (new DriveInfo(copies).AvailableFreeSpace < store.Size * 2)
        {
            ServerLog.Fail("There is no copy of today", $"'{copies}' has too little room for {store.Size / 1_000_000} MB");
            return;
        }
        store.CopyTo(copy);
        foreach (string old in CopiesIn(copies).SkipLast(Copies)) File.Delete(old);
    }

    static IEnumerable<string> CopiesIn(string copies) =>
        Directory.Exists(copies) ? Directory.GetFiles(copies, "players-*.db").Order(StringComparer.Ordinal) : [];
}

/// <summary>Work that comes again as long as the server runs.</summary>
static class Rounds
{
    /// <summary>Does it at once, and then at a rate. A round that fails, on a full disk for example, is not the last.</summary>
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
            catch (NothingKept)
            {
                // The log has heard of it.
            }
            catch (Exception error)
            {
                // Where the disk fails, it does not matter who wrote.
                ServerLog.Fail(whenItFails, error is IOException or DbException ? error.Message : $"{error}");
            }
        }
        while (await rounds.WaitForNextTickAsync(CancellationToken.None));
    }
}
