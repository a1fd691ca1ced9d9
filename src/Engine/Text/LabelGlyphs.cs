using System.Numerics;

namespace Engine;

/// <summary>The glyphs of a label, rendered for the size in pixels at which it is shown.</summary>
sealed class LabelGlyphs
{
    /// <summary>The number of frames after which a label that has changed its size gets new glyphs. Until then the old ones are scaled.</summary>
    const int FramesToSettle = 4;

    /// <summary>The largest fraction by which buttons change their size when pressed or hovered over. Such small changes must last longer.</summary>
    const float SmallChange = 0.08f;
    const int FramesToSettleSlightly = 25;

    /// <summary>The size in pixels below which letters are positioned in quarters of a pixel. Larger ones are on whole pixels.</summary>
    const float FineSize = 40;

    static readonly Comparison<Piece> ByPage = static (a, b) => a.Glyph.Page.Number - b.Glyph.Page.Number;

    Piece[] pieces = [];
    int count, outlines;
    bool isStale = true;
    int version;
    float pixelSize, lastSize;
    int settling;
    Vector2 lastPixel;
    Vector2 min, size;
    long frame;

    Look look;
    Vertex[] kept = [];
    int keptCount;

    /// <summary>Marks the glyphs as outdated, because letters have changed or moved within the label.</summary>
    public void Forget() => isStale = true;

    public void Draw(Batch batch, Label label)
    {
        World world = label.Node.World;
        frame = world.Frame;
        float pixels = world.Renderer.PixelsPerUnit;
        Settle(label, pixels);
        bool isNew = isStale || version != world.Glyphs.Version;
        if (isNew) Build(label, world.Glyphs);

        Matrix3x2 transform = batch.Transform;
        batch.Transform = OnPixels(transform, world.Renderer, pixels);
        var now = new Look(batch.Transform, batch.Alpha, label.Paint, batch.Over, label.OutlineColor, label.Gradient);
        bool isQuiet = now == look && !isNew;
        look = now;
        if (isQuiet && keptCount > 0) Repeat(batch);
        else
        {
            int first = batch.QuadCount;
            Show(batch, label);
            keptCount = 0;
            if (isQuiet) Keep(batch.Vertices[(first * 4)..]);
        }
        batch.Transform = transform;
    }

    /// <summary>Draws the same quads as in the last frame.</summary>
    void Repeat(Batch batch)
    {
        GlyphPage page = pieces[0].Glyph.Page;
        page.LastShown = frame;
        batch.Again(page.Texture, kept.AsSpan(0, keptCount));
    }

    void Keep(ReadOnlySpan<Vertex> corners)
    {
        if (count == 0) return;
        // Pieces are sorted by page, so the first and last ones show whether all are on the same page.
        GlyphPage page = pieces[0].Glyph.Page;
        if (pieces[count - 1].Glyph.Page != page || pieces[Math.Min(outlines, count - 1)].Glyph.Page != page
            || pieces[Math.Max(outlines - 1, 0)].Glyph.Page != page) return;
        if (kept.Length < corners.Length) kept = new Vertex[corners.Length];
        corners.CopyTo(kept);
        keptCount = corners.Length;
    }

    void Show(Batch batch, Label label)
    {
        Paint paint = label.Paint;
        // If the band of light crossed the outline as well, the letters would be hard to see.
        Paint outline = paint with { Tint = label.OutlineColor.Faded(paint.Tint.A), Shine = 0 };
        for (int i = 0; i < outlines; i++) Show(batch, pieces[i], outline);
        Color[] gradient = label.Gradient;
        for (int i = outlines; i < count; i++)
        {
            ref readonly Piece piece = ref pieces[i];
            if (piece.Tint is { } own) Show(batch, piece, paint with { Tint = own.Faded(paint.Tint.A) });
            else if (gradient.Length > 1) ShowGradient(batch, piece, paint, gradient);
            else Show(batch, piece, paint);
        }
    }

    /// <summary>Determines the size in pixels for rendering glyphs. Labels that grow from nothing get their final size from the start.</summary>
    void Settle(Label label, float pixels)
    {
        float shown = MathF.Min(label.ShownSize * label.Unit * label.Node.WorldScale * pixels, GlyphPages.MaxSize);
        if (pixelSize == 0) pixelSize = MathF.Min(label.ShownSize * 0.01f * pixels, GlyphPages.MaxSize);
        settling = MathF.Abs(shown - lastSize) > 0.01f ? 0 : settling + 1;
        lastSize = shown;
        float change = MathF.Abs(shown - pixelSize);
        if (settling < (change < pixelSize * SmallChange ? FramesToSettleSlightly : FramesToSettle) || change < 0.02f || shown < 1) return;
        pixelSize = shown;
        isStale = true;
    }

