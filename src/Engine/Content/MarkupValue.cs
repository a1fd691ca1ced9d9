using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Reads the values of markup.</summary>
static class MarkupValue
{
    /// <summary>Places within a rectangle by name: (0, 0) is its lower left, (1, 1) its upper right.</summary>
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

    /// <summary>The value that a text stands for, or none where it is not of that class.</summary>
    public static object? Read(Type type, string text)
    {
        if (type == typeof(string)) return text;
        if (type == typeof(bool)) return text switch { "true" => true, "false" => false, _ => null };
        if (type == typeof(int)) return int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int whole) ? whole : null;
        if (type == typeof(float)) return Number(text);
        if (type == typeof(Color)) return Color.TryParse(text, out Color color) ? color : null;
        if (type == typeof(Vector2)) return Pair(text);
        if (type == typeof(Vector4))
            return Numbers(text) is [var a, var b, var c, var d] ? new Vector4(a, b, c, d) : Number(text) is { } all ? new Vector4(all) : null;
        if (type.IsEnum) return Enum.TryParse(type, text.Replace("-", ""), ignoreCase: true, out object? value) && !char.IsDigit(text[0]) ? value : null;
        return null;
    }

    public static string Describe(Type type) =>
        type.IsEnum ? $"value ({string.Join(", ", Enum.GetNames(type))})"
        : type == typeof(Vector2) ? "pair of numbers"
        : type == typeof(Vector4) ? "row of four numbers"
        : type == typeof(Color) ? "colour like #ffcc00"
        : type == typeof(bool) ? "true or false"
        : type == typeof(int) ? "whole number"
        : type == typeof(float) ? "number"
        : type.Name;

    public static float? Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : null;

    /// <summary>Two numbers, one that stands for both, or the name of a place.</summary>
    public static Vector2? Pair(string text) =>
        Places.TryGetValue(text, out Vector2 place) ? place
        : Numbers(text) switch { [var x, var y] => new Vector2(x, y), [var both] => new Vector2(both), _ => null };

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
            make(MarkupValue.Number(value.Value) ?? throw value.Error($"'{value.Value}' is no number for {attribute}"));

        Action<Node> Pair(Func<Vector2, Action<Node>> make) =>
            make(MarkupValue.Pair(value.Value) ?? throw value.Error($"'{value.Value}' is no pair of numbers for {attribute}"));
    }
}

/// <summary>Attributes of everything that is drawn, beyond its properties.</summary>
static class PaintSettings
{
    public static Func<Node, object?>? Find(string attribute, Element.Attribute value)
    {
        if (attribute is not ("grey" or "glow" or "flash" or "shine")) return null;
        float amount = MarkupValue.Number(value.Value) ?? throw value.Error($"'{value.Value}' is no number for {attribute}");
        return node =>
        {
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
