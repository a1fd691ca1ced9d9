namespace Levels.Text;

/// <summary>What a terminal can show of texts that somebody else has written: control characters would steer it.</summary>
public static class PlainLine
{
    public static string Of(string text) => string.Concat(text.Select(static letter => char.IsControl(letter) && letter != '\n' ? '?' : letter));
}
