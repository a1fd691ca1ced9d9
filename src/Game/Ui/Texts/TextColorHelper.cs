namespace Hedgerow;

/// <summary>The game's text colours, by index, and the markup that applies them to texts.</summary>
public static class TextColorHelper
{
    /// <summary>Text colours.</summary>
    public static readonly Color Color0 = Color.Parse("FFFFFF"), Color1 = Color.Parse("FFFFFF"), Color2 = Color.Parse("969696"),
        Color3 = Color.Parse("FFF3CB"), Color4 = Color.Parse("FBD69B"), Color5 = Color.Parse("FFB96B"), Color6 = Color.Parse("C6D6F9"),
        Color7 = Color.Parse("6AD5F8"), Color8 = Color.Parse("3BAEFF"), Color9 = Color.Parse("45FFF8"), Color10 = Color.Parse("9CF33F"),
        Color11 = Color.Parse("FE2F2F"), Color12 = Color.Parse("F240F4"), Color13 = Color.Parse("412202"), Color14 = Color.Parse("000000"),
        Color15 = Color.Parse("133717"), Color16 = Color.Parse("022441"), Color17 = Color.Parse("6B6B6B"), Color18 = Color.Parse("868BB6"),
        Color19 = Color.Parse("30263A"), Color20 = Color.Parse("E0B363"), Color21 = Color.Parse("625132"), Color22 = Color.Parse("FFD700");

    /// <summary>Text colours of buttons: the second digit is the button, and the last one is 1 for its second state.</summary>
    public static readonly Color Color100 = Color.Parse("FFFFFF"), Color110 = Color.Parse("FFFFFF"), Color111 = Color.Parse("888789"),
        Color120 = Color.Parse("FFFFFF"), Color121 = Color.Parse("868BB6"), Color130 = Color.Parse("FFEAC1"), Color131 = Color.Parse("9EA1C5"),
        Color140 = Color.Parse("412202"), Color141 = Color.Parse("412202"), Color150 = Color.Parse("FFFBEE"), Color151 = Color.Parse("E9D29E"),
        Color160 = Color.Parse("412202"), Color161 = Color.Parse("412202");

    /// <summary>The colours of qualities, from the lowest.</summary>
    public static readonly Color q0 = Color.Parse("FFFFFF"), q1 = Color.Parse("FFFFFF"), q2 = Color.Parse("9CF33F"), q3 = Color.Parse("3BAEFF"),
        q4 = Color.Parse("F240F4"), q5 = Color.Parse("FFF3CB"), q6 = Color.Parse("FE2F2F");

    static readonly Color[] colorList =
    [
        Color0, Color1, Color2, Color3, Color4, Color5, Color6, Color7, Color8, Color9, Color10, Color11, Color12, Color13, Color14, Color15,
        Color16, Color17, Color18, Color19, Color20, Color21, Color22,
    ];

    static readonly Color[] buttonColorList =
    [
        Color100, Color110, Color111, Color120, Color121, Color130, Color131, Color140, Color141, Color150, Color151, Color160, Color161,
    ];

    static readonly Color[] qualityColorList = [q0, q1, q2, q3, q4, q5, q6];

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
