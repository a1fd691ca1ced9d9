using SkiaSharp;

namespace Engine;

/// <summary>The fonts installed on this machine, starting with those for a language.</summary>
static class InstalledFonts
{
    /// <summary>The suffixes of font families made for a language.</summary>
    static readonly Dictionary<string, string> Endings = new() { ["ja"] = " JP", ["ko"] = " KR", ["zh-Hans"] = " SC", ["zh-Hant"] = " TC" };

    /// <summary>The folder that contains the system-wide fonts of Linux. Skia searches only there.</summary>
    const string SharedFolder = "/usr/share";

    /// <summary>The maximum depth of subfolders in which fonts are searched.</summary>
    const int MaxFolders = 6;

    /// <summary>Opens the fonts one by one, only as far as the caller enumerates them.</summary>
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

    /// <summary>Finds the fonts that users have installed in other folders.</summary>
    static IEnumerable<string> FindFiles()
    {
        if (!OperatingSystem.IsLinux()) return [];
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string own = Setting("XDG_DATA_HOME", Path.Combine(home, ".local", "share"));
        IEnumerable<string> data = Setting("XDG_DATA_DIRS", "/usr/local/share").Split(':').Append("/usr/local/share").Prepend(own);
        // Symbolic links are followed. The depth is limited because some lead back to their own folder, which would make the search endless.
        var everything = new EnumerationOptions
        {
            RecurseSubdirectories = true, MaxRecursionDepth = MaxFolders, MatchCasing = MatchCasing.CaseInsensitive,
        };
        return data.Where(static folder => Path.TrimEndingDirectorySeparator(folder) != SharedFolder)
            .Select(static folder => Path.Combine(folder, "fonts")).Prepend(Path.Combine(home, ".fonts")).Distinct()
            .Where(Directory.Exists).SelectMany(folder => Directory.EnumerateFiles(folder, "*.?t?", everything))
            .Where(static file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc");

        static string Setting(string name, string usual) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } value ? value : usual;
    }

    /// <summary>Opens a font file. A collection may contain one font per language.</summary>
    static SKTypeface? Open(string file, string ending)
    {
        SKTypeface? first = SKTypeface.FromFile(file);
        if (first is null || !file.EndsWith("c", StringComparison.OrdinalIgnoreCase)) return first;
        for (int index = 0; SKTypeface.FromFile(file, index) is { } face; index++)
            if (face.FamilyName.EndsWith(ending, StringComparison.Ordinal)) return face;
        return first;
    }
}
