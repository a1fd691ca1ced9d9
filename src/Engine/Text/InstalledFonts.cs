using SkiaSharp;

namespace Engine;

/// <summary>The fonts of this machine, those for a language first.</summary>
static class InstalledFonts
{
    /// <summary>How the names of font families end that are drawn for a language.</summary>
    static readonly Dictionary<string, string> Endings = new() { ["ja"] = " JP", ["ko"] = " KR", ["zh-Hans"] = " SC", ["zh-Hant"] = " TC" };

    /// <summary>Where Linux keeps fonts for everybody. The library for texts looks nowhere else there.</summary>
    const string SharedFolder = "/usr/share";

    /// <summary>How deep fonts may lie in a folder for fonts.</summary>
    const int MostFolders = 6;

    /// <summary>Opens them one by one, as far as somebody asks.</summary>
    public static IEnumerable<SKTypeface> For(string language)
    {
        string ending = Endings.GetValueOrDefault(language, " JP");
        IEnumerable<string> families = SKFontManager.Default.GetFontFamilies()
            .OrderByDescending(static name => name.Contains("Sans")).ThenBy(static name => name.Contains("Mono"))
            .ThenByDescending(name => name.EndsWith(ending, StringComparison.Ordinal));
        foreach (string family in families)
            if (SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold) is { } face) yield return face;
        foreach (string file in FindFiles().OrderByDescending(static file => file.Contains("Bold")).ThenBy(static file => file.Contains("Mono")))
            if (Open(file, ending) is { } face) yield return face;
    }

    /// <summary>The fonts that players have put into folders of their own.</summary>
    static IEnumerable<string> FindFiles()
    {
        if (!OperatingSystem.IsLinux()) return [];
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string own = Setting("XDG_DATA_HOME", Path.Combine(home, ".local", "share"));
        IEnumerable<string> data = Setting("XDG_DATA_DIRS", "/usr/local/share").Split(':').Append("/usr/local/share").Prepend(own);
        // Links are followed. Some lead back to where they lie, and the search would never end.
        var everything = new EnumerationOptions
        {
            RecurseSubdirectories = true, MaxRecursionDepth = MostFolders, MatchCasing = MatchCasing.CaseInsensitive,
        };
        return data.Where(static folder => Path.TrimEndingDirectorySeparator(folder) != SharedFolder)
            .Select(static folder => Path.Combine(folder, "fonts")).Prepend(Path.Combine(home, ".fonts")).Distinct()
            .Where(Directory.Exists).SelectMany(folder => Directory.EnumerateFiles(folder, "*.?t?", everything))
            .Where(static file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc");

        static string Setting(string name, string usual) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } value ? value : usual;
    }

    /// <summary>A file may hold one font for each of several languages.</summary>
    static SKTypeface? Open(string file, string ending)
    {
        SKTypeface? first = SKTypeface.FromFile(file);
        if (first is null || !file.EndsWith("c", StringComparison.OrdinalIgnoreCase)) return first;
        for (int index = 0; SKTypeface.FromFile(file, index) is { } face; index++)
            if (face.FamilyName.EndsWith(ending, StringComparison.Ordinal)) return face;
        return first;
    }
}
