namespace Hedgerow;

/// <summary>Reads files that must never be lost. <see cref="FileHelper"/> writes them and keeps the previous version.</summary>
static class ProtectedFile
{
    /// <summary>Other programs, such as virus scanners and backup tools, can lock a file for a moment.</summary>
    const int Tries = 20, MillisecondsBetween = 100;

    /// <summary>Reads the latest intact version: the file itself, else the previous version, which lacks only one save. If both are damaged,
    /// reads what is left of the latest one that can be read; if there is none, the record is null. Damaged files are renamed, not deleted.</summary>
    /// <returns>False if a file exists but can't be read. It must not be overwritten then.</returns>
    public static bool TryRead<T>(string path, out T? record) where T : class
    {
        record = null;
        Dictionary<string, string> damaged = [];
        foreach (string file in (string[])[path, FileHelper.PreviousPath(path)])
        {
            if (!TryReadText(file, out string? text)) return false;
            if (text is null) continue;
            record = (T?)JsonHelper.DeserializeObject(text, typeof(T), maxInvalidValues: 0);
            if (record is not null) break;
            damaged[file] = text;
        }
        foreach ((string file, string text) in damaged)
        {
            if (record is null && (record = JsonHelper.DeserializeObject<T>(text)) is not null) break;
            RenameDamaged(file);
        }
        return true;
    }

    /// <summary>Reads a text file. The text is null if there is no file. Returns false if it can't be read even after several tries.</summary>
    public static bool TryReadText(string file, out string? text)
    {
        text = null;
        for (int left = Tries; ; left--)
        {
            try
            {
                text = File.ReadAllText(file);
                return true;
            }
            catch (Exception none) when (none is FileNotFoundException or DirectoryNotFoundException)
            {
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (left > 1)
                {
                    Thread.Sleep(MillisecondsBetween);
                    continue;
                }
                LogUtil.LogError($"'{file}' can't be read: {error.Message}");
                return false;
            }
        }
    }

    static void RenameDamaged(string file)
    {
        string kept = $"{file}.damaged-{Device.UnixTime}";
        try
        {
            File.Move(file, kept, overwrite: true);
            LogUtil.LogError($"'{file}' is damaged and was renamed to '{kept}'. The game continues with the previous save");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"'{file}' is damaged and can't be renamed: {error.Message}");
        }
    }
}
