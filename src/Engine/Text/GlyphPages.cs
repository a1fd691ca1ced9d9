using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>The key of a rendered glyph: its size in pixels, its outline and depth as fractions of the size, and its offset in quarters of a pixel.</summary>
readonly record struct GlyphLook(FontFace Face, ushort Glyph, float Size, float Outline, float Depth, int Quarter);

/// <summary>A rendered glyph on a page. Min and Max are in pixels relative to the pen, with y pointing up.</summary>
sealed record DrawnGlyph(GlyphPage Page, Vector2 Min, Vector2 Max, Vector2 UvMin, Vector2 UvMax);

/// <summary>A page of the glyph atlas: a texture that is filled row by row.</summary>
sealed class GlyphPage(Texture texture, int number)
{
    readonly List<(int Y, int Height, int Used)> rows = [];

    public Texture Texture => texture;

    /// <summary>Its index among the pages.</summary>
    public int Number => number;

    /// <summary>The last frame that showed any of its glyphs.</summary>
    public long LastShown { get; set; }

    /// <summary>Finds space for a glyph, in the row whose height suits it best.</summary>
    public bool TryPlace(int width, int height, out int x, out int y)
    {
        (x, y) = (0, 0);
        int best = -1;
        for (int i = 0; i < rows.Count; i++)
        {
            (_, int high, int used) = rows[i];
            if (high >= height && high <= height + height / 4 + 2 && used + width <= texture.Width && (best < 0 || high < rows[best].Height)) best = i;
        }
        if (best < 0)
        {
            int top = rows.Count == 0 ? 0 : rows[^1].Y + rows[^1].Height;
            if (top + height > texture.Height || width > texture.Width) return false;
            best = rows.Count;
            rows.Add((top, height, 0));
        }
        (y, int rowHeight, x) = rows[best];
        rows[best] = (y, rowHeight, x + width);
        return true;
    }

    public void Clear() => rows.Clear();
}

/// <summary>The glyph cache: renders glyphs in white, at the size in which they are shown, and stores them on texture pages.</summary>
public sealed class GlyphPages
{
    /// <summary>The size of a page in pixels. In a small window glyphs are smaller too, so that small pages suffice.</summary>
    const int LargePage = 2048, SmallPage = 1024;

    /// <summary>Once there are this many pages, those that haven't been shown for some frames are reused.</summary>
    const int PagesKept = 2;
    const int FramesKept = 120;

    /// <summary>The maximum size in pixels at which glyphs are rendered. Larger ones are scaled up.</summary>
    internal const float MaxSize = 320;

    readonly World world;
    readonly List<GlyphPage> pages = [];
    readonly Dictionary<GlyphLook, DrawnGlyph?> glyphs = [];
    GlyphPage? open;
    byte[] pixels = new byte[128 * 128 * 4];

    internal GlyphPages(World world) => this.world = world;

    /// <summary>Increases when glyphs are removed. Callers that keep any must then find them again.</summary>
    internal int Version { get; private set; }

    public int Count => pages.Count;

    /// <summary>Finds a glyph, or renders it if it is new. Null for glyphs without visible pixels.</summary>
    internal DrawnGlyph? Find(in GlyphLook look)
    {
        if (!glyphs.TryGetValue(look, out DrawnGlyph? glyph)) glyphs[look] = glyph = Draw(look);
        if (glyph is not null) glyph.Page.LastShown = world.Frame;
        return glyph;
    }

    /// <summary>Frees the pages if there are too many. They would only add up, because each has some glyphs that are shown all the time.
    /// The next frame renders the visible glyphs again.</summary>
    internal void FreePages()
    {
        if (pages.Count <= PagesKept) return;
        foreach (GlyphPage page in pages) page.Texture.Dispose();
        pages.Clear();
        glyphs.Clear();
        open = null;
        Version++;
    }

