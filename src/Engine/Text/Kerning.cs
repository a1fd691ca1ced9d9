/*
 * Finds how much the advance of a letter changes before another, by shaping both with HarfBuzz.
 * The constructor loads the typeface's data into a font, which the indexer uses for pairs it
 * hasn't met. Results, including zeros, stay in a dictionary.
 */
using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Engine;

/// <summary>The kerning of a font: some pairs of letters, such as "To" and "AV", are closer together than others.</summary>
sealed class Kerning
{
    /// <summary>
    /// With ligatures on, a pair could merge into one glyph, leaving no first advance to compare.
    /// </summary>
    static readonly Feature[] Features = [new(Tag.Parse("kern"), 1), new(Tag.Parse("liga"), 0), new(Tag.Parse("clig"), 0)];

    readonly Dictionary<(int, int), float> pairs = [];
    readonly Font? font;
    readonly int unitsPerSize;

    public Kerning(SKTypeface typeface)
    {
        unitsPerSize = typeface.UnitsPerEm;
        using SKStreamAsset? stream = typeface.OpenStream(out int index);
        if (stream is null || unitsPerSize <= 0) return;
        byte[] data = new byte[stream.Length];
        stream.Read(data, data.Length);
        GCHandle pin = GCHandle.Alloc(data, GCHandleType.Pinned);
        // The font holds native references to face and blob, so the bytes stay pinned after this
        // method; pin.Free runs when the last reference goes.
        using var blob = new Blob(pin.AddrOfPinnedObject(), data.Length, MemoryMode.ReadOnly, pin.Free);
        using var face = new Face(blob, index);
        font = new Font(face);
        font.SetScale(unitsPerSize, unitsPerSize);
    }

    /// <summary>The adjustment to the advance of the first letter, at size 1.</summary>
    public float this[int first, int second]
    {
        get
        {
            if (pairs.TryGetValue((first, second), out float change)) return change;
            return pairs[(first, second)] = Measure(first, second);
        }
    }

    float Measure(int first, int second)
    {
        // Without font data, pairs get no kerning.
        if (font is null) return 0;
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddCodepoints([(uint)first, (uint)second]);
        buffer.GuessSegmentProperties();
        font.Shape(buffer, Features);
        if (buffer.Length != 2) return 0;
        // With 1000 units, a shaped advance of 550 against 600 alone gives -0.05.
        return (buffer.GlyphPositions[0].XAdvance - font.GetHorizontalGlyphAdvance(buffer.GlyphInfos[0].Codepoint)) / (float)unitsPerSize;
    }
}
