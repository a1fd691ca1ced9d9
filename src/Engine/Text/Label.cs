using System.Numerics;

namespace Engine;

/// <summary>A text in the rectangle of its node. In the world, where nodes have none, it stands around its node.</summary>
public sealed class Label : Visual
{
    /// <summary>Texts that shrink to fit stay readable.</summary>
    const float SmallestShare = 0.3f;

    /// <summary>How exactly lines are made even, in letters of size 1.</summary>
    const float EvenEnough = 0.1f;

    readonly TextBlock block = new();
    readonly TextInk ink = new();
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

    /// <summary>Its look. What was set otherwise, before or after, stays as it was set.</summary>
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

    /// <summary>The letters it is written in.</summary>
    public Typeface Face
    {
        get => face ??= Typeface.Find(style.Font);
        set => Change(ref face, value);
    }

    /// <summary>Height of the letters in canvas units.</summary>
    public float Size { get => size; set => Change(ref size, value); }

    public Color OutlineColor { get; set; } = TextStyle.Plain.OutlineColor;

    /// <summary>Whether the outline of its style is shown.</summary>
    public bool HasOutline { get => hasOutline; set => Change(ref hasOutline, value); }

    /// <summary>Two or three colours from the top of the letters to their foot, or none.</summary>
    public Color[] Gradient { get; set; } = TextStyle.Plain.Gradient;

    /// <summary>Where it stands in its rectangle: (0, 0) is the lower left, (1, 1) the upper right.</summary>
    public Vector2 Align { get => align; set => Change(ref align, value); }

    /// <summary>Whether lines break where the rectangle ends.</summary>
    public bool Wraps { get => wraps; set => Change(ref wraps, value); }

    /// <summary>Whether a word that is wider than the rectangle goes on in the next line. Otherwise a text that shrinks keeps its words whole.</summary>
    public bool CutsWords { get => cutsWords; set => Change(ref cutsWords, value); }

    /// <summary>Whether a text that is too large for its rectangle is shown smaller.</summary>
    public bool ShrinksToFit { get => shrinks; set => Change(ref shrinks, value); }

    /// <summary>Whether colour tags like "&lt;color=#ff0000&gt;" colour the text rather than being shown.</summary>
    public bool HasTags { get => hasTags; set => Change(ref hasTags, value); }

    public float LineSpacing { get => lineSpacing; set => Change(ref lineSpacing, value); }

    /// <summary>Whether its rectangle takes the width of the text.</summary>
    public bool GrowsWide
    {
        get => Node.Get<TextFit>() is { GrowsWide: true };
        set => Node.GetOrAdd<TextFit>().GrowsWide = value;
    }

    /// <summary>Whether its rectangle takes the height of the text.</summary>
    public bool GrowsHigh
    {
        get => Node.Get<TextFit>() is { GrowsHigh: true };
        set => Node.GetOrAdd<TextFit>().GrowsHigh = value;
    }

    /// <summary>Width of the text when no line is broken by the rectangle.</summary>
    public float PreferredWidth
    {
        get
        {
            Arrange();
            if (block.IsBroken || shownSize != size) Measure(float.PositiveInfinity);
            return block.Width * size;
        }
    }

    /// <summary>Height of the text when its lines are as wide as the rectangle.</summary>
    public float PreferredHeight
    {
        get
        {
            Arrange();
            if (shownSize != size) Measure(room.X / size);
            return block.Lines.Length * LineHeight * size;
        }
    }

    /// <summary>Grows with every change that may change its size.</summary>
    internal int Version { get; private set; }

    /// <summary>Moves the text sideways within its rectangle, for long lines that are being edited.</summary>
    internal float Shift { get => shift; set => Change(ref shift, value); }

    /// <summary>The size that its letters have after shrinking.</summary>
    public float ShownSize
    {
        get
        {
            Arrange();
            return shownSize;
        }
    }

    internal ReadOnlySpan<Mark> Marks => block.Marks;
    internal ReadOnlySpan<TextLine> Lines => block.Lines;

