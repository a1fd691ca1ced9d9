using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;
using SQLitePCL;

namespace Hedgerow.Server;

/// <summary>A connection to the database, used by one job at a time.</summary>
public sealed class Database : IDisposable
{
    const int PageSize = 4096;

    /// <summary>SQLite's error code for a statement that was ended early.</summary>
    const int Interrupted = 9;

    /// <summary>The number of outdated rows that are deleted at once.</summary>
    public const int RowsAtOnce = 100;

    /// <summary>The number of changed pages after which they are moved from the log to the database file.</summary>
    const int MaxInLog = 100;

    /// <summary>The number of pages that can change while earlier changes are moved. After that, busy addresses wait until the move has ended.
    /// With many more, each move would take longer than the one before, until everybody has to wait.
    /// With far fewer, a school would wait whenever the processor is busy.</summary>
    const int MaxUnmoved = 2000;

    /// <summary>The number of pages from which the log counts as long. SQLite only starts the log again once all its pages have been moved,
    /// so it gets long if there are always changes.</summary>
    const int LongLog = 5000;

    /// <summary>After a long query, changes are moved from the log to the database file until that takes less than this time,
    /// or until there are no new ones. The next job has to move what others have added meanwhile.</summary>
    static readonly TimeSpan ShortCheckpoint = TimeSpan.FromMilliseconds(20);

    /// <summary>The maximum number of these repetitions. Some disks are never that fast.</summary>
    const int MaxCheckpoints = 50;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

    readonly Lock checkpoints = new();

    /// <summary>The database file, to flush it. It stays open as long as the connection, because closing it would release SQLite's locks.</summary>
    SafeFileHandle? file;

    /// <summary>The number of long queries that other connections are running.</summary>
    int readers;

    /// <summary>The number of pages that changed rows have taken, except the first of each.</summary>
    int furtherPages;

    /// <summary>The connection that moves changes from the log to the database file.</summary>
    Database? mover;

    /// <summary>The latest move in the background, and the value of <see cref="PagesWritten"/> at its start.</summary>
    Task moving = Task.CompletedTask;
    int moved;

    /// <summary>The time before which changes aren't moved again after a failure, in ticks of <see cref="Stopwatch"/>.</summary>
    long retryAt;

    /// <summary>Whether the log was long when changes were last moved.</summary>
    volatile bool isLogLong;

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
            Run($"PRAGMA journal_size_limit = 40000000");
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

    /// <summary>The number of rows changed since the connection was opened. A long one counts for each of its pages.</summary>
    internal int Changes => raw.sqlite3_total_changes(connection.Handle) + furtherPages;

    /// <summary>The number of pages written to the log since the connection was opened. A changed row takes several if it is long or in an index.</summary>
    internal int PagesWritten
    {
        get
        {
            // SQLite's own counter returns to 0 after some weeks with many players, so it is reset each time.
            raw.sqlite3_db_status(connection.Handle, raw.SQLITE_DBSTATUS_CACHE_WRITE, out int pages, out _, 1);
            return field += pages;
        }
    }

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

    /// <summary>Sets the number of pages in the log after which SQLite moves them to the database file by itself. All jobs wait meanwhile,
    /// so this is only for times with so many changes that <see cref="ShortenLog"/> can't keep up. During a long query of another connection,
    /// the pages have to stay, and the first job after it would move all of them. So this is turned off until <see cref="ReadApart"/> has moved them.</summary>
    internal int LimitLog() => Volatile.Read(ref readers) == 0 ? Run($"PRAGMA wal_autocheckpoint = 10000") : Run($"PRAGMA wal_autocheckpoint = 0");

    /// <summary>Whether the disk can't keep up with moving changes from the log to the database file.</summary>
    internal bool IsBehind => !moving.IsCompleted && (isLogLong || PagesWritten - moved > MaxUnmoved);

    /// <summary>Starts to move changes from the log to the database file if there are enough. Jobs continue meanwhile.</summary>
    internal void ShortenLog()
    {
        if (PagesWritten - moved < MaxInLog || !moving.IsCompleted) return;
        moved = PagesWritten;
        moving = Task.Run(() => MoveChanges());
    }

    /// <summary>Moves changes from the log to the database file. Then the log can be used again, also on a full disk.</summary>
    /// <param name="times">The maximum number of checkpoints, as jobs add to the log meanwhile.</param>
    internal void MoveChanges(int times = 1)
    {
        if (Stopwatch.GetTimestamp() < Volatile.Read(ref retryAt)) return;
        try
        {
            Checkpoint(times);
        }
        catch (Exception error) when (error is SqliteException or IOException)
        {
            // The log keeps the changes until there is space in the database file. An attempt can write up to 40 MB before it fails.
            Volatile.Write(ref retryAt, Stopwatch.GetTimestamp() + Stopwatch.Frequency);
        }
    }

    /// <summary>Runs a statement and returns the number of changed rows. Values in braces become parameters, never part of the text.</summary>
    public int Run(Sql sql) => Prepare(sql).ExecuteNonQuery();

    /// <summary>Counts a change of a long row, such as one with save data. The disk writes all its pages.</summary>
    public void CountLongRow(int size) => furtherPages += size / PageSize;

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
            using var other = new Database(connection.DataSource);
            query(other);
        }
        finally
        {
            MoveChanges(MaxCheckpoints);
            Interlocked.Decrement(ref readers);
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
        moving.Wait();
        mover?.Dispose();
        foreach (SqliteCommand command in commands.Values) command.Dispose();
        connection.Dispose();
        file?.Dispose();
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
    void Checkpoint(int times)
    {
        // SQLite skips a checkpoint while another one runs. The next job would then have to move what that one leaves in the log.
        lock (checkpoints)
        {
            mover ??= new Database(connection.DataSource);
            file ??= File.OpenHandle(connection.DataSource, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite);
            int before, pages = -1;
            TimeSpan used;
            do
            {
                long start = Stopwatch.GetTimestamp();
                (before, pages) = (pages, mover.Read($"PRAGMA wal_checkpoint", static row => row.GetInt32(1))[0]);
                isLogLong = pages > LongLog;
                // If jobs have added to the log meanwhile, SQLite leaves this to the next one, and everybody would wait for it.
                RandomAccess.FlushToDisk(file);
                used = Stopwatch.GetElapsedTime(start);
            }
            while (--times > 0 && used > ShortCheckpoint && pages != before);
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
