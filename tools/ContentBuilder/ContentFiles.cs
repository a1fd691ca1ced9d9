namespace ContentBuilder;

/// <summary>Finds the files of the content.</summary>
static class ContentFiles
{
    /// <summary>Returns all files in a folder and below, in a fixed order. Skips what editors and systems add: hidden files, locks and backups.</summary>
    public static string[] Find(string folder, string pattern) => !Directory.Exists(folder) ? []
        : [.. Directory.EnumerateFiles(folder, pattern, new EnumerationOptions { RecurseSubdirectories = true })
            .Where(file => !Path.GetFileName(file).StartsWith('.') && !file.EndsWith('~')).Order(StringComparer.Ordinal)];
}
