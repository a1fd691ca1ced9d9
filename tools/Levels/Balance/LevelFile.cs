using System.Text.RegularExpressions;

namespace Levels.Balance;

/// <summary>Updates the numbers in a level file and leaves everything else as its author wrote it.</summary>
static class LevelFile
{
    public static void Write(LevelBalance level)
    {
        string text = File.ReadAllText(level.File);
        text = Replace(text, "moves", level.Moves.ToString());
        text = Replace(text, "stars", string.Join(' ', level.Stars));
        File.WriteAllText(level.File, text);
    }

    static string Replace(string text, string setting, string value) =>
        Regex.Replace(text, $@"^({setting}[ \t]+)[^#\r\n]*?(?=[ \t]*(#|\r?$))", match => match.Groups[1].Value + value, RegexOptions.Multiline);
}
