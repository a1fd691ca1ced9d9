/*
 * Loads an SVG into an XML document, checks its links and turns it into pixels with Svg.Skia. The
 * constructor parses and checks the whole document, so the drawing methods only run on files that
 * passed. Both public drawing methods end in the private Draw, which hands the renderer a
 * serialized document and returns a Bitmap of premultiplied RGBA bytes, four per pixel, rows from
 * top to bottom. The Bitmap's methods derive smaller copies or measurements from those bytes and
 * leave them unchanged.
 */
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Engine;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder.Art;

/// <summary>An SVG file: a whole picture, or a figure whose top-level groups with a pivot are movable parts.</summary>
sealed partial class SvgPicture
{
    readonly string file;
    /// <summary>
    /// Stays as loaded: DrawPart edits a copy, so parts can be drawn in any order.
    /// </summary>
    readonly XDocument document;

    public SvgPicture(string file)
    {
        this.file = file;
        try
        {
            // Without SetLineInfo, the errors of CheckLinks would have no line number.
            document = XDocument.Load(file, LoadOptions.SetLineInfo);
        }
        catch (XmlException error)
        {
            throw new ContentException(file, error.LineNumber, error.Message);
        }
        foreach (XElement part in document.Descendants()) CheckLinks(part);
    }

    public string Name => Path.GetFileNameWithoutExtension(file);

    public bool IsFigure => Parts(document).Any();

    /// <summary>The parts of a figure from back to front, with pivots relative to the lower left corner.</summary>
    public IEnumerable<FigurePart> FigureParts(Vector2 size)
    {
        // This is an iterator, so a missing id or a wrong pivot is only reported once the caller
        // enumerates the parts.
        foreach (XElement part in Parts(document))
        {
            string name = part.Attribute("id")?.Value ?? throw new ContentException(file, 1, "a part with data-pivot needs an id");
            float[] pivot = [.. part.Attribute("data-pivot")!.Value.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
                .Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
            if (pivot.Length != 2) throw new ContentException(file, 1, $"the pivot of '{name}' must be two numbers");
            // SVG counts y downwards from the top, so it is flipped: with a height of 200, the
            // pivot "50,180" becomes (50, 20).
            yield return new FigurePart(name, $"{Name}/{name}", new Vector2(pivot[0], size.Y - pivot[1]),
                part.Attribute("data-parent")?.Value, part.Attribute("display")?.Value == "none");
        }
    }

    /// <summary>Draws the whole picture.</summary>
    public Bitmap Draw(float scale = 1) => Draw(document, scale);

    /// <summary>Draws a single part, even if the whole picture hides it.</summary>
    public Bitmap DrawPart(string name)
    {
        var alone = new XDocument(document);
        // The list is needed because removing elements while the query walks through them would
        // break it. Top-level elements without a pivot stay, so gradients in a defs element can
        // still be found.
        foreach (XElement part in Parts(alone).ToList())
        {
            if (part.Attribute("id")!.Value != name) part.Remove();
            else part.SetAttributeValue("display", null);
        }
        return Draw(alone, 1);
    }

    /// <summary>Rejects references outside the SVG file: everybody who builds the game would read them from disk or download them.</summary>
    void CheckLinks(XElement part)
    {
        // Attribute values and the element's own text, which covers both style attributes and
        // style elements.
        IEnumerable<string> styles = part.Attributes().Select(static each => each.Value).Concat(part.Nodes().OfType<XText>().Select(static each => each.Value));
        // LocalName ignores the namespace, so this finds href as well as xlink:href. A link must
        // match Inside, while other values are only rejected if they contain a match of Outside.
        string? outside = part.Attributes().Where(static each => each.Name.LocalName == "href")
            .Select(static each => each.Value).FirstOrDefault(static link => !Inside().IsMatch(link))
            ?? styles.Select(static style => Outside().Match(style)).FirstOrDefault(static match => match.Success)?.Value;
        if (outside is not null)
            throw new ContentException(file, ((IXmlLineInfo)part).LineNumber, $"a picture can't refer to other files: {outside}");
    }

    /// <summary>
    /// Accepts "#glow" and "data:image/png;base64,...", but not "other.svg" or
    /// "data:image/svg+xml;...".
    /// </summary>
    [GeneratedRegex(@"^\s*(#|data:image/(png|jpeg|webp);)")]
    private static partial Regex Inside();

    /// <summary>
    /// Matches url(a.png) but not url(#glow) or url('#glow'). The last character class also
    /// excludes quotes and spaces, or else backtracking could take the quote before # for the start
    /// of a path.
    /// </summary>
    [GeneratedRegex(@"@import|url\(\s*[""']?\s*[^#""'\s][^)]*", RegexOptions.IgnoreCase)]
    private static partial Regex Outside();

    static IEnumerable<XElement> Parts(XDocument document) => document.Root!.Elements().Where(group => group.Attribute("data-pivot") is not null);

    Bitmap Draw(XDocument drawing, float scale)
    {
        using var svg = new SKSvg();
        using var text = new MemoryStream();
        drawing.Save(text, SaveOptions.DisableFormatting);
        // Saving leaves the position at the end, where the loader would find nothing to read.
        text.Position = 0;
        if (svg.Load(text) is not { } picture) throw new ContentException(file, 1, "this is not a readable SVG");
        SKRect bounds = picture.CullRect;
        // Rounds up so that a partly covered last column or row is kept: a width of 10.2 at scale
        // 0.5 gives 6 pixels.
        int width = (int)MathF.Ceiling(bounds.Width * scale), height = (int)MathF.Ceiling(bounds.Height * scale);
        if (width < 1 || height < 1) throw new ContentException(file, 1, "the picture has no size: give it a viewBox");
        var pixels = new byte[width * height * 4];
        unsafe
        {
            fixed (byte* into = pixels)
            {
                using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (IntPtr)into);
                // The later call applies to the points first, so the offset is in unscaled units.
                // With Left = 10 and scale 2, x = 15 lands on pixel 10.
                surface.Canvas.Scale(scale);
                surface.Canvas.Translate(-bounds.Left, -bounds.Top);
                surface.Canvas.DrawPicture(picture);
                // The surface draws straight into the pinned array, so everything must be done
                // before the pin ends.
                surface.Canvas.Flush();
            }
        }
        return new Bitmap(pixels, width, height);
    }
}

