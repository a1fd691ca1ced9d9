using System.Globalization;
using System.Text;

namespace Hedgerow;

/// <summary>Texts that one player writes and others read.</summary>
public static class PlayerText
{
    public const int ShortestName = 4, ShortestTeamName = 6, LongestName = 16, LongestDescription = 40, LongestMessage = 500;

    /// <summary>Begins a text of the server itself. What follows is the key of the words, so that each player reads them in their own language.</summary>
    const char Own = '\u0002';

    const int MostJoiners = 2;

    /// <summary>Letters without a picture, and signs that only change what stands before them.</summary>
    static readonly int[] Fillers = [0x115F, 0x1160, 0x2800, 0x3164, 0xFFA0], Joiners = [0x034F, 0x200C, 0x200D, 0xFE0E, 0xFE0F];

    /// <summary>How much room a text takes: letters beyond the plain ones count twice.</summary>
    public static int Length(string text)
    {
        int length = 0;
        foreach (char letter in text) length += letter >= 0x80 ? 2 : 1;
        return length;
    }

    /// <summary>A text without what no keyboard writes, so that no player can speak for the server.</summary>
    public static string Clean(string? text) => string.Concat((text ?? "").Where(static letter => !char.IsControl(letter)));

    /// <summary>What a line of chat says: one blank where there are more, and nothing that takes room and can't be seen.</summary>
    public static string Line(string? text)
    {
        var line = new StringBuilder();
        int joiners = 0;
        foreach (Rune letter in Clean(text).EnumerateRunes())
        {
            bool isBlank = Rune.IsWhiteSpace(letter) || Fillers.Contains(letter.Value);
            // Some scripts and pictures need one or two of them within a word.
            bool isJoiner = Joiners.Contains(letter.Value);
            joiners = isJoiner ? joiners + 1 : 0;
            if (isBlank || isJoiner)
            {
                if (line.Length > 0 && line[^1] != ' ' && joiners <= MostJoiners) line.Append(isBlank ? " " : letter.ToString());
            }
            else if (Rune.GetUnicodeCategory(letter) != UnicodeCategory.Format) line.Append(letter.ToString());
        }
        return line.ToString().Trim();
    }

    /// <summary>Words of the server.</summary>
    public static string OfServer(string key) => Own + key;

    /// <summary>The key of the server's words; none for what a player has written.</summary>
    public static string? KeyOf(string? text) => text is [Own, .. var key] ? key : null;
}
