using System.Globalization;
using System.Text;

namespace Hedgerow;

/// <summary>Limits and cleans up texts that players write for each other.</summary>
public static class PlayerText
{
    public const int MinNameLength = 4, MinTeamNameLength = 6, MaxNameLength = 16, MaxDescriptionLength = 40, MaxMessageLength = 500;

    /// <summary>Marks a text from the server. A localisation key follows it, so that each player reads the text in their own language.</summary>
    const char ServerMark = '\u0002';

    const int MaxJoiners = 2;

    /// <summary>Invisible characters that take up space.</summary>
    static readonly int[] InvisibleCharacters = [0x115F, 0x1160, 0x2800, 0x3164, 0xFFA0];

    /// <summary>The space that a text takes up: characters outside ASCII count twice.</summary>
    public static int Length(string text)
    {
        int length = 0;
        foreach (char letter in text) length += letter >= 0x80 ? 2 : 1;
        return length;
    }

    /// <summary>Removes control characters, so that no player can imitate a text from the server.</summary>
    public static string Clean(string? text) => string.Concat((text ?? "").Where(static letter => !char.IsControl(letter)));

    /// <summary>Cleans a name or a chat message: reduces white space to single spaces and removes invisible characters.</summary>
    public static string Line(string? text)
    {
        var line = new StringBuilder();
        int joiners = 0;
        foreach (Rune letter in Clean(text).EnumerateRunes())
        {
            bool isBlank = Rune.IsWhiteSpace(letter) || InvisibleCharacters.Contains(letter.Value);
            // Some scripts and emoji need one or two characters within a word that only modify or join their neighbours.
            bool isJoiner = letter.Value is 0x034F or 0x200C or 0x200D or (>= 0xFE00 and <= 0xFE0F);
            if (!isJoiner && Rune.GetUnicodeCategory(letter) == UnicodeCategory.Format) continue;
            joiners = isJoiner ? joiners + 1 : 0;
            if (!isBlank && !isJoiner) line.Append(letter.ToString());
            else if (line.Length > 0 && line[^1] != ' ' && joiners <= MaxJoiners) line.Append(isBlank ? " " : letter.ToString());
        }
        return line.ToString().Trim();
    }

    /// <summary>Creates a text from the server, which the game shows in the player's language.</summary>
    public static string CreateServerText(string key) => ServerMark + key;

    /// <summary>The localisation key of a text from the server; null for a text that a player has written.</summary>
    public static string? LocalisationKeyOf(string? text) => text is [ServerMark, .. var key] ? key : null;
}
