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
        Type type = ConfigUtil.Tables.GetValueOrDefault(name, typeof(TableDataBase));
        if (file.TryGetProperty("Datas", out JsonElement rows) && rows.GetArrayLength() > 0) return (TableDataBase)file.Deserialize(type, JsonHelper.Options)!;
        // Preparing the serialiser for another class of rows would delay the start.
        var empty = (TableDataBase)Activator.CreateInstance(type)!;
        empty.TableName = name;
        return empty;
#pragma warning restore RS0030
    }
}

/// <summary>A table with its rows in file order.</summary>
public sealed class TableData<TRow> : TableDataBase
{
    public TRow[] Datas = [];
}
