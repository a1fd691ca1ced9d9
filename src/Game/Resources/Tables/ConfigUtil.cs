using System.Collections.Concurrent;
using System.Globalization;

namespace Hedgerow;

/// <summary>The configuration tables, each as a dictionary of rows.
/// A worker reads all of them at the start. A table that is needed earlier is read on access.</summary>
public static partial class ConfigUtil
{
    /// <summary>All table files by name. Each is read once, by the first thread that needs it.</summary>
    static readonly ConcurrentDictionary<string, Lazy<TableDataBase?>> _tableData = new();

    /// <summary>Reads all tables on a worker, then calls back. Tables that can't be read are logged and skipped.</summary>
    public static void Init(Action onComplete)
    {
        List<string> names = ResourceManager.instance.GetAssetNameList(static name => name.EndsWith(PathTool.TableDataPosFix, StringComparison.Ordinal));
        if (names.Count == 0)
        {
            onComplete();
            return;
        }
        FileDecoder.LoadRSA();
        ResourceManager.instance.LoadAssetListAsync(names, assets =>
        {
            DataAsset[] files = [.. assets!.Values.OfType<DataAsset>()];
            Loom.RunWorkThreadThenMainThread(() => Read(files), onComplete);
        });
    }

    /// <summary>A global setting as a number.</summary>
    public static int GetGlobalInt(string id) => int.Parse(ConfigGlobalData[id].Value, CultureInfo.InvariantCulture);

    /// <summary>Finds an item by id. Logs an error and returns null if the table does not contain it.</summary>
    public static ConfigItem? FindItem(string id)
    {
        if (ConfigItemData.TryGetValue(id, out ConfigItem? item)) return item;
        LogUtil.LogError($"There is no item '{id}': add it to the table of items");
        return null;
    }

    /// <summary>Reads the tables of the built-in bundle while the window is still opening.</summary>
    internal static void Prepare(Bundle bundle) => Read([.. TablesIn(bundle)
        // The texts come first, because the launch page needs them.
        .OrderByDescending(static file => file.Name.StartsWith(nameof(ConfigLanguage), StringComparison.Ordinal))]);

    /// <summary>Whether all tables in a bundle are signed with the game's key.</summary>
    internal static bool CanRead(Bundle bundle) => TablesIn(bundle).All(static file => Decode(file.Name, file) is not null);

    static IEnumerable<DataAsset> TablesIn(Bundle bundle) => bundle.Contents
        .Where(asset => asset.Kind == AssetKind.Data && asset.Name.EndsWith(PathTool.TableDataPosFix, StringComparison.Ordinal))
        .Select(asset => bundle.Load<DataAsset>(asset.Name)!);

    static void Read(DataAsset[] files)
    {
        foreach (DataAsset file in files) _ = Open(file.Name, file);
    }

    static TableDataBase? Open(string name, DataAsset? file = null) => _tableData.GetOrAdd(name, name => new(() => Decode(name, file ?? Load(name)))).Value;

    /// <summary>Finds a table's file. The built-in bundle comes first, because it is also available before all others.</summary>
    static DataAsset? Load(string name) => GameManager.NewestBuiltIn.Load<DataAsset>(name) ?? ResourceManager.instance?.LoadAsset<DataAsset>(name);

    static TableDataBase? Decode(string name, DataAsset? file)
    {
        try
        {
            return FileHelper.Decode(file?.Bytes) is { } plain ? TableDataBase.Read(plain) : null;
        }
        catch (Exception error)
        {
            LogUtil.LogError($"The table '{name}' can't be read: {error.Message}");
            return null;
        }
    }

    /// <summary>The rows by key. If a key occurs twice, the first row counts. A missing or damaged table throws once and is empty from then on.</summary>
    internal static ReadOnlyDictionary<TKey, TRow> Rows<TKey, TRow>(ref ReadOnlyDictionary<TKey, TRow>? map, Func<TRow, TKey> key) where TKey : notnull
    {
        if (map is not null) return map;
        Dictionary<TKey, TRow> rows = [];
        map = new(rows);
        string name = typeof(TRow).Name + PathTool.TableDataPosFix;
        if (Open(name) is not TableData<TRow> table) throw new InvalidDataException($"There is no readable table '{name}'");
        foreach (TRow row in table.Datas) rows.TryAdd(key(row), row);
        return map;
    }
}