/// <summary>RGBA pixels with premultiplied alpha.</summary>
sealed record Bitmap(byte[] Pixels, int Width, int Height)
{
    public bool IsSolid
    {
        get
        {
            for (int i = 3; i < Pixels.Length; i += 4)
                if (Pixels[i] != 255) return false;
            return true;
        }
    }

    /// <summary>Returns the bitmap at half its size, sharpened to offset the softening when the game draws it slightly smaller.</summary>
    public unsafe Bitmap Half()
    {
        var half = new Bitmap(new byte[(Width / 2) * (Height / 2) * 4], Width / 2, Height / 2);
        fixed (byte* from = Pixels, to = half.Pixels)
        {
            using SKPixmap whole = Map(this, from), small = Map(half, to);
            // The second number of the resampler controls the sharpening: 0.5 would be the usual
            // Catmull-Rom curve, and higher values emphasise edges more.
            whole.ScalePixels(small, new SKSamplingOptions(new SKCubicResampler(0, 0.9f)));
        }
        return half;

        // The pixmap only points at the pixels, so it must not be used after the fixed block.
        static SKPixmap Map(Bitmap bitmap, byte* pixels) =>
            new(new SKImageInfo(bitmap.Width, bitmap.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (IntPtr)pixels);
    }

    /// <summary>Returns a small, blurred copy for areas that shouldn't draw attention, more saturated because mixing dulls the colours.</summary>
    public unsafe Bitmap Calm()
    {
        const int smaller = 16;
        const float blur = 3;
        var calm = new Bitmap(new byte[(Width / smaller) * (Height / smaller) * 4], Width / smaller, Height / smaller);
        fixed (byte* from = Pixels, to = calm.Pixels)
        {
            using var source = SKImage.FromPixels(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul), (IntPtr)from);
            using var surface = SKSurface.Create(new SKImageInfo(calm.Width, calm.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (IntPtr)to);
            using SKColorFilter strengthen =
                SKColorFilter.CreateColorMatrix([1.32f, -0.29f, -0.03f, 0, 0, -0.08f, 1.11f, -0.03f, 0, 0, -0.08f, -0.29f, 1.37f, 0, 0, 0, 0, 0, 1, 0]);
            // The colour filter runs before the blur. Each colour row of its matrix adds up to 1,
            // such as 1.32 - 0.29 - 0.03, so greys keep their value. Mirroring keeps the borders
            // from fading into transparency.
            using var paint = new SKPaint { ColorFilter = strengthen, ImageFilter = SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Mirror) };
            // The blur is measured in pixels of the small copy, so 3 there spans about 48 of the
            // source. Mipmaps let all source pixels count, where linear filtering alone would skip
            // most of them at this reduction.
            surface.Canvas.DrawImage(source, new SKRect(0, 0, calm.Width, calm.Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), paint);
            surface.Canvas.Flush();
        }
        return calm;
    }

    /// <summary>Returns the bounds of the visible pixels, with a transparent margin of one pixel if there is room, to keep rotated edges smooth.</summary>
    public SKRectI Drawn()
    {
        // The bounds start inside out, so the first visible pixel sets all four. Right and bottom
        // are exclusive.
        int left = Width, top = Height, right = 0, bottom = 0;
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++)
            {
                if (Pixels[(y * Width + x) * 4 + 3] == 0) continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x + 1);
                top = Math.Min(top, y);
                bottom = y + 1;
            }
        }
        // Right is still 0 only if no pixel is visible. One pixel is returned then, so the bounds
        // are never empty.
        if (right == 0) return new SKRectI(0, 0, 1, 1);
        // If columns 0 to 4 of 10 are visible, the result spans 0 to 6: there is no room for a
        // margin on the left.
        return new SKRectI(Math.Max(left - 1, 0), Math.Max(top - 1, 0), Math.Min(right + 1, Width), Math.Min(bottom + 1, Height));
    }
}
