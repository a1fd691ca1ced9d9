using System.Diagnostics;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;

namespace Hedgerow.Server;

/// <summary>Stores the server's data in one file.
/// Jobs run one after another, each as a whole or not at all. They are only reported as done once their changes are safely on the disk.</summary>
public sealed class Store : IAsyncDisposable
{
    /// <summary>The time after which jobs that run together are written to the disk.</summary>
    static readonly TimeSpan MaxTogether = TimeSpan.FromMilliseconds(10);

    /// <summary>The number of changed rows after which jobs that run together are written. Each may be on other pages of the file,
    /// and some disks only write a few thousand pages per second.</summary>
    const int MaxChanges = 50;

    /// <summary>The time that counts for each page that is written for a job. The actual time depends on the disk.
    /// If it is slow, a school would soon be over its limit.</summary>
    static readonly TimeSpan WritingTime = TimeSpan.FromMicroseconds(200);

    /// <summary>The number of bytes of a backup that are written to the disk at once.</summary>
    const int SyncSize = 4 << 20;

    /// <summary>The name of a backup that isn't complete yet.</summary>
    public const string Unfinished = "unfinished";

    /// <summary>SQLite's error codes for a damaged file, and for one that isn't a database.</summary>
    const int Corrupt = 11, NoDatabase = 26;

    /// <summary>SQLite's error codes for a disk error, and for a full disk. They aren't the fault of the job.</summary>
    const int DiskError = 10, DiskFull = 13;

    /// <summary>How long writing must have worked before a failing disk counts as sound again.</summary>
    static readonly TimeSpan RecoveryTime = TimeSpan.FromMinutes(1);

    readonly Channel<Job> jobs = Channel.CreateUnbounded<Job>(new() { SingleReader = true });
    readonly string file;
    readonly FileStream folderLock;
    readonly Database database;
    readonly Task worker;
    List<Job> waiting = [];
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

    /// <summary>Runs a job and returns its result once it is safely stored. An exception undoes the changes of the job.</summary>
    /// <param name="then">Gets the result first, in the order of the jobs. All other jobs wait for it.</param>
    public Task<T> Do<T>(Func<Database, T> work, Action<T>? then = null)
    {
        var job = new Job<T>(work, then, AddressQuota.Current);
        if (AddressQuota.Current is { } quota) return Wait(quota);
        jobs.Writer.TryWrite(job);
        return job.Done;

        async Task<T> Wait(AddressQuota quota)
        {
            try
            {
                using IDisposable place = await quota.Enter();
                jobs.Writer.TryWrite(job);
                return await job.Done;
            }
            finally
            {
                // What follows, such as compressing the reply, also waits for the client's turn.
                await quota.NextTurn();
            }
        }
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
        // Queries in the background still use the database file.
        await database.Background;
        database.Dispose();
        await folderLock.DisposeAsync();
    }

    /// <summary>Writes a backup of the current data to another file, which only exists once it is complete. Jobs continue meanwhile.</summary>
    public async Task CopyTo(string copy)
    {
        // After a backup, the log can be long. It keeps its size, because everybody would wait while it is shortened.
        await Do(static db => db.Run($"PRAGMA journal_size_limit = -1"));
        database.ReadApart(reader => Write(reader, copy));
    }

