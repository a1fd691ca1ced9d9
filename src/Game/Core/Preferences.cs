namespace Hedgerow;

/// <summary>Key-value settings of this machine, kept from run to run in one file. <see cref="MemoryHelper"/> knows what that is. For the main thread.</summary>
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
            isUnread = !SavedRecord.TryRead(file, out values);
            return values ??= [];
        }
    }

    /// <summary>Whether there are values that can't be read. Then none are written over them.</summary>
    public static bool IsUnread => Values is not null && isUnread;

    /// <summary>Forgets all in favour of what the file holds.</summary>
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

    /// <summary>All values whose keys are meant.</summary>
    public static Dictionary<string, string> All(Func<string, bool> isMeant) => Values.Where(value => isMeant(value.Key)).ToDictionary();

    /// <summary>Writes what has changed, on a worker. The game calls it once a second.</summary>
    public static void SaveSoon()
    {
        if (!changed || isUnread) return;
        changed = false;
        FileHelper.WriteStringToFileAsync(file, JsonHelper.SerializeObject(Values, Formatting.Indented), keepLast: true);
    }

    /// <summary>Writes what has changed before it returns, for the end of the game.</summary>
    public static void Save()
    {
        SaveSoon();
        FileHelper.FinishWriting();
    }
}
