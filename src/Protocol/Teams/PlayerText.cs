namespace Hedgerow;

/// <summary>Texts that one player writes and others read.</summary>
public static class PlayerText
{
    public const int ShortestName = 4, ShortestTeamName = 6, LongestName = 16, LongestDescription = 40, LongestMessage = 500;

    /// <summary>Begins a text of the server itself. What follows is the key of the words, so that each player reads them in their own language.</summary>
    const char Own = '\u0002';

    /// <summary>How much room a text takes: letters beyond the plain ones count twice.</summary>
    public static int Length(string text)
    {
        int length = 0;
        foreach (char letter in text) length += letter >= 0x80 ? 2 : 1;
        return length;
    }

    /// <summary>A text without what no keyboard writes, so that no player can speak for the server.</summary>
    public static string Clean(string? text) => string.Concat((text ?? "").Where(static letter => !char.IsControl(letter)));

    /// <summary>Words of the server.</summary>
    public static string OfServer(string key) => Own + key;

    /// <summary>The key of the server's words; none for what a player has written.</summary>
    public static string? KeyOf(string? text) => text is [Own, .. var key] ? key : null;
}
