using System.Globalization;

namespace Hedgerow;

/// <summary>Small values of this machine by key, kept from run to run in one file. For the main thread.</summary>
public static class Preferences
{
    static Dictionary<string, string>? values;
    static string file = "";
    static bool changed;

    static Dictionary<string, string> Values
    {
        get
        {
            string now = Path.Combine(Device.HomeFolder, "preferences.json");
            if (values is not null && file == now) return values;
            file = now;
            changed = false;
            IsUnread = !SavedRecord.TryRead(file, out values);
            return values ??= [];
        }
    }

    /// <summary>Whether there are values that can't be read. Then none are written over them.</summary>
    public static bool IsUnread { get; private set; }

    /// <summary>Forgets all in favour of what the file holds.</summary>
    public static void ReadAgain() => values = null;

    public static bool HasKey(string key) => Values.ContainsKey(key);

    public static string GetString(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) =>
        int.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public static long GetLong(string key, long otherwise = 0) =>
        long.TryParse(GetString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out long value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetString(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    public static void SetString(string key, string value)
    {
        if (Values.TryGetValue(key, out string? old) && old == value) return;
        Values[key] = value;
        changed = true;
    }

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetLong(string key, long value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void DeleteKey(string key) => changed |= Values.Remove(key);

    public static void DeleteAll()
    {
        Values.Clear();
        changed = true;
    }

    /// <summary>Takes out all values whose keys are meant.</summary>
    public static Dictionary<string, string> Take(Func<string, bool> isMeant)
    {
        Dictionary<string, string> taken = Values.Where(value => isMeant(value.Key)).ToDictionary();
        foreach (string key in taken.Keys) DeleteKey(key);
        return taken;
    }

    /// <summary>Writes what has changed, on a worker. The game calls it once a second.</summary>
    public static void SaveSoon()
    {
        if (!changed || IsUnread) return;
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
