using System.Diagnostics;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>Stores the server's data in one file.
/// Jobs run one after another, each as a whole or not at all. They are only reported as done once their changes are safely on the disk.</summary>
public sealed class Store : IAsyncDisposable
{
    /// <summary>The maximum number of jobs that are written to the disk together.</summary>
    const int MaxTogether = 100;

    /// <summary>The name of a backup that isn't complete yet.</summary>
    public const string Unfinished = "unfinished";

    /// <summary>SQLite's error codes for a damaged file, and for one that isn't a database.</summary>
    const int Corrupt = 11, NoDatabase = 26;

    /// <summary>SQLite's error codes for a disk error, and for a full disk. They aren't the fault of the job.</summary>
    const int DiskError = 10, DiskFull = 13;

    /// <summary>How long writing must have worked before a failing disk counts as sound again.</summary>
    static readonly TimeSpan RecoveryTime = TimeSpan.FromMinutes(1);

    /// <summary>The maximum number of requests of one address that are processed at once, and of those that wait for it.
    /// All other players wait for their jobs. The limits are high enough for a school that shares one address.</summary>
    const int MaxProcessed = 100, MaxUnprocessed = 3000;

    /// <summary>The number of pages by which the clients of an address can let the database grow at once and per hour: 40 MB, and then 20 MB a day.</summary>
    const int PagesAtOnce = 10_000, PagesPerHour = 200;

    readonly PartitionedRateLimiter<string> processing = RateLimits.PlacesPerAddress(MaxProcessed, MaxUnprocessed * Clock.RateLimitFactor);
    readonly PartitionedRateLimiter<string> space = RateLimits.PerKey(PagesAtOnce, PagesPerHour, TimeSpan.FromHours(1));
    readonly Channel<Job> jobs = Channel.CreateUnbounded<Job>(new() { SingleReader = true });
    readonly string file;
    readonly FileStream folderLock;
    readonly Database database;
    readonly Task worker;
    long? failedAt;

    public Store(string file)
    {
        this.file = file;
        string folder = Path.GetDirectoryName(file)!;
        PrivateFiles.CreateFolder(folder, $"{Path.GetFileName(file)}*");
        // Create the file with access for its owner only. SQLite gives the same permissions to the files next to it.
        if (!File.Exists(file)) new FileStream(file, PrivateFiles.NewFile()).Dispose();
        folderLock = Lock(folder);
        try
        {
            database = Open(file);
        }
        catch
        {
            folderLock.Dispose();
            throw;
        }
        worker = Task.Run(Work);
    }

    /// <summary>Functions that delete data which was outdated at the given time, once a day.
    /// Each returns how much it has deleted and is called again until nothing is left, so that other jobs never wait for long.</summary>
    public List<Func<Database, DateTimeOffset, int>> CleanUps { get; } = [];

    /// <summary>Whether the disk has stored everything for a while.</summary>
    public bool IsHealthy => failedAt is null;

    /// <summary>Waits until another request of the client's address may be processed. Dispose the result afterwards.</summary>
    public async Task<IDisposable> Enter()
    {
        RateLimitLease place = await processing.AcquireAsync(RequestFilter.Client!);
        return place.IsAcquired ? place : throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
    }

    /// <summary>Runs a job and returns its result once it is safely stored. An exception undoes the changes of the job.</summary>
    /// <param name="then">Gets the result first, in the order of the jobs. All other jobs wait for it.</param>
    public Task<T> Do<T>(Func<Database, T> work, Action<T>? then = null)
    {
        var job = new Job<T>(this, work, then);
        jobs.Writer.TryWrite(job);
        return job.Done;
    }

    /// <summary>Creates the tables of a feature before the first request uses them.</summary>
    public void Define(string tables) => Do(db =>
    {
        db.Define(tables);
        return true;
    }).Wait();

    public async ValueTask DisposeAsync()
    {
        jobs.Writer.TryComplete();
        await worker;
        database.Dispose();
        await folderLock.DisposeAsync();
    }

    /// <summary>Writes a backup of the current data to another file, which only exists once it is complete. Jobs continue meanwhile.</summary>
    public void CopyTo(string copy)
    {
        string unfinished = Path.Combine(Path.GetDirectoryName(copy)!, Unfinished);
        try
        {
            // SQLite writes into an empty file that exists already. Create it with access for its owner only.
            new FileStream(unfinished, PrivateFiles.NewFile()).Dispose();
            using (var reader = new Database(file)) reader.Run($"VACUUM INTO {unfinished}");
            File.Move(unfinished, copy, overwrite: true);
        }
        finally
        {
            File.Delete(unfinished);
        }
    }

