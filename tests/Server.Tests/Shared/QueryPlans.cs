using System.Runtime.CompilerServices;
using Hedgerow.Server;
using Microsoft.Data.Sqlite;

namespace Hedgerow.Tests;

/// <summary>Makes tests fail on SQL statements that scan a whole table, because players would wait longer for them with every stored row.</summary>
static class QueryPlans
{
    /// <summary>Parts of statements and of their plans that may scan: the table is small or a result, or they run for a list that players seldom open,
    /// for a command of the operator, or for a test.</summary>
    static readonly string[] exceptions =
        ["sqlite_master", "pragma_table_info", "token_key", "VIRTUAL TABLE", " LIMIT $",
            " LIMIT -1", "n LIMIT", "lower(name)", "OR search =", "SCAN (subquery"];

    [ModuleInitializer]
    internal static void Begin() => Database.StatementCreated = static command =>
    {
        using SqliteCommand question = command.Connection!.CreateCommand();
        question.CommandText = $"EXPLAIN QUERY PLAN {command.CommandText}";
        foreach (SqliteParameter value in command.Parameters) question.Parameters.AddWithValue(value.ParameterName, value.Value);
        using SqliteDataReader steps = question.ExecuteReader();
        while (steps.Read())
            // An index that only finds the run of an event returns all its players.
            if ((steps.GetString(3).StartsWith("SCAN ") || steps.GetString(3).EndsWith("PRIMARY KEY (run=?)"))
                && !exceptions.Any($"{command.CommandText} {steps.GetString(3)}".Contains))
                throw new InvalidOperationException($"This query has no index and scans all rows: {command.CommandText}");
    };
}
