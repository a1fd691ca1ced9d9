namespace Hedgerow;

/// <summary>Reads records that must never be lost. They are written with <see cref="FileHelper"/>, which keeps the one before the newest.</summary>
static class SavedRecord
{
    /// <summary>Others hold a file for a moment: programs that look for viruses or make copies.</summary>
    const int Tries = 20, MillisecondsBetween = 100;

    /// <summary>Finds the newest whole record: that of the file, else the one before it, else none. Damaged files stay under another name.</summary>
    /// <returns>False while there is a file that can't be read. Nothing may be written over it then.</returns>
    public static bool TryRead<T>(string path, out T? record) where T : class
    {
        record = null;
        foreach (string file in (string[])[path, FileHelper.LastPath(path)])
        {
            if (!TryReadText(file, out string? text)) return false;
            if (text is null) continue;
            record = JsonHelper.DeserializeObject<T>(text);
            if (record is not null) return true;
            PutAside(file);
        }
        return true;
    }

    /// <summary>The text of a file, or none where there is no file; false if it can't be read, also not a little later.</summary>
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

    static void PutAside(string file)
    {
        string kept = $"{file}.damaged-{Device.UnixTime}";
        try
        {
            File.Move(file, kept, overwrite: true);
            LogUtil.LogError($"'{file}' is damaged. It was kept as '{kept}', and the game goes on with what was saved before");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"'{file}' is damaged and can't be put aside: {error.Message}");
        }
    }
}