    static void Write(Database reader, string copy)
    {
        string unfinished = Path.Combine(Path.GetDirectoryName(copy)!, Unfinished);
        try
        {
            // SQLite writes into an empty file that exists already. Create it with access for its owner only.
            new FileStream(unfinished, PrivateFiles.NewFile()).Dispose();
            using (var written = new FileStream(unfinished, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite))
            {
                // SQLite only flushes the copy at the end, and the next change of a player would have to wait for all of it.
                long synced = 0;
                reader.CallDuringStatements(() =>
                {
                    long length = RandomAccess.GetLength(written.SafeFileHandle), start = Stopwatch.GetTimestamp();
                    if (length - synced < SyncSize) return;
                    synced = length;
                    written.Flush(flushToDisk: true);
                    // Leave the disk to the players for the same time.
                    Thread.Sleep(Stopwatch.GetElapsedTime(start));
                });
                reader.Run($"VACUUM INTO {unfinished}");
            }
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
        while (waiting.Count > 0 || await jobs.Reader.WaitToReadAsync())
        {
            ReceiveJobs();
            waiting = [.. waiting.OrderBy(static job => job.DueAt)];
            // Busy addresses can only change as much as the disk can write. Otherwise, the log would grow until everybody has to wait for it.
            if (database.IsBehind && waiting[0].DueAt > Stopwatch.GetTimestamp())
            {
                await Task.Delay(1);
                continue;
            }
            Exception? failure = Run(waiting, out int count);
            // If the disk is full, run each job again by itself. Those that only read still succeed, and often the others too once the log is moved.
            if (failure is not null) database.MoveChanges();
            foreach (Job job in waiting.Take(count)) job.Report(failure is null ? null : Run([job], out _));
            waiting.RemoveRange(0, count);
        }
    }

    /// <summary>Adds new jobs to those that wait.</summary>
    /// <returns>Whether one of them is due before a time, in ticks of <see cref="Stopwatch"/>.</returns>
    bool ReceiveJobs(long time = 0)
    {
        int known = waiting.Count;
        while (jobs.Reader.TryRead(out Job? job)) waiting.Add(job);
        return waiting.Skip(known).Any(job => job.DueAt < time);
    }

    /// <summary>Runs the first jobs of a list, and stores their changes together.</summary>
    /// <param name="count">The number of these jobs, at least one.</param>
    /// <returns>The reason why nothing was stored, or null on success.</returns>
    Exception? Run(IReadOnlyList<Job> work, out int count)
    {
        count = 1;
        int before = database.Changes, written = database.PagesWritten;
        try
        {
            database.Run($"BEGIN IMMEDIATE");
            long now = Stopwatch.GetTimestamp();
            // Running a job changes when the others of its address are due.
            int due = work.TakeWhile(job => job.DueAt <= now).Count();
            for (TimeSpan all = default; ; count++)
            {
                Job job = work[count - 1];
                int changes = database.Changes;
                long start = Stopwatch.GetTimestamp();
                job.Run(database);
                TimeSpan used = Stopwatch.GetElapsedTime(start);
                job.Quota?.UseTime(used);
                job.Changes = database.Changes - changes;
                all += used;
                if (count == work.Count || all > MaxTogether || database.Changes - before > MaxChanges) break;
                // Other jobs don't wait until those of busy addresses are stored too. While there is nothing to store, they also come before the next of these.
                if (count == due || due == 0 && database.Changes == before && ReceiveJobs(work[count].DueAt)) break;
            }
            database.LimitLog();
            database.Run($"COMMIT");
            database.ShortenLog();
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
        finally
        {
            // A page can contain changes of several jobs. Writing takes time even if it fails, as on a full disk.
            TimeSpan perChange = WritingTime * (database.PagesWritten - written) / Math.Max(database.Changes - before, 1);
            foreach (Job job in work.Take(count)) job.Quota?.UseTime(perChange * job.Changes);
        }
    }

    abstract class Job(AddressQuota? quota)
    {
        readonly long addedAt = Stopwatch.GetTimestamp();

        /// <summary>The quota of the client. Null for the server's own jobs.</summary>
        public AddressQuota? Quota => quota;

        /// <summary>The number of rows that the job has changed. A long one counts for each of its pages.</summary>
        public int Changes { get; set; }

        /// <summary>The time that determines the order of the jobs, in ticks of <see cref="Stopwatch"/>. Those of busy addresses are due later,
        /// so that no address can make others wait for its jobs, and the server's own jobs after a second.
        /// All others run in the order in which they came.</summary>
        public long DueAt => quota is null ? addedAt + Stopwatch.Frequency : Math.Max(addedAt, quota.TimeRecoveredAt);

        public abstract void Run(Database database);

        /// <summary>Reports the result, or the reason why there is none.</summary>
        public abstract void Report(Exception? failure);
    }

    sealed class Job<T>(Func<Database, T> work, Action<T>? then, AddressQuota? quota) : Job(quota)
    {
        readonly TaskCompletionSource<T> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
        T result = default!;
        long added;
        Exception? ownFailure;

        public Task<T> Done => done.Task;

        public override void Run(Database database)
        {
            ownFailure = null;
            // What this job starts, such as telling a team about it, counts for the same client.
            AddressQuota.Current = Quota;
            try
            {
                result = database.RunInSavepoint(() =>
                {
                    long size = database.Size;
                    T done = work(database);
                    Quota?.CheckSpace(added = database.Size - size);
                    return done;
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
            Quota?.UseSpace(added);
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
