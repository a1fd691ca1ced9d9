using System.Globalization;

namespace Engine;

/// <summary>A colour with alpha. All components are from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(1, 1, 1, 0);

    /// <summary>Parses "#rgb", "#rgba", "#rrggbb" or "#rrggbbaa", with or without the "#".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        text = text.Trim().TrimStart('#');
        if (text.Length is 3 or 4)
            text = string.Concat(text.ToString().Select(digit => new string(digit, 2)));
        if (text.Length is not (6 or 8)) return false;
        if (!uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint bits)) return false;
        if (text.Length == 6) bits = bits << 8 | 0xff;
        color = new Color((bits >> 24) / 255f, (bits >> 16 & 0xff) / 255f, (bits >> 8 & 0xff) / 255f, (bits & 0xff) / 255f);
        return true;
    }

    /// <summary>Parses a colour written in code. Throws if it is invalid.</summary>
    public static Color Parse(string text) =>
        TryParse(text, out Color color) ? color : throw new FormatException($"'{text}' is not a colour like #ffcc00");

    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>Returns the colour with its alpha multiplied by a factor.</summary>
    public Color Faded(float alpha) => this with { A = A * alpha };

    /// <summary>Packs the colour into four bytes, red lowest, premultiplied by alpha as in textures.</summary>
    /// <param name="glow">The amount of additive blending, from 0 to 1. It lowers only the alpha, so that the background stays visible.</param>
    internal uint Packed(float glow)
    {
        float a = Math.Clamp(A, 0, 1) * 255;
        return Byte(R * a) | Byte(G * a) << 8 | Byte(B * a) << 16 | Byte(a * (1 - glow)) << 24;
    }

    static uint Byte(float value) => (uint)Math.Clamp(value + 0.5f, 0, 255);
}