    DrawnGlyph? Draw(in GlyphLook look)
    {
        using var font = new SKFont(look.Face.Typeface, look.Size)
        {
            Hinting = SKFontHinting.None, Subpixel = true, Edging = SKFontEdging.Antialias, Embolden = look.Face.IsThin,
        };
        // Colour fonts contain pictures instead of outlines.
        using SKPath? shape = look.Face.IsColored ? null : font.GetGlyphPath(look.Glyph);
        SKRect ink = shape?.TightBounds ?? PictureBounds(font, look.Glyph);
        if (ink.IsEmpty || (shape is null && look.Outline > 0)) return null;

        float thick = look.Outline * look.Size, depth = look.Depth * look.Size, shift = look.Quarter / 4f;
        // A transparent border of one pixel. Only its inner half is shown, because the outer half would be blended with the next pixel
        // on the page, which may still contain a part of an older glyph.
        int left = (int)MathF.Floor(ink.Left + shift - thick) - 1, right = (int)MathF.Ceiling(ink.Right + shift + thick) + 1;
        int top = (int)MathF.Floor(ink.Top - thick) - 1, bottom = (int)MathF.Ceiling(ink.Bottom + thick + depth) + 1;
        int width = right - left, height = bottom - top;
        GlyphPage page = Place(width, height, out int x, out int y);
        var glyph = new DrawnGlyph(page, new Vector2(left + 0.5f, 0.5f - bottom), new Vector2(right - 0.5f, -0.5f - top),
            new Vector2(x + 0.5f, y + height - 0.5f) / page.Texture.Width, new Vector2(x + width - 0.5f, y + 0.5f) / page.Texture.Width);
        if (!world.Backend.ShowsPixels) return glyph;

        if (pixels.Length < width * height * 4) pixels = new byte[width * height * 4];
        Array.Clear(pixels, 0, width * height * 4);
        GCHandle pin = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        try
        {
            using SKSurface surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul),
                pin.AddrOfPinnedObject(), width * 4);
            surface.Canvas.Translate(shift - left, -top);
            using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
            if (shape is null) DrawPicture(surface.Canvas, look.Glyph, font, paint);
            else Ink(surface.Canvas, shape, paint, thick * 2, depth);
        }
        finally
        {
            pin.Free();
        }
        page.Texture.Update(x, y, width, height, pixels.AsSpan(0, width * height * 4));
        return glyph;
    }

    static void Ink(SKCanvas canvas, SKPath shape, SKPaint paint, float thick, float depth)
    {
        if (thick > 0)
        {
            (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, thick, SKStrokeJoin.Round);
            if (depth > 0)
            {
                canvas.Translate(0, depth);
                canvas.DrawPath(shape, paint);
                canvas.Translate(0, -depth);
            }
        }
        canvas.DrawPath(shape, paint);
    }

    static void DrawPicture(SKCanvas canvas, ushort glyph, SKFont font, SKPaint paint)
    {
        using SKTextBlob? letter = SKTextBlob.Create(MemoryMarshal.AsBytes([glyph]), SKTextEncoding.GlyphId, font);
        if (letter is not null) canvas.DrawText(letter, 0, 0, paint);
    }

    static SKRect PictureBounds(SKFont font, ushort glyph)
    {
        Span<float> widths = stackalloc float[1];
        Span<SKRect> bounds = stackalloc SKRect[1];
        font.GetGlyphWidths([glyph], widths, bounds);
        return bounds[0];
    }

    GlyphPage Place(int width, int height, out int x, out int y)
    {
        // Older pages get no new glyphs, even if they have space, so that they can be reused at some time.
        if (open is not null && open.TryPlace(width, height, out x, out y)) return open;
        open = (pages.Count < PagesKept ? null : Forgotten()) ?? Add();
        if (!open.TryPlace(width, height, out x, out y)) throw new InvalidOperationException($"A glyph of {width} x {height} pixels does not fit on a page");
        return open;
    }

    GlyphPage Add()
    {
        int size = world.Textures.AreFine ? LargePage : SmallPage;
        var page = new GlyphPage(new Texture(world.Backend, [], size, size, mipmaps: false), pages.Count) { LastShown = world.Frame };
        pages.Add(page);
        return page;
    }

    /// <summary>Clears the page that hasn't been shown for the longest time. Returns null if all were shown recently.</summary>
    GlyphPage? Forgotten()
    {
        GlyphPage oldest = pages[0];
        foreach (GlyphPage page in pages)
            if (page.LastShown < oldest.LastShown) oldest = page;
        if (oldest.LastShown > world.Frame - FramesKept) return null;
        foreach ((GlyphLook look, DrawnGlyph? glyph) in glyphs)
            if (glyph?.Page == oldest) glyphs.Remove(look);
        oldest.Clear();
        oldest.LastShown = world.Frame;
        Version++;
        return oldest;
    }
}
