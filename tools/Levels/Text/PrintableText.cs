namespace Levels.Text;

/// <summary>Replaces control characters in untrusted text, which could otherwise control the terminal.</summary>
public static class PrintableText
{
    public static string Of(string text) => string.Concat(text.Select(static letter => char.IsControl(letter) && letter != '\n' ? '?' : letter));
}