    /// <summary>Locks the folder, as two servers could let in the same player. The lock file stays: deleting it could remove another server's lock.</summary>
    static FileStream Lock(string folder)
    {
        try
        {
            return new FileStream(Path.Combine(folder, "players.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (error is not DirectoryNotFoundException and not PathTooLongException)
        {
            throw new IOException($"Another server uses '{Path.GetFullPath(folder)}', or it is not writable: {error.Message}", error);
        }
    }

    /// <summary>Opens the database. If it is damaged, the newest backup replaces it. Without a backup it starts empty: games upload their save data again.
    /// The damaged file is kept under another name.</summary>
    static Database Open(string file)
    {
        try
        {
            return new Database(file);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NoDatabase)
        {
            string kept = $"{file}.damaged-{Clock.Now.ToUnixTimeSeconds()}";
            foreach (string part in (string[])["", "-wal", "-shm"])
                if (File.Exists(file + part)) File.Move(file + part, kept + part);
            string? copy = Maintenance.NewestCopy(Path.GetDirectoryName(file)!);
            if (copy is not null) File.Copy(copy, file);
            ServerLog.Fail($"'{file}' is damaged and was renamed to '{kept}'", copy is null ? "no backup found, starting empty" : $"restored '{copy}'");
            return new Database(file);
        }
        catch (SqliteException error)
        {
            throw new IOException($"'{file}' can't be opened. Is its disk full? {error.Message}", error);
        }
    }

    async Task Work()
    {
        var together = new List<Job>();
        while (await jobs.Reader.WaitToReadAsync())
        {
            while (together.Count < MaxTogether && jobs.Reader.TryRead(out Job? job)) together.Add(job);
            Exception? failure = Run(together);
            // If the disk is full, run each job again by itself. Those that only read still succeed.
            foreach (Job job in together) job.Report(failure is null || together.Count == 1 ? failure : Run([job]));
            together.Clear();
        }
    }

    /// <summary>Runs jobs and stores their changes together.</summary>
    /// <returns>The reason why nothing was stored, or null on success.</returns>
    Exception? Run(List<Job> work)
    {
        try
        {
            int before = database.Changes;
            database.Run($"BEGIN IMMEDIATE");
            foreach (Job job in work) job.Run(database);
            database.Run($"COMMIT");
            // Even on a full disk, small changes succeed now and then, so wait for a while before reporting success.
            if (failedAt is { } then && database.Changes != before && Stopwatch.GetElapsedTime(then) > RecoveryTime)
            {
                failedAt = null;
                ServerLog.Write("Data can be saved again");
            }
            return null;
        }
        catch (Exception error)
        {
            database.Rollback();
            failedAt = Stopwatch.GetTimestamp();
            ServerLog.Fail("Data can't be saved. Games retry until it can", $"{error.Message} ({file})");
            return error;
        }
    }

    /// <summary>The number of pages that the clients of an address can still add.</summary>
    int SpaceLeft(string address) => (int)space.GetStatistics(address)!.CurrentAvailablePermits;

    abstract class Job
    {
        public abstract void Run(Database database);

        /// <summary>Reports the result, or the reason why there is none.</summary>
        public abstract void Report(Exception? failure);
    }

    sealed class Job<T>(Store store, Func<Database, T> work, Action<T>? then) : Job
    {
        readonly TaskCompletionSource<T> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
        readonly string? client = RequestFilter.Client;
        T result = default!;
        int added;
        Exception? ownFailure;

        public Task<T> Done => done.Task;

        public override void Run(Database database)
        {
            ownFailure = null;
            RequestFilter.Client = client;
            try
            {
                result = database.RunInSavepoint(() =>
                {
                    int pages = database.Pages;
                    T value = work(database);
                    added = Math.Max(database.Pages - pages, 0);
                    if (client is null || added == 0 || store.SpaceLeft(client) > 0) return value;
                    ServerLog.Fail("New data is rejected for now", $"too much came from {client}. If that is a proxy, add it with --proxy");
                    throw new RetryLaterException(StatusCodes.Status429TooManyRequests);
                });
            }
            catch (Exception error) when (database.IsInTransaction && error is not SqliteException { SqliteErrorCode: DiskError or DiskFull })
            {
                ownFailure = error;
            }
        }

        public override void Report(Exception? failure)
        {
            if (failure is not null) done.SetException(new StorageException(failure));
            else if (ownFailure is not null) done.SetException(ownFailure);
            if (done.Task.IsCompleted) return;
            // Only stored data counts. On a full disk, games repeat what failed.
            if (client is not null) store.space.AttemptAcquire(client, Math.Min(added, store.SpaceLeft(client))).Dispose();
            try
            {
                then?.Invoke(result);
            }
            catch (Exception error)
            {
                // Continue, because the other jobs are still waiting for their results.
                ServerLog.Fail("Notifying players of a change failed", $"{error}");
            }
            done.SetResult(result);
        }
    }
}

/// <summary>Thrown if the disk couldn't store a job. The failure has already been logged.</summary>
sealed class StorageException(Exception why) : RetryLaterException(StatusCodes.Status503ServiceUnavailable, why.Message);
