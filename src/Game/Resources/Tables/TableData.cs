using System.Text.Json;

namespace Hedgerow;

/// <summary>A table as its file holds it.</summary>
public class TableDataBase
{
    public string TableName = "";

    /// <summary>Reads the plain text of a table file. Its rows are of the class that belongs to its name; a name that nobody knows leaves them out.</summary>
    internal static TableDataBase Read(ReadOnlySpan<byte> json)
    {
#pragma warning disable RS0030 // Straight from the bytes: the game starts while it waits for its tables.
        JsonElement file = JsonSerializer.Deserialize<JsonElement>(json);
        string name = file.GetProperty("TableName").GetString() ?? "";
        return (TableDataBase)file.Deserialize(ConfigUtil.Tables.GetValueOrDefault(name, typeof(TableDataBase)), JsonHelper.Options)!;
#pragma warning restore RS0030
    }
}

/// <summary>A table with its rows, in the order of the file.</summary>
public sealed class TableData<TRow> : TableDataBase
{
    public TRow[] Datas = [];
}
