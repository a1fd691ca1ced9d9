using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Hedgerow.Server;

/// <summary>Keeps what the server knows in one file.
/// Work is done one piece after the other, each wholly or not at all, and nobody hears that it is done before it lies safely on the disk.</summary>
public sealed class Store : IAsyncDisposable
{
    /// <summary>Pieces of work that go to the disk together.</summary>
    const int MostAtOnce = 200;

    /// <summary>What the database calls a file that is damaged, and one that is none of its own.</summary>
    const int Corrupt = 11, NoDatabase = 26;

    /// <summary>What it says when the disk fails, and when that is full. It is not the work's fault.</summary>
    const int DiskError = 10, DiskFull = 13;

    /// <summary>How long all must have been kept before a failing disk counts as sound again.</summary>
    static readonly TimeSpan Trial = TimeSpan.FromMinutes(1);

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
        OwnerOnly.MakeFolder(folder, $"{Path.GetFileName(file)}*");
        // What the database makes beside it is closed as it is.
        if (!File.Exists(file)) new FileStream(file, OwnerOnly.NewFile()).Dispose();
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

    /// <summary>What each feature clears away once a day.
    /// It tells how much that was, and is called again until there is nothing left, so that nobody waits for long.</summary>
    public List<Func<Database, int>> Clearings { get; } = [];

    /// <summary>Whether the disk has taken all for a while.</summary>
    public bool IsSound => failedAt is null;

    /// <summary>Bytes that it takes on the disk.</summary>
    public long Size => new FileInfo(file).Length;

    /// <summary>Has a piece of work done, and hands over what comes out when it can no more be lost. What it throws undoes it.</summary>
    /// <param name="then">Gets what comes out first, in the order of the work. Everybody waits for it.</param>
    public Task<T> Do<T>(Func<Database, T> work, Action<T>? then = null)
    {
        var job = new Job<T>(work, then);
        jobs.Writer.TryWrite(job);
        return job.Done;
    }

    /// <summary>Makes the tables of a feature before anybody asks for what is in them.</summary>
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

    /// <summary>A checkpoint: brings what was kept lately from the log into the file itself. Work goes on meanwhile.</summary>
    public void Settle()
    {
        using var other = new Database(file);
        other.Run($"PRAGMA wal_checkpoint");
    }

    /// <summary>A backup: writes all that is kept at this moment into another file, which is there only when it is whole. Work goes on meanwhile.</summary>
    public void CopyTo(string copy)
    {
        string unfinished = $"{copy}.unfinished";
        File.Delete(unfinished);
        try
        {
            using (var reader = new Database(file)) reader.Run($"VACUUM INTO {unfinished}");
            File.Move(unfinished, copy, overwrite: true);
        }
        finally
        {
            File.Delete(unfinished);
        }
    }

    /// <summary>Two servers would each let a player in at the same time. The file stays: who deleted it could take it from another one.</summary>
    static FileStream Lock(string folder)
    {
        try
        {
            return new FileStream(Path.Combine(folder, "players.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException error) when (error is not DirectoryNotFoundException and not PathTooLongException)
        {
            throw new IOException($"Another server works with '{Path.GetFullPath(folder)}', or it can't be written: {error.Message}", error);
        }
    }

    /// <summary>Where the file is damaged, the newest copy takes its place, or it begins anew: players bring their own records.
    /// The damaged one stays under another name.</summary>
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
            string? copy = Upkeep.NewestCopy(Path.GetDirectoryName(file)!);
            if (copy is not null) File.Copy(copy, file);
            ServerLog.Fail($"'{file}' is damaged. It was kept as '{kept}'", copy is null ? "the server begins anew" : $"the server goes on from '{copy}'");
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
            while (together.Count < MostAtOnce && jobs.Reader.TryRead(out Job? job)) together.Add(job);
            Exception? failure = Run(together);
            // On a full disk those who only ask still get their answer.
            foreach (Job job in together) job.Tell(failure is null || together.Count == 1 ? failure : Run([job]));
            together.Clear();
        }
    }

    /// <returns>Why nothing of it was kept.</returns>
    Exception? Run(IReadOnlyList<Job> work)
    {
        try
        {
            int before = database.Changes;
            database.Run($"BEGIN IMMEDIATE");
            foreach (Job job in work) job.Run(database);
            database.Run($"COMMIT");
            // On a full disk small pieces still find room now and then.
            if (failedAt is { } then && database.Changes != before && Stopwatch.GetElapsedTime(then) > Trial)
            {
                failedAt = null;
                ServerLog.Tell("All is kept again");
            }
            return null;
        }
        catch (Exception error)
        {
            database.Undo();
            failedAt = Stopwatch.GetTimestamp();
            ServerLog.Fail("Nothing can be kept. Games ask again until it can", $"{error.Message} ({file})");
            return error;
        }
    }

    abstract class Job
    {
        public abstract void Run(Database database);

        /// <summary>Hands over what came out, or why nothing did.</summary>
        public abstract void Tell(Exception? failure);
    }

    sealed class Job<T>(Func<Database, T> work, Action<T>? then) : Job
    {
        readonly TaskCompletionSource<T> done = new(TaskCreationOptions.RunContinuationsAsynchronously);
        T result = default!;
        Exception? ownFailure;

        public Task<T> Done => done.Task;

        public override void Run(Database database)
        {
            ownFailure = null;
            try
            {
                result = database.Part(() => work(database));
            }
            catch (Exception error) when (database.IsAtWork && error is not SqliteException { SqliteErrorCode: DiskError or DiskFull })
            {
                ownFailure = error;
            }
        }

        public override void Tell(Exception? failure)
        {
            if (failure is not null) done.SetException(new NothingKept(failure));
            else if (ownFailure is not null) done.SetException(ownFailure);
            if (done.Task.IsCompleted) return;
            try
            {
                then?.Invoke(result);
            }
            catch (Exception error)
            {
                // Everybody else still waits.
                ServerLog.Fail("Players can't be told what was done", $"{error}");
            }
            done.SetResult(result);
        }
    }
}

/// <summary>Work that the disk has not taken. The log has heard of it.</summary>
sealed class NothingKept(Exception why) : Later(StatusCodes.Status503ServiceUnavailable, why.Message);

/// <summary>The database, for the one who works on it at the moment.</summary>
public sealed class Database : IDisposable
{
    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    internal Database(string file)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            Run($"PRAGMA journal_mode = WAL");
            Run($"PRAGMA synchronous = FULL");
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Hears of each statement before it runs for the first time: tests look at how it will find its rows.</summary>
    internal static Action<SqliteCommand>? IsNew { get; set; }

