using System.Collections.Concurrent;
using System.Globalization;

namespace Hedgerow;

/// <summary>The tables of the game, each by the keys of its rows.
/// All of them are read by a worker at the start; one that is asked for earlier is read at once.</summary>
public static partial class ConfigUtil
{
    /// <summary>Every table file by name, read by whoever needs it first.</summary>
    static readonly ConcurrentDictionary<string, Lazy<TableDataBase?>> _tableData = new();

    /// <summary>Reads all tables on a worker, then calls back. A table that can't be read is logged and left out.</summary>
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

    /// <summary>A setting of the whole game that is a number.</summary>
    public static int GetGlobalInt(string id) => int.Parse(ConfigGlobalData[id].Value, CultureInfo.InvariantCulture);

    /// <summary>The item of an id. Where the table has none, the log says so.</summary>
    public static ConfigItem? FindItem(string id)
    {
        if (ConfigItemData.TryGetValue(id, out ConfigItem? item)) return item;
        LogUtil.LogError($"There is no item '{id}': add it to the table of items");
        return null;
    }

    /// <summary>Reads the tables that stand ready at the start while the window still opens.</summary>
    internal static void Prepare(Bundle bundle) => Read([.. bundle.Contents
        .Where(asset => asset.Kind == AssetKind.Data && asset.Name.EndsWith(PathTool.TableDataPosFix, StringComparison.Ordinal))
        // The launch page shows words already.
        .OrderByDescending(asset => asset.Name.StartsWith(nameof(ConfigLanguage), StringComparison.Ordinal))
        .Select(asset => bundle.Load<DataAsset>(asset.Name)!)]);

    static void Read(DataAsset[] files)
    {
        foreach (DataAsset file in files) _ = Open(file.Name, file);
    }

    static TableDataBase? Open(string name, DataAsset? file = null) => _tableData.GetOrAdd(name, name => new(() => Decode(name, file ?? Load(name)))).Value;

    static DataAsset? Load(string name) => ResourceManager.instance.Exists()
        ? ResourceManager.instance.LoadAsset<DataAsset>(name)
        : GameManager.BuiltIn.Load<DataAsset>(name);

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

    /// <summary>The rows by key; of those with one key the first. A table without a readable file throws once and is empty from then on.</summary>
    static Dictionary<TKey, TRow> Rows<TKey, TRow>(ref Dictionary<TKey, TRow>? map, Func<TRow, TKey> key) where TKey : notnull
    {
        if (map is not null) return map;
        map = [];
        string name = typeof(TRow).Name + PathTool.TableDataPosFix;
        if (Open(name) is not TableData<TRow> table) throw new InvalidDataException($"There is no readable table '{name}'");
        foreach (TRow row in table.Datas) map.TryAdd(key(row), row);
        return map;
    }
}
