using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using SQLitePCL;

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

    /// <summary>The time that counts for each changed row, because the disk writes some pages for it after the job.
    /// The actual time depends on the disk. If it is slow, a school would soon be over its limit.</summary>
    static readonly TimeSpan WritingTime = TimeSpan.FromMicroseconds(300);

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
        List<Job> waiting = [];
        while (waiting.Count > 0 || await jobs.Reader.WaitToReadAsync())
        {
            while (jobs.Reader.TryRead(out Job? job)) waiting.Add(job);
            waiting = [.. waiting.OrderBy(static job => job.DueAt)];
            Exception? failure = Run(waiting, out int count);
            // If the disk is full, run each job again by itself. Those that only read still succeed.
            foreach (Job job in waiting.Take(count)) job.Report(failure is null || count == 1 ? failure : Run([job], out _));
            waiting.RemoveRange(0, count);
        }
    }

    /// <summary>Runs the first jobs of a list, and stores their changes together.</summary>
    /// <param name="count">The number of these jobs, at least one.</param>
    /// <returns>The reason why nothing was stored, or null on success.</returns>
    Exception? Run(IReadOnlyList<Job> work, out int count)
    {
        count = 1;
        try
        {
            int before = database.Changes;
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
                job.Quota?.UseTime(used + WritingTime * (database.Changes - changes));
                all += used;
                // Jobs that are due don't wait until those of busy addresses are stored too.
                if (count == work.Count || all > MaxTogether || database.Changes - before > MaxChanges || count == due) break;
            }
            database.LimitLog();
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

    abstract class Job(AddressQuota? quota)
    {
        readonly long addedAt = Stopwatch.GetTimestamp();

        /// <summary>The quota of the client. Null for the server's own jobs.</summary>
        public AddressQuota? Quota => quota;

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
                    Quota?.UseSpace(database.Size - size);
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

/// <summary>A connection to the database, used by one job at a time.</summary>
public sealed class Database : IDisposable
{
    const int PageSize = 4096;

    /// <summary>SQLite's error code for a statement that was ended early.</summary>
    const int Interrupted = 9;

    /// <summary>The number of outdated rows that are deleted at once.</summary>
    public const int RowsAtOnce = 100;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    readonly Lock checkpoints = new();

    /// <summary>The number of long queries that other connections are running.</summary>
    int readers;

    internal Database(string file)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            // Let SQLite wait for other processes. It checks every few milliseconds, the client library only every 150.
            Run($"PRAGMA busy_timeout = 30000");
            Run($"PRAGMA journal_mode = WAL");
            Run($"PRAGMA synchronous = FULL");
            // After large changes, such as an update, the log would otherwise keep its size.
            Run($"PRAGMA journal_size_limit = 4000000");
            LimitLog();
            // SQLite's own function only converts ASCII letters.
            connection.CreateFunction("lower", static (string? text) => text?.ToLowerInvariant(), isDeterministic: true);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Called for each statement before it runs for the first time. Tests check how it will find its rows.</summary>
    internal static Action<SqliteCommand>? StatementCreated { get; set; }

    /// <summary>Completes when all queries in the background have ended.</summary>
    internal Task Background { get; private set; } = Task.CompletedTask;

    /// <summary>Whether a transaction is open. On a full disk, SQLite may have ended it by itself.</summary>
    internal bool IsInTransaction => raw.sqlite3_get_autocommit(connection.Handle) == 0;

    /// <summary>The number of rows changed since the connection was opened.</summary>
    internal int Changes => raw.sqlite3_total_changes(connection.Handle);

    /// <summary>The size of the content in bytes, including changes that aren't stored yet, but not the free pages that deleted rows leave.</summary>
    internal long Size => PageSize * (Read($"PRAGMA page_count", static row => row.GetInt64(0))[0]
        - Read($"PRAGMA freelist_count", static row => row.GetInt64(0))[0]);

    /// <summary>Creates tables and indexes. A table that an earlier version has defined differently is rebuilt and keeps its rows.</summary>
    internal void Define(string tables)
    {
        foreach (string definition in tables.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            // SQLite stores exactly this text with the table. Normalise the whitespace, so that line breaks make no difference.
            string text = string.Join(' ', definition.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)), made = text.Replace("IF NOT EXISTS ", "");
            if (made.Split(' ') is ["CREATE", "TABLE", var name, ..]
                && Read($"SELECT sql FROM sqlite_master WHERE type = 'table' AND name = {name}", static row => row.GetString(0)) is [var earlier]
                && earlier != made) RebuildTable(name, made);
            else RunText(text);
        }
    }

    /// <summary>Sets the number of pages in the log after which SQLite moves them to the database file. All jobs wait meanwhile.
    /// With its default of 1000 pages, that takes too long on some disks. During a long query of another connection, the pages have to stay,
    /// and the first job after it would move all of them. So this is turned off until <see cref="ReadApart"/> has moved them in the background.</summary>
    internal int LimitLog() => Volatile.Read(ref readers) == 0 ? Run($"PRAGMA wal_autocheckpoint = 50") : Run($"PRAGMA wal_autocheckpoint = 0");

    /// <summary>Runs a statement and returns the number of changed rows. Values in braces become parameters, never part of the text.</summary>
    public int Run(Sql sql) => Prepare(sql).ExecuteNonQuery();

    /// <summary>Runs a query and reads its rows.</summary>
    public List<T> Read<T>(Sql sql, Func<SqliteDataReader, T> read) => [.. ReadEach(sql, read)];

    /// <summary>Whether a query finds any row.</summary>
    public bool Exists(Sql sql) => ReadEach(sql, static _ => true).Any();

    /// <summary>Runs a query or statement that returns a single number.</summary>
    public int ReadNumber(Sql sql) => Read(sql, static row => row.GetInt32(0))[0];

    /// <summary>Runs a query and reads its rows one by one. The rest isn't searched if the caller stops early.</summary>
    public IEnumerable<T> ReadEach<T>(Sql sql, Func<SqliteDataReader, T> read)
    {
        using SqliteDataReader rows = Prepare(sql).ExecuteReader();
        while (rows.Read()) yield return read(rows);
    }

    /// <summary>Calls a function regularly while statements run. If it can't write to the disk, the statement ends with an error.</summary>
    public void CallDuringStatements(Action work) => raw.sqlite3_progress_handler(connection.Handle, 100, _ =>
    {
        try
        {
            work();
            return 0;
        }
        catch (IOException error)
        {
            // SQLite can't pass on exceptions.
            ServerLog.Fail("Writing to the disk failed", error.Message);
            return 1;
        }
    }, null);

    /// <summary>Runs a query that only reads. Returns false if it was ended because it took too long.</summary>
    public bool RunFor(TimeSpan limit, Action<Database> query)
    {
        long start = Stopwatch.GetTimestamp();
        raw.sqlite3_progress_handler(connection.Handle, 1000, _ => Stopwatch.GetElapsedTime(start) > limit ? 1 : 0, null);
        try
        {
            query(this);
            return true;
        }
        catch (SqliteException error) when (error.SqliteErrorCode == Interrupted)
        {
            return false;
        }
        finally
        {
            raw.sqlite3_progress_handler(connection.Handle, 0, null, null);
        }
    }

    /// <summary>Runs a long query in the background. Other jobs continue meanwhile. Errors only appear in the log.</summary>
    public Task RunApart(Action<Database> query) => Background = Task.WhenAll(Background, LowPriority.Run(() =>
    {
        try
        {
            ReadApart(query);
        }
        catch (Exception error)
        {
            ServerLog.Fail("A query in the background failed", $"{error}");
        }
    }));

    /// <summary>Runs a long query with a connection of its own. Jobs continue meanwhile.</summary>
    internal void ReadApart(Action<Database> query)
    {
        Interlocked.Increment(ref readers);
        try
        {
            using (var other = new Database(connection.DataSource)) query(other);
        }
        finally
        {
            try
            {
                Checkpoint();
            }
            finally
            {
                Interlocked.Decrement(ref readers);
            }
        }
    }

    /// <summary>Runs a part of the job in a savepoint. An exception undoes that part and nothing else.</summary>
    public T RunInSavepoint<T>(Func<T> work)
    {
        Run($"SAVEPOINT part");
        T result;
        try
        {
            result = work();
        }
        catch when (IsInTransaction)
        {
            Run($"ROLLBACK TO part");
            Run($"RELEASE part");
            throw;
        }
        Run($"RELEASE part");
        return result;
    }

    /// <summary>Deletes some of the rows that meet a condition, and returns their number. To delete all, repeat this in jobs of their own:
    /// others would wait too long for a single one.</summary>
    public int DeleteSome(string table, Sql condition)
    {
        string key = KeyOf(table);
        var delete = new Sql(0, 0);
        delete.AppendLiteral($"DELETE FROM {table} WHERE ({key}) IN (SELECT {key} FROM {table} WHERE {condition.Text} LIMIT {RowsAtOnce})");
        delete.Values.AddRange(condition.Values);
        return Run(delete);
    }

    /// <summary>The tables that have a "user_id" column.</summary>
    public List<string> TablesOfPlayers() => Read(
        $"SELECT m.name FROM sqlite_master m JOIN pragma_table_info(m.name) c WHERE m.type = 'table' AND c.name = 'user_id'",
        static row => row.GetString(0));

    /// <summary>The columns of a table's primary key, separated by commas.</summary>
    public string KeyOf(string table) =>
        Read($"SELECT group_concat(name) FROM pragma_table_info({table}) WHERE pk", static row => row.GetString(0))[0];

    /// <summary>Deletes all data of a player, from every table that has a "user_id" column.</summary>
    public void DeletePlayer(string player)
    {
        foreach (string table in TablesOfPlayers())
        {
            var delete = new Sql(0, 1);
            delete.AppendLiteral($"DELETE FROM {table} WHERE user_id = ");
            delete.AppendFormatted(player);
            Run(delete);
        }
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    /// <summary>Rolls back a transaction that couldn't be stored.</summary>
    internal void Rollback()
    {
        try
        {
            Run($"ROLLBACK");
        }
        catch (SqliteException)
        {
            // SQLite has already done so by itself.
        }
    }

    /// <summary>Moves changes from the log to the database file, with a connection of its own. Other jobs continue meanwhile.</summary>
    void Checkpoint()
    {
        // SQLite skips a checkpoint while another one runs. The next job would then have to move what that one leaves in the log.
        lock (checkpoints)
        {
            using var other = new Database(connection.DataSource);
            other.Run($"PRAGMA wal_checkpoint");
        }
    }

    /// <summary>Rebuilds a table and copies its rows. New columns start empty.</summary>
    void RebuildTable(string name, string definition)
    {
        string earlier = $"{name}_earlier";
        RunText($"ALTER TABLE {name} RENAME TO {earlier}");
        RunText(definition);
        List<string> known = Read($"SELECT name FROM pragma_table_info({earlier})", static row => row.GetString(0));
        List<(string Name, string Value)> columns = Read(
            $"SELECT name, type, \"notnull\" AND dflt_value IS NULL FROM pragma_table_info({name})",
            row => (Name: row.GetString(0), Value: known.Contains(row.GetString(0)) ? row.GetString(0)
                : !row.GetBoolean(2) ? "" : row.GetString(1) == "TEXT" ? "''" : "0")).FindAll(static column => column.Value.Length > 0);
        string names = string.Join(", ", columns.Select(static column => column.Name)),
            values = string.Join(", ", columns.Select(static column => column.Value));
        RunText($"INSERT OR IGNORE INTO {name} ({names}) SELECT {values} FROM {earlier}");
        RunText($"DROP TABLE {earlier}");
    }

    /// <summary>Runs a statement that the code itself has composed, because names can't be passed as parameters.</summary>
    void RunText(string statement)
    {
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = statement;
        command.ExecuteNonQuery();
    }

    SqliteCommand Prepare(Sql sql)
    {
        string text = sql.Text;
        bool isKnown = commands.TryGetValue(text, out SqliteCommand? command);
        if (command is null)
        {
            commands[text] = command = connection.CreateCommand();
            command.CommandText = text;
        }
        command.Parameters.Clear();
        for (int i = 0; i < sql.Values.Count; i++) command.Parameters.AddWithValue($"$p{i}", sql.Values[i] ?? DBNull.Value);
        if (!isKnown) StatementCreated?.Invoke(command);
        return command;
    }
}

/// <summary>An SQL statement written as an interpolated string. Values in braces are passed as parameters.</summary>
[InterpolatedStringHandler]
public readonly struct Sql(int literalLength, int formattedCount)
{
    readonly StringBuilder text = new(literalLength + formattedCount * 4);

    internal string Text => text.ToString();

    internal List<object?> Values { get; } = new(formattedCount);

    public void AppendLiteral(string part) => text.Append(part);

    public void AppendFormatted<T>(T value)
    {
        text.Append("$p").Append(Values.Count);
        Values.Add(value);
    }
}