    /// <summary>Whether a piece of work is under way. Where the disk takes nothing more, the database may have ended it by itself.</summary>
    internal bool IsAtWork => raw.sqlite3_get_autocommit(connection.Handle) == 0;

    /// <summary>Rows that were changed since it was opened.</summary>
    internal int Changes => raw.sqlite3_total_changes(connection.Handle);

    /// <summary>Makes tables and indexes. A table that an earlier build has made otherwise is made anew, with what it held.</summary>
    internal void Define(string tables)
    {
        foreach (string definition in tables.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            // The database remembers a table by this very text: where its lines are broken must make no difference.
            string text = string.Join(' ', definition.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)), made = text.Replace("IF NOT EXISTS ", "");
            if (made.Split(' ') is ["CREATE", "TABLE", var name, ..]
                && Read($"SELECT sql FROM sqlite_master WHERE type = 'table' AND name = {name}", static row => row.GetString(0)) is [var earlier]
                && earlier != made) Renew(name, made);
            else RunText(text);
        }
    }

    /// <summary>Runs a statement and tells how many rows it changed. Values stand in braces and never become part of its text.</summary>
    public int Run(Sql sql) => Prepare(sql).ExecuteNonQuery();

    /// <summary>Reads the rows that a statement finds.</summary>
    public List<T> Read<T>(Sql sql, Func<SqliteDataReader, T> read)
    {
        using SqliteDataReader rows = Prepare(sql).ExecuteReader();
        var result = new List<T>();
        while (rows.Read()) result.Add(read(rows));
        return result;
    }

    /// <summary>Does a part of the work behind a savepoint: what it throws undoes that part, and nothing else.</summary>
    public T Part<T>(Func<T> work)
    {
        Run($"SAVEPOINT part");
        T result;
        try
        {
            result = work();
        }
        catch when (IsAtWork)
        {
            Run($"ROLLBACK TO part");
            Run($"RELEASE part");
            throw;
        }
        Run($"RELEASE part");
        return result;
    }

    /// <summary>Deletes all that belongs to players: each table that has a column "user_id" knows them by it.</summary>
    public void Forget(IReadOnlyList<string> players)
    {
        List<string> tables = Read(
            $"SELECT m.name FROM sqlite_master m JOIN pragma_table_info(m.name) c WHERE m.type = 'table' AND c.name = 'user_id'",
            static row => row.GetString(0));
        foreach (string table in tables)
        {
            var delete = new Sql(0, 1);
            delete.AppendLiteral($"DELETE FROM {table} WHERE user_id IN (SELECT value FROM json_each(");
            delete.AppendFormatted(JsonHelper.SerializeObject(players));
            delete.AppendLiteral("))");
            Run(delete);
        }
    }

    public void Dispose()
    {
        foreach (SqliteCommand command in commands.Values) command.Dispose();
        connection.Dispose();
    }

    /// <summary>Ends a piece of work that could not be kept.</summary>
    internal void Undo()
    {
        try
        {
            Run($"ROLLBACK");
        }
        catch (SqliteException)
        {
            // The database has done so by itself.
        }
    }

    /// <summary>Makes a table anew and hands over its rows. A column that was not there begins empty.</summary>
    void Renew(string name, string definition)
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

    /// <summary>Runs what the code itself has written: names can't be handed over as values.</summary>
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
        if (!isKnown) IsNew?.Invoke(command);
        return command;
    }
}

/// <summary>A statement written as a "$" text: what stands in braces is handed over as a value.</summary>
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
