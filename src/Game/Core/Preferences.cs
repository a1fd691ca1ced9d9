namespace Hedgerow;

/// <summary>Key-value settings of this machine, kept in one file. <see cref="MemoryHelper"/> defines which they are. Main thread only.</summary>
public static class Preferences
{
    internal const string FileName = "preferences.json";

    static Dictionary<string, string>? values;
    static string file = "";
    static bool changed, isUnread;

    static Dictionary<string, string> Values
    {
        get
        {
            string now = Path.Combine(Device.HomeFolder, FileName);
            if (values is not null && file == now) return values;
            file = now;
            changed = false;
            isUnread = !ProtectedFile.TryRead(file, out values);
            return values ??= [];
        }
    }

    /// <summary>Whether the file exists but can't be read. It is then never overwritten.</summary>
    public static bool IsUnreadable => Values is not null && isUnread;

    /// <summary>Discards the values in memory and reads the file again on next access.</summary>
    public static void ReadAgain() => values = null;

    public static string? Find(string key) => Values.GetValueOrDefault(key);

    public static void SetString(string key, string value)
    {
        if (Values.TryGetValue(key, out string? old) && old == value) return;
        Values[key] = value;
        changed = true;
    }

    public static void DeleteKey(string key) => changed |= Values.Remove(key);

    public static void DeleteAll()
    {
        Values.Clear();
        changed = true;
    }

    /// <summary>All values whose keys match.</summary>
    public static Dictionary<string, string> All(Func<string, bool> isMatch) => Values.Where(value => isMatch(value.Key)).ToDictionary();

    /// <summary>Writes changes on a worker. The game calls it once a second.</summary>
    public static void SaveInBackground()
    {
        if (!changed || isUnread) return;
        changed = false;
        FileHelper.WriteStringToFileAsync(file, JsonHelper.SerializeObject(Values, Formatting.Indented), keepLast: true);
    }

    /// <summary>Writes changes and waits until they are on disk. Called at the end of the game.</summary>
    public static void Save()
    {
        SaveInBackground();
        FileHelper.FlushWrites();
    }
}
