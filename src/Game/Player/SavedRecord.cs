namespace Hedgerow;

/// <summary>Reads records that must never be lost. They are written with <see cref="FileHelper"/>, which keeps the one before the newest.</summary>
static class SavedRecord
{
    /// <summary>The newest whole record: that of the file, else the one before it. Damaged files stay under another name.</summary>
    public static T? Read<T>(string path, out string text) where T : class =>
        TryRead<T>(path, out text) ?? TryRead<T>(FileHelper.LastPath(path), out text);

    static T? TryRead<T>(string file, out string text) where T : class
    {
        text = "";
        if (!File.Exists(file)) return null;
        try
        {
            text = File.ReadAllText(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"'{file}' can't be read: {error.Message}");
        }
        if (JsonHelper.DeserializeObject<T>(text) is { } record) return record;
        string kept = $"{file}.damaged-{Device.UnixTime}";
        File.Move(file, kept, overwrite: true);
        LogUtil.LogError($"'{file}' is damaged. It was kept as '{kept}', and the game goes on with what was saved before");
        return null;
    }
}
