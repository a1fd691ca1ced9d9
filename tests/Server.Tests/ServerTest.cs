using Hedgerow.Server;
using Microsoft.Data.Sqlite;

namespace Hedgerow.Tests;

/// <summary>A server with a memory of its own, which is gone after the test.</summary>
public abstract class ServerTest : IAsyncLifetime
{
    private protected readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    private protected GameServer server = null!;

    /// <summary>What stands in statements that may look at all rows:
    /// there are few, or it happens once a day, or in a list that players open now and then.</summary>
    static readonly string[] mayLook = ["sqlite_master", "pragma_table_info", "token_key", "INSERT INTO strangers", "json_each", " run < ", " LIMIT "];

    /// <summary>What players wait for must not take longer with every row that is kept.</summary>
    static ServerTest() => Database.IsNew = static command =>
    {
        using SqliteCommand question = command.Connection!.CreateCommand();
        question.CommandText = $"EXPLAIN QUERY PLAN {command.CommandText}";
        foreach (SqliteParameter value in command.Parameters) question.Parameters.AddWithValue(value.ParameterName, value.Value);
        using SqliteDataReader steps = question.ExecuteReader();
        while (steps.Read())
            if (steps.GetString(3).StartsWith("SCAN ") && !mayLook.Any(command.CommandText.Contains))
                throw new InvalidOperationException($"It has no index and looks at all rows: {command.CommandText}");
    };

    public virtual async Task InitializeAsync() => server = await GameServer.Start(folder);

    public virtual async Task DisposeAsync()
    {
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }
}
