using System.Numerics;

namespace Engine;

/// <summary>A text in the rectangle of its node, or around the position of a node that has none.</summary>
public sealed class Label : Visual
{
    /// <summary>The smallest fraction of its size to which a text shrinks, so that it stays readable.</summary>
    const float MinShare = 0.3f;

    /// <summary>The precision with which the lengths of lines are balanced, at font size 1.</summary>
    const float EvenEnough = 0.1f;

    readonly TextLayout layout = new();
    readonly LabelGlyphs glyphs = new();
    string text = "";
    TextStyle style = TextStyle.Plain;
    Typeface? face;
    float size = TextStyle.Plain.Size;
    Vector2 align = new(0.5f);
    bool wraps = true, cutsWords, shrinks, hasTags = true, hasOutline;
    float lineSpacing = 1;
    float shift;

    bool isStale = true;
    Vector2 room;
    float shownSize;

    public string Text
    {
        get => text;
        set
        {
            if (value == text) return;
            text = value ?? "";
            isStale = true;
            Version++;
        }
    }

    /// <summary>The style of the text. Properties that were set individually, before or after, keep their values.</summary>
    public TextStyle Style
    {
        get => style;
        set
        {
            if (face?.Name == style.Font) face = null;
            if (size == style.Size) size = value.Size;
            if (lineSpacing == style.LineSpacing) lineSpacing = value.LineSpacing;
            if (Color == style.Color) Color = value.Color;
            if (OutlineColor == style.OutlineColor) OutlineColor = value.OutlineColor;
            if (hasOutline == style.Outline > 0) hasOutline = value.Outline > 0;
            if (Gradient == style.Gradient) Gradient = value.Gradient;
            style = value;
            isStale = true;
            Version++;
        }
    }

    public Typeface Face
    {
        get => face ??= Typeface.Find(style.Font);
        set => Change(ref face, value);
    }

    /// <summary>The font size in canvas units.</summary>
    public float Size { get => size; set => Change(ref size, value); }

    public Color OutlineColor { get; set; } = TextStyle.Plain.OutlineColor;

    /// <summary>Whether the outline of its style is shown.</summary>
    public bool HasOutline { get => hasOutline; set => Change(ref hasOutline, value); }

    /// <summary>Two or three colours from the top to the bottom of the letters, or none.</summary>
    public Color[] Gradient { get; set; } = TextStyle.Plain.Gradient;

    /// <summary>The alignment in its rectangle: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    public Vector2 Align { get => align; set => Change(ref align, value); }

    /// <summary>Whether lines are wrapped at the edge of the rectangle.</summary>
    public bool Wraps { get => wraps; set => Change(ref wraps, value); }

    /// <summary>Whether a word that is wider than the rectangle may be broken. If not, a text that shrinks to fit keeps its words whole.</summary>
    public bool CutsWords { get => cutsWords; set => Change(ref cutsWords, value); }

    /// <summary>Whether a text that is too large for its rectangle is shown smaller.</summary>
    public bool ShrinksToFit { get => shrinks; set => Change(ref shrinks, value); }

    /// <summary>Whether colour tags such as "&lt;color=#ff0000&gt;" are applied instead of being shown.</summary>
    public bool HasTags { get => hasTags; set => Change(ref hasTags, value); }

    public float LineSpacing { get => lineSpacing; set => Change(ref lineSpacing, value); }

    /// <summary>Whether its rectangle adapts to the width of the text.</summary>
    public bool GrowsWide
    {
        get => Node.Get<TextFit>() is { GrowsWide: true };
        set => Node.GetOrAdd<TextFit>().GrowsWide = value;
    }

    /// <summary>Whether its rectangle adapts to the height of the text.</summary>
    public bool GrowsHigh
    {
        get => Node.Get<TextFit>() is { GrowsHigh: true };
        set => Node.GetOrAdd<TextFit>().GrowsHigh = value;
    }

    /// <summary>Measures a text without showing it, in canvas units.</summary>
    /// <param name="room">The width at which lines are wrapped.</param>
    public static Vector2 Measure(string text, TextStyle style, float room = float.PositiveInfinity)
    {
        var label = new Label { Style = style, Text = text };
        label.Measure(room / style.Size);
        return new Vector2(label.layout.Width, label.layout.Lines.Length * label.LineHeight) * style.Size;
    }

    /// <summary>The width of the text without line wrapping.</summary>
    public float PreferredWidth
    {
        get
        {
            Arrange();
            if (layout.IsBroken || shownSize != size) Measure(float.PositiveInfinity);
            return layout.Width * size;
        }
    }

    /// <summary>The height of the text when it is wrapped at the width of the rectangle.</summary>
    public float PreferredHeight
    {
        get
        {
            Arrange();
            if (shownSize != size) Measure(room.X / size);
            return layout.Lines.Length * LineHeight * size;
        }
    }

    /// <summary>Increases with every change that may affect the size of the text.</summary>
    internal int Version { get; private set; }