    /// <summary>Distance from baseline to baseline for a size of 1.</summary>
    float LineHeight => (Face.Ascent + Face.Descent) * lineSpacing;

    /// <summary>Start of a line's baseline in the node's coordinates.</summary>
    internal Vector2 LineStart(int line)
    {
        Vector2 min = default, extent = default;
        if (Node.Box is { } box) (min, extent) = (box.Min, box.Size);
        float unit = Unit * shownSize;
        // Capitals stand in the middle of their line, so that single words and numbers look centred.
        float foot = (Face.Ascent + Face.Descent - Face.CapHeight) / 2;
        float below = (block.Lines.Length - 1 - line) * LineHeight + foot;
        float height = (block.Lines.Length - 1) * LineHeight + Face.Ascent + Face.Descent;
        return min + align * (extent - new Vector2(block.Lines[line].Width, height) * unit) + new Vector2(shift, below * unit);
    }

    /// <summary>Size of a canvas unit in the node's coordinates.</summary>
    internal float Unit => Node.Box is null ? 0.01f : 1;

    /// <summary>Where the caret stands before a character: its foot on the baseline.</summary>
    internal Vector2 CaretAt(int index)
    {
        Arrange();
        int line = block.Lines.Length - 1;
        while (line > 0 && (block.Lines[line].Count == 0 || block.Marks[block.Lines[line].First].Index > index)) line--;
        TextLine of = block.Lines[line];
        float x = 0;
        foreach (ref readonly Mark mark in block.Marks.Slice(of.First, of.Count))
        {
            if (mark.Index >= index) break;
            x = mark.X + mark.Letter.Advance;
        }
        return LineStart(line) + new Vector2(x * shownSize * Unit, 0);
    }

    /// <summary>The character before which a caret at a place of the node's coordinates would stand.</summary>
    internal int IndexAt(Vector2 place)
    {
        Arrange();
        float x = (place.X - LineStart(0).X) / (shownSize * Unit);
        foreach (ref readonly Mark mark in block.Marks)
            if (x < mark.X + mark.Letter.Advance / 2) return mark.Index;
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
        if (align.X == 0.5f && block is { IsBroken: true, CutsWord: false }) EvenOut();
        ink.Forget();
    }

    protected internal override void Draw(Batch batch)
    {
        if (text.Length == 0) return;
        Arrange();
        ink.Draw(batch, this);
    }

    /// <summary>Arranges the text at a size and tells whether it lies within the rectangle, its words as whole as they shall be.</summary>
    bool Fits(float tried)
    {
        Break(room.X / tried);
        float height = (block.Lines.Length - 1) * LineHeight + Face.CapHeight;
        return (cutsWords || !block.CutsWord) && block.Width * tried <= room.X + 0.01f && height * tried <= room.Y + 0.01f;
    }

    /// <summary>Arranges the text for a look at its numbers; before it is drawn it is arranged anew.</summary>
    void Measure(float width)
    {
        Break(width);
        isStale = true;
    }

    /// <summary>Arranges the text in lines of a width, measured in letters of size 1.</summary>
    void Break(float width) => block.Arrange(text, Face, wraps ? width : float.PositiveInfinity, hasTags, hasOutline ? style.Outline : 0);

    void Shrink()
    {
        float fits = size * SmallestShare, tooLarge = size;
        while (tooLarge - fits > size * 0.01f)
        {
            float middle = (fits + tooLarge) / 2;
            if (Fits(middle)) fits = middle;
            else tooLarge = middle;
        }
        shownSize = fits;
        Fits(fits);
    }

    /// <summary>Makes lines that stand in the middle about as long as each other. Else the last one may be a single word.</summary>
    void EvenOut()
    {
        (int lines, int parted) = (block.Lines.Length, block.PartedWords);
        float fits = block.Width, tooNarrow = fits / 2;
        while (fits - tooNarrow > EvenEnough)
        {
            float middle = (fits + tooNarrow) / 2;
            Break(middle);
            if (block.Lines.Length == lines && !block.CutsWord && block.PartedWords <= parted) fits = middle;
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
