using System.Text.Json;

namespace Hedgerow;

/// <summary>A table as stored in its file.</summary>
public class TableDataBase
{
    public string TableName = "";

    /// <summary>Reads a decrypted table file. The table's name determines the class of its rows; if the name is unknown, the rows are skipped.</summary>
    internal static TableDataBase Read(ReadOnlySpan<byte> json)
    {
#pragma warning disable RS0030 // Parses the bytes without a string in between, because the start waits for the tables.
        JsonElement file = JsonSerializer.Deserialize<JsonElement>(json);
        string name = file.GetProperty("TableName").GetString() ?? "";
        return (TableDataBase)file.Deserialize(ConfigUtil.Tables.GetValueOrDefault(name, typeof(TableDataBase)), JsonHelper.Options)!;
#pragma warning restore RS0030
    }
}

/// <summary>A table with its rows in file order.</summary>
public sealed class TableData<TRow> : TableDataBase
{
    public TRow[] Datas = [];
}