    /// <summary>The horizontal offset of the text, for scrolling long lines while they are edited.</summary>
    internal float Shift { get => shift; set => Change(ref shift, value); }

    /// <summary>The font size after shrinking.</summary>
    public float ShownSize
    {
        get
        {
            Arrange();
            return shownSize;
        }
    }

    internal ReadOnlySpan<PositionedLetter> Letters => layout.Letters;
    internal ReadOnlySpan<TextLine> Lines => layout.Lines;

    /// <summary>The distance between two baselines, at font size 1.</summary>
    float LineHeight => (Face.Ascent + Face.Descent) * lineSpacing;

    /// <summary>The start of a line's baseline, in the node's coordinates.</summary>
    internal Vector2 LineStart(int line)
    {
        Vector2 min = default, extent = default;
        if (Node.Box is { } box) (min, extent) = (box.Min, box.Size);
        float unit = Unit * shownSize;
        // Centre the capital letters vertically in their line, so that single words and numbers look centred.
        float foot = (Face.Ascent + Face.Descent - Face.CapHeight) / 2;
        float below = (layout.Lines.Length - 1 - line) * LineHeight + foot;
        float height = (layout.Lines.Length - 1) * LineHeight + Face.Ascent + Face.Descent;
        return min + align * (extent - new Vector2(layout.Lines[line].Width, height) * unit) + new Vector2(shift, below * unit);
    }

    /// <summary>The size of a canvas unit in the node's coordinates.</summary>
    internal float Unit => Node.Box is null ? 0.01f : 1;

    /// <summary>The position of the caret before a character, on the baseline.</summary>
    internal Vector2 CaretAt(int index)
    {
        Arrange();
        int line = layout.Lines.Length - 1;
        while (line > 0 && (layout.Lines[line].Count == 0 || layout.Letters[layout.Lines[line].First].Index > index)) line--;
        TextLine of = layout.Lines[line];
        float x = 0;
        foreach (ref readonly PositionedLetter positioned in layout.Letters.Slice(of.First, of.Count))
        {
            if (positioned.Index >= index) break;
            x = positioned.X + positioned.Letter.Advance;
        }
        return LineStart(line) + new Vector2(x * shownSize * Unit, 0);
    }

    /// <summary>The index of the character before which the caret belongs, for a position in the node's coordinates.</summary>
    internal int IndexAt(Vector2 place)
    {
        Arrange();
        float x = (place.X - LineStart(0).X) / (shownSize * Unit);
        foreach (ref readonly PositionedLetter positioned in layout.Letters)
            if (x < positioned.X + positioned.Letter.Advance / 2) return positioned.Index;
        return text.Length;
    }

    internal void Arrange()
    {
        Vector2 now = Node.Box is { } box ? box.Size : new Vector2(float.PositiveInfinity);
        if (!isStale && now == room) return;
        isStale = false;
        room = now;
        shownSize = size;
        if (!Fits(size) && shrinks) Shrink();
        if (align.X == 0.5f && layout is { IsBroken: true, CutsWord: false }) EvenOut();
        glyphs.Forget();
    }

    protected internal override void Draw(Batch batch)
    {
        if (text.Length == 0) return;
        Arrange();
        glyphs.Draw(batch, this);
    }

    /// <summary>Lays out the text at a font size. Returns whether it fits into the rectangle, without broken words unless these are allowed.</summary>
    bool Fits(float tried)
    {
        Break(room.X / tried);
        float height = (layout.Lines.Length - 1) * LineHeight + Face.CapHeight;
        return (cutsWords || !layout.CutsWord) && layout.Width * tried <= room.X + 0.01f && height * tried <= room.Y + 0.01f;
    }

    /// <summary>Lays out the text only to measure it. It is laid out again before it is drawn.</summary>
    void Measure(float width)
    {
        Break(width);
        isStale = true;
    }

    /// <summary>Lays out the text in lines of the given width, at font size 1.</summary>
    void Break(float width) => layout.Arrange(text, Face, wraps ? width : float.PositiveInfinity, hasTags, hasOutline ? style.Outline : 0);

    void Shrink()
    {
        float fits = size * MinShare, tooLarge = size;
        while (tooLarge - fits > size * 0.01f)
        {
            float middle = (fits + tooLarge) / 2;
            if (Fits(middle)) fits = middle;
            else tooLarge = middle;
        }
        shownSize = fits;
        Fits(fits);
    }

    /// <summary>Balances the lengths of centred lines. Otherwise the last one may be a single word.</summary>
    void EvenOut()
    {
        (int lines, int hyphenBreaks) = (layout.Lines.Length, layout.HyphenBreaks);
        float fits = layout.Width, tooNarrow = fits / 2;
        while (fits - tooNarrow > EvenEnough)
        {
            float middle = (fits + tooNarrow) / 2;
            Break(middle);
            if (layout.Lines.Length == lines && !layout.CutsWord && layout.HyphenBreaks <= hyphenBreaks) fits = middle;
            else tooNarrow = middle;
        }
        Break(fits);
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        isStale = true;
        Version++;
    }
}
