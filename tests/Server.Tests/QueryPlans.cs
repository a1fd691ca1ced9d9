using System.Runtime.CompilerServices;
using Hedgerow.Server;
using Microsoft.Data.Sqlite;

namespace Hedgerow.Tests;

/// <summary>What players wait for must not take longer with every row that is kept: a statement that looks at all rows fails in tests.</summary>
static class QueryPlans
{
    /// <summary>What stands in those that may: there are few rows, or it happens once a day, or in a list that players open now and then.</summary>
    static readonly string[] exceptions = ["sqlite_master", "pragma_table_info", "token_key", "INSERT INTO strangers", "json_each", " run < ", " LIMIT "];

    [ModuleInitializer]
    internal static void Begin() => Database.IsNew = static command =>
    {
        using SqliteCommand question = command.Connection!.CreateCommand();
        question.CommandText = $"EXPLAIN QUERY PLAN {command.CommandText}";
        foreach (SqliteParameter value in command.Parameters) question.Parameters.AddWithValue(value.ParameterName, value.Value);
        using SqliteDataReader steps = question.ExecuteReader();
        while (steps.Read())
            if (steps.GetString(3).StartsWith("SCAN ") && !exceptions.Any(command.CommandText.Contains))
                throw new InvalidOperationException($"It has no index and looks at all rows: {command.CommandText}");
    };
}