    void Build(Label label, GlyphPages pages)
    {
        isStale = false;
        count = 0;
        float outline = label.HasOutline ? label.Style.Outline : 0;
        if (outline > 0) Add(label, pages, outline, label.Style.Depth);
        outlines = count;
        Add(label, pages, 0, 0);
        // Consecutive letters on the same texture are drawn in one call.
        if (pages.Count > 1)
        {
            pieces.AsSpan(0, outlines).Sort(ByPage);
            pieces.AsSpan(outlines, count - outlines).Sort(ByPage);
        }
        version = pages.Version;

        min = new Vector2(float.MaxValue);
        Vector2 max = new(float.MinValue);
        foreach (ref readonly Piece piece in pieces.AsSpan(0, count)) (min, max) = (Vector2.Min(min, piece.Min), Vector2.Max(max, piece.Max));
        size = Vector2.Max(max - min, new Vector2(0.0001f));
    }

    void Add(Label label, GlyphPages pages, float outline, float depth)
    {
        float unit = label.ShownSize * label.Unit, pixel = unit / pixelSize;
        for (int line = 0; line < label.Lines.Length; line++)
        {
            Vector2 start = label.LineStart(line) / pixel;
            float foot = MathF.Round(start.Y);
            TextLine of = label.Lines[line];
            foreach (ref readonly PositionedLetter positioned in label.Letters.Slice(of.First, of.Count))
            {
                if (positioned.Letter.IsBlank) continue;
                float pen = start.X + positioned.X * pixelSize;
                int quarters = pixelSize < FineSize ? (int)MathF.Round(pen * 4) : (int)MathF.Round(pen) * 4;
                var look = new GlyphLook(positioned.Letter.Face, positioned.Letter.Glyph, pixelSize, outline, depth, quarters & 3);
                if (pages.Find(look) is not { } glyph) continue;
                if (count == pieces.Length) Array.Resize(ref pieces, Math.Max(8, count * 2));
                var at = new Vector2(quarters >> 2, foot);
                pieces[count++] = new Piece
                {
                    Glyph = glyph,
                    Min = (at + glyph.Min) * pixel,
                    Max = (at + glyph.Max) * pixel,
                    Foot = foot * pixel,
                    Height = label.Face.CapHeight * unit,
                    Tint = positioned.Letter.Face.IsColored ? Color.White : positioned.Tint,
                };
            }
        }
    }

    /// <summary>Aligns a text that doesn't move to whole pixels, which makes its letters sharp.</summary>
    Matrix3x2 OnPixels(Matrix3x2 transform, Renderer renderer, float pixels)
    {
        Vector2 pixel = renderer.ToPixel(transform.Translation);
        bool rests = Vector2.DistanceSquared(pixel, lastPixel) < 0.0001f;
        lastPixel = pixel;
        if (!rests || transform.M12 != 0 || transform.M21 != 0 || MathF.Abs(lastSize - pixelSize) > 0.02f) return transform;
        Vector2 move = new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel;
        return transform * Matrix3x2.CreateTranslation(move.X / pixels, -move.Y / pixels);
    }

    void Show(Batch batch, in Piece piece, in Paint paint) => Show(batch, piece, piece.Min.Y, piece.Max.Y, paint);

    /// <summary>Draws the part of a letter between two heights.</summary>
    void Show(Batch batch, in Piece piece, float low, float high, in Paint paint)
    {
        DrawnGlyph glyph = piece.Glyph;
        glyph.Page.LastShown = frame;
        var from = new Vector2(piece.Min.X, low);
        var to = new Vector2(piece.Max.X, high);
        float height = piece.Max.Y - piece.Min.Y, slope = glyph.UvMax.Y - glyph.UvMin.Y;
        batch.Quad(glyph.Page.Texture, from, to,
            glyph.UvMin with { Y = glyph.UvMin.Y + slope * (low - piece.Min.Y) / height },
            glyph.UvMax with { Y = glyph.UvMin.Y + slope * (high - piece.Min.Y) / height },
            (from - min) / size, (to - min) / size, paint);
    }

    /// <summary>Draws a letter in horizontal bands, one for each section of the gradient.</summary>
    void ShowGradient(Batch batch, in Piece piece, Paint paint, Color[] colors)
    {
        int bands = colors.Length - 1;
        Color tint = paint.Tint;
        float low = piece.Min.Y;
        for (int i = 0; i <= bands + 1 && low < piece.Max.Y; i++)
        {
            float high = i > bands ? piece.Max.Y : MathF.Min(piece.Foot + piece.Height * i / bands, piece.Max.Y);
            if (high <= low) continue;
            paint.Tint = tint * At(low, piece);
            Show(batch, piece, low, high, paint);
            paint.Tint = tint * At(high, piece);
            batch.TintTop(paint);
            low = high;
        }

        Color At(float y, in Piece of)
        {
            float place = Math.Clamp((y - of.Foot) / of.Height, 0, 1) * bands;
            int band = Math.Min((int)place, bands - 1);
            return Color.Lerp(colors[bands - band], colors[bands - band - 1], place - band);
        }
    }

    /// <summary>Everything that determines how the letters look in a frame.</summary>
    readonly record struct Look(Matrix3x2 Transform, float Alpha, Paint Paint, Paint? Over, Color Outline, Color[] Gradient);

    struct Piece
    {
        public DrawnGlyph Glyph;
        public Vector2 Min, Max;

        /// <summary>The baseline and the height of capital letters, which define the extent of the gradient.</summary>
        public float Foot, Height;
        public Color? Tint;
    }
}
