using System.Globalization;

namespace Engine;

/// <summary>How a text looks: its letters, colours and outline.</summary>
public sealed record TextStyle
{
    /// <summary>How a text looks that has no style.</summary>
    public static readonly TextStyle Plain = new();

    /// <summary>Name of the typeface.</summary>
    public string Font { get; init; } = "OpenSans-ExtraBold";

    /// <summary>Height of the letters in canvas units.</summary>
    public float Size { get; init; } = 40;

    public Color Color { get; init; } = Color.White;

    /// <summary>Two or three colours from the top of the letters to their foot, in place of one. They multiply with the colour.</summary>
    public Color[] Gradient { get; init; } = [];

    public Color OutlineColor { get; init; } = Color.Black;

    /// <summary>Width of the outline as a share of the size; 0 is none.</summary>
    public float Outline { get; init; }

    /// <summary>How far the outline reaches down once more, as a share of the size.</summary>
    public float Depth { get; init; } = 0.07f;

    /// <summary>Distance of lines as a share of the usual one.</summary>
    public float LineSpacing { get; init; } = 1;
}

/// <summary>The named text styles of the game, read from a text of lines like "title size 80 color #ffffff outline 0.1 #7a0624".</summary>
public static class TextStyles
{
    static readonly Dictionary<string, TextStyle> Known = new(StringComparer.Ordinal);

    public static IReadOnlyCollection<string> Names => Known.Keys;

    /// <summary>The style of a name, or none.</summary>
    public static TextStyle? Find(string name) => Known.GetValueOrDefault(name);

    /// <summary>Reads styles; a style of the same name is replaced. Faults name the file and the line.</summary>
    public static void Load(string text, string file)
    {
        int number = 0;
        foreach (string line in text.Split('\n'))
        {
            number++;
            string[] words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || words[0].StartsWith("//", StringComparison.Ordinal)) continue;
            try
            {
                Known[words[0]] = Read(words);
            }
            catch (FormatException error)
            {
                throw new FormatException($"{file}({number}): style '{words[0]}': {error.Message}");
            }
        }
    }

    static TextStyle Read(string[] words)
    {
        var style = new TextStyle();
        int at = 1;
        while (at < words.Length)
        {
            string property = words[at++];
            style = property switch
            {
                "like" => Find(Word()) ?? throw new FormatException($"'{words[at - 1]}' is no style above this line"),
                "font" => style with { Font = Word() },
                "size" => style with { Size = Number() },
                "color" => style with { Color = Color.Parse(Word()) },
                "gradient" => style with { Gradient = Colors() },
                "outline" => style with { Outline = Number(), OutlineColor = Color.Parse(Word()) },
                "depth" => style with { Depth = Number() },
                "spacing" => style with { LineSpacing = Number() },
                _ => throw new FormatException($"'{property}' is none of: like, font, size, color, gradient, outline, depth, spacing"),
            };
        }
        return style;

        string Word() => at < words.Length ? words[at++] : throw new FormatException($"a value is missing after '{words[at - 1]}'");

        float Number() => float.TryParse(Word(), NumberStyles.Float, CultureInfo.InvariantCulture, out float value)
            ? value
            : throw new FormatException($"'{words[at - 1]}' is not a number");

        Color[] Colors()
        {
            var colors = new List<Color>();
            while (at < words.Length && words[at][0] == '#') colors.Add(Color.Parse(words[at++]));
            return colors.Count is 2 or 3 ? [.. colors] : throw new FormatException("a gradient has two or three colours");
        }
    }
}
