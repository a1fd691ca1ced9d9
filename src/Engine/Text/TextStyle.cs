namespace Engine;

/// <summary>The look of a text: its font, colours and outline.</summary>
public sealed record TextStyle
{
    /// <summary>The style of a text for which none is set.</summary>
    public static readonly TextStyle Plain = new();

    /// <summary>The name of the typeface.</summary>
    public string Font { get; init; } = "OpenSans-ExtraBold";

    /// <summary>The font size in canvas units.</summary>
    public float Size { get; init; } = 40;

    public Color Color { get; init; } = Color.White;

    /// <summary>Two or three colours from the top to the bottom of the letters, or none. They are multiplied by the colour.</summary>
    public Color[] Gradient { get; init; } = [];

    public Color OutlineColor { get; init; } = Color.Black;

    /// <summary>The width of the outline as a fraction of the size. 0 means none.</summary>
    public float Outline { get; init; }

    /// <summary>How much further the outline extends downwards, as a fraction of the size.</summary>
    public float Depth { get; init; } = 0.07f;

    /// <summary>The line spacing relative to that of the font.</summary>
    public float LineSpacing { get; init; } = 1;
}

/// <summary>The named text styles of the game, read from lines such as "title size 80 color #ffffff outline 0.1 #7a0624".</summary>
public static class TextStyles
{
    static readonly Dictionary<string, TextStyle> Known = new(StringComparer.Ordinal);

    public static IReadOnlyCollection<string> Names => Known.Keys;

    /// <summary>Finds a style by name, or returns null.</summary>
    public static TextStyle? Find(string name) => Known.GetValueOrDefault(name);

    /// <summary>Reads styles from a text. An existing style of the same name is replaced.</summary>
    public static void Load(string text, string file)
    {
        foreach (LineReader line in LineReader.Lines(text, file)) Known[line.Word("a name")] = Read(line);
    }

    static TextStyle Read(LineReader line)
    {
        var style = new TextStyle();
        while (!line.AtEnd)
        {
            string property = line.Word("a property");
            style = property switch
            {
                "like" => Find(line.Word("a style")) ?? throw line.Error($"there is no style '{line.Last}' above this line"),
                "font" => style with { Font = line.Word("the font") },
                "size" => style with { Size = line.Float("the size") },
                "color" => style with { Color = ReadColor(line) },
                "gradient" => style with { Gradient = ReadGradient(line) },
                "outline" => style with { Outline = line.Float("the width of the outline"), OutlineColor = ReadColor(line) },
                "depth" => style with { Depth = line.Float("the depth") },
                "spacing" => style with { LineSpacing = line.Float("the spacing") },
                _ => throw line.Error($"'{property}' is not one of: like, font, size, color, gradient, outline, depth, spacing"),
            };
        }
        return style;
    }

    static Color ReadColor(LineReader line) =>
        Color.TryParse(line.Word("a colour"), out Color color) ? color : throw line.Error($"'{line.Last}' is not a colour like #ffcc00");

    static Color[] ReadGradient(LineReader line)
    {
        var colors = new List<Color>();
        while (line.Peek is ['#', ..]) colors.Add(ReadColor(line));
        return colors.Count is 2 or 3 ? [.. colors] : throw line.Error("a gradient needs two or three colours");
    }
}
