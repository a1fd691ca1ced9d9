/*
 * Converts the text of markup attributes to typed values, and to functions that apply them to
 * nodes. MarkupValue knows no source location and returns null for invalid text; the Find methods
 * turn that null into an error at the attribute's file and line. A null from Find itself means
 * that the attribute isn't one of its own. Find parses at once and the returned function only
 * assigns, so one result can serve many nodes.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Parses the attribute values of markup.</summary>
static class MarkupValue
{
    /// <summary>Named positions within a rectangle: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    static readonly Dictionary<string, Vector2> Places = new()
    {
        ["top-left"] = new(0, 1),
        ["top"] = new(0.5f, 1),
        ["top-right"] = new(1, 1),
        ["left"] = new(0, 0.5f),
        ["center"] = new(0.5f, 0.5f),
        ["right"] = new(1, 0.5f),
        ["bottom-left"] = new(0, 0),
        ["bottom"] = new(0.5f, 0),
        ["bottom-right"] = new(1, 0),
    };

    /// <summary>Converts text to a value of the given type, or returns null if it isn't valid.</summary>
    public static object? Read(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text switch { "true" => true, "false" => false, _ => null };
        if (type == typeof(int)) return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int whole) ? whole : null;
        // An empty float? is boxed as a plain null, so invalid text gives null here too, as it
        // does for pairs.
        if (type == typeof(float)) return Number(text);
        if (type == typeof(Color)) return Color.TryParse(text, out Color color) ? color : null;
        if (type == typeof(Vector2)) return Pair(text);
        // Takes four numbers, or one for all four: "8" gives (8, 8, 8, 8). Two or three numbers
        // are invalid.
        if (type == typeof(Vector4))
            return Numbers(text) is [var a, var b, var c, var d] ? new Vector4(a, b, c, d) : Number(text) is { } all ? new Vector4(all) : null;
        // Hyphens and case are ignored, so "top-left" matches TopLeft. The digit test refuses text
        // like "3", which Enum.TryParse would accept as a number. It comes second because empty
        // text has no first character; TryParse has already failed then.
        if (type.IsEnum) return Enum.TryParse(type, text.Replace("-", ""), ignoreCase: true, out object? value) && !char.IsDigit(text[0]) ? value : null;
        return null;
    }

    /// <summary>
    /// Covers the types that Read converts, so a type added there needs its wording here.
    /// </summary>
    public static string Describe(Type type) =>
        type.IsEnum ? $"value ({string.Join(", ", Enum.GetNames(type))})"
        : type == typeof(Vector2) ? "pair like 12,34"
        : type == typeof(Vector4) ? "list of four numbers"
        : type == typeof(Color) ? "colour like #ffcc00"
        : type == typeof(bool) ? "true or false"
        : type == typeof(int) ? "whole number"
        : type == typeof(float) ? "number"
        : type.Name;

    /// <summary>
    /// The invariant culture keeps "0.5" valid on systems that write a decimal comma.
    /// </summary>
    public static float? Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : null;

    /// <summary>Parses two numbers, one number that stands for both, or a named position.</summary>
    public static Vector2? Pair(string text) =>
        Places.TryGetValue(text, out Vector2 place) ? place
        : Numbers(text) switch { [var x, var y] => new Vector2(x, y), [var both] => new Vector2(both), _ => null };

    /// <summary>
    /// One invalid word makes the whole result null. Empty text gives an empty array instead, which
    /// callers reject by its length. "12, 34" gives two numbers, because empty parts are dropped.
    /// </summary>
    public static float[]? Numbers(string text)
    {
        string[] words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (int i = 0; i < words.Length; i++)
        {
            if (Number(words[i]) is not { } number) return null;
            numbers[i] = number;
        }
        return numbers;
    }
}

/// <summary>Attributes that every node has.</summary>
static class NodeSettings
{
    public static Action<Node>? Find(string attribute, Element.Attribute value)
    {
        switch (attribute)
        {
            case "pos": return Pair(place => node => node.Position = place);
            case "scale": return Pair(scale => node => node.Scale = scale);
            case "rotate": return Number(angle => node => node.Rotation = angle);
            case "alpha": return Number(alpha => node => node.Alpha = alpha);
            case "depth": return Number(depth => node => node.Depth = depth);
            default: return null;
        }

        Action<Node> Number(Func<float, Action<Node>> make) =>
            make(MarkupValue.Number(value.Value) ?? throw value.Error($"{attribute}: '{value.Value}' is not a number"));

        Action<Node> Pair(Func<Vector2, Action<Node>> make) =>
            make(MarkupValue.Pair(value.Value) ?? throw value.Error($"{attribute}: '{value.Value}' is not a pair of numbers"));
    }
}

/// <summary>Attributes of visual components that set their <see cref="Paint"/> instead of a property.</summary>
static class PaintSettings
{
    public static Func<Node, object?>? Find(string attribute, Element.Attribute value)
    {
        // Names are tested before the value is parsed, so that other attributes may hold any text.
        // A new name needs a case in the switch below as well.
        if (attribute is not ("grey" or "glow" or "flash" or "shine")) return null;
        float amount = MarkupValue.Number(value.Value) ?? throw value.Error($"{attribute}: '{value.Value}' is not a number");
        return node =>
        {
            // The node must already have its Visual when this runs. The ref makes the assignment
            // reach the visual's own Paint.
            ref Paint paint = ref node.Get<Visual>()!.Paint;
            switch (attribute)
            {
                case "grey": paint.Grey = amount; break;
                case "glow": paint.Glow = amount; break;
                case "flash": paint.Flash = amount; break;
                case "shine": paint.Shine = amount; break;
            }
            return null;
        };
    }
}
