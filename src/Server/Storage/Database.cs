using System.Runtime.CompilerServices;
using System.Text;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace Hedgerow.Server;

/// <summary>A connection to the database, used by one job at a time.</summary>
public sealed class Database : IDisposable
{
    public const int PageSize = 4096;

    /// <summary>The number of outdated rows that are deleted at once.</summary>
    public const int RowsAtOnce = 100;

    readonly SqliteConnection connection;
    readonly Dictionary<string, SqliteCommand> commands = [];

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

    /// <summary>Whether a transaction is open. On a full disk, SQLite may have ended it by itself.</summary>
    internal bool IsInTransaction => raw.sqlite3_get_autocommit(connection.Handle) == 0;

    /// <summary>The number of rows changed since the connection was opened.</summary>
    internal int Changes => raw.sqlite3_total_changes(connection.Handle);

    /// <summary>The number of pages with content, including changes that aren't stored yet, but not the free pages that deleted rows leave.</summary>
    internal int Pages => ReadNumber($"PRAGMA page_count") - ReadNumber($"PRAGMA freelist_count");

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
        string key = Read($"SELECT group_concat(name) FROM pragma_table_info({table}) WHERE pk", static row => row.GetString(0))[0];
        var delete = new Sql(0, 0);
        delete.AppendLiteral($"DELETE FROM {table} WHERE ({key}) IN (SELECT {key} FROM {table} WHERE {condition.Text} LIMIT {RowsAtOnce})");
        delete.Values.AddRange(condition.Values);
        return Run(delete);
    }

    /// <summary>Deletes all data of a player, from every table that has a "user_id" column.</summary>
    public void DeletePlayer(string player)
    {
        foreach (string table in Read(
            $"SELECT m.name FROM sqlite_master m JOIN pragma_table_info(m.name) c WHERE m.type = 'table' AND c.name = 'user_id'",
            static row => row.GetString(0)))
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
