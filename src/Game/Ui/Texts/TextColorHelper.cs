namespace Hedgerow;

/// <summary>The game's text colours, by index, and the markup that applies them to texts.</summary>
public static class TextColorHelper
{
    /// <summary>Text colours 0 to 22.</summary>
    static readonly Color[] colorList = Read("FFFFFF FFFFFF 969696 FFF3CB FBD69B FFB96B C6D6F9 6AD5F8 3BAEFF 45FFF8 9CF33F "
        + "FE2F2F F240F4 412202 000000 133717 022441 6B6B6B 868BB6 30263A E0B363 625132 FFD700");

    /// <summary>Text colours of buttons. After the first entry come pairs: the normal and the second state of each button.</summary>
    static readonly Color[] buttonColorList = Read("FFFFFF FFFFFF 888789 FFFFFF 868BB6 FFEAC1 9EA1C5 412202 412202 FFFBEE E9D29E 412202 412202");

    static readonly Color[] qualityColorList = Read("FFFFFF FFFFFF 9CF33F 3BAEFF F240F4 FFF3CB FE2F2F");

    /// <summary>Returns the colour of an index: 0 to 22 for texts, 110 to 161 for buttons, where the second digit is the button
    /// and an odd number its second state. All others are white.</summary>
    public static Color GetColorByIndex(int index)
    {
        Color[] colors = colorList;
        if (index is >= 100 and < 200)
        {
            colors = buttonColorList;
            index = (index - 100) / 10 * 2 + index % 2 - 1;
        }
        return index >= 0 && index < colors.Length ? colors[index] : Color.White;
    }

    public static Color GetColorByQuality(int quality) => qualityColorList[quality];

    public static string GetColorStringByQuality(int quality) => GetHtmlColorString(GetColorByQuality(quality))[..6].ToLowerInvariant() + "FF";

    /// <summary>Formats a colour as eight hexadecimal digits, such as FFD700FF.</summary>
    public static string GetHtmlColorString(Color color) => Convert.ToHexString([Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A)]);

    /// <summary>Puts a text into the markup of one of the colours.</summary>
    public static string GetHtmlColorStringByIndex(int index, string? targetStr) =>
        string.IsNullOrEmpty(targetStr) ? "" : GetColorRichText(targetStr, GetColorByIndex(index));

    public static string GetColorRichText(string str, Color color) => GetColorRichText(str, GetHtmlColorString(color));

    /// <param name="color16">The colour in hexadecimal digits, such as FFD700.</param>
    public static string GetColorRichText(string str, string color16) => $"<color=#{color16}>{str}</color>";

    /// <summary>Parses a colour with or without "#". Returns transparent black if it is invalid.</summary>
    public static Color GetColorByHtml(string? str) => Color.TryParse(str, out Color color) ? color : new Color(0, 0, 0, 0);

    static Color[] Read(string colors) => [.. colors.Split(' ').Select(Color.Parse)];

    static byte Byte(float part) => (byte)MathF.Round(Math.Clamp(part, 0, 1) * 255);
}

/// <summary>Sets the text of its node to one of the game's text colours.</summary>
public sealed class TextColor : Component
{
    public int Type { get; set; }

    protected override void Started()
    {
        if (Node.Get<Label>() is { } text) text.Color = TextColorHelper.GetColorByIndex(Type);
    }
}
