/*
 * Turns folders of SVG files into units of work, each with a name, the files it depends on and a
 * function that draws it into a bundle. Find decides by the content of a file which way it goes:
 * large pictures are stored alone, figures are taken apart, and the rest of a group is packed into
 * atlases. Nothing is drawn until a unit's function is called. Drawing runs in parallel, but
 * results are added to the bundle in a fixed order.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Splits the art folder into units that are drawn separately: the sprites of a group, each figure, each large picture.</summary>
static class ArtUnits
{
    /// <summary>Pictures with at least this many pixels aren't packed into an atlas. Opaque ones are stored as JPEG.</summary>
    const int LargePicture = 2_000_000, JpegQuality = 92;

    const string SettingsFile = "sprites.txt";

    /// <summary>The folder of pictures that continue beyond the game's area when the window has another aspect ratio.</summary>
    const string Backgrounds = "art/backgrounds";

    public static IEnumerable<Unit> Find(string art)
    {
        // Directory listings have no guaranteed order. Ordinal sorting gives the same units in the
        // same order on each machine.
        foreach (string group in Directory.GetDirectories(art).Order(StringComparer.Ordinal))
        {
            string name = $"art/{Path.GetFileName(group)}", settings = Path.Combine(group, SettingsFile);
            // Without hidden files, such as locks of editors, and without folders below, which may contain old versions.
            string[] files = [.. Directory.GetFiles(group, "*.svg", new EnumerationOptions()).Order(StringComparer.Ordinal)];
            if (files.Length == 0) continue;
            // The settings are optional. Where they exist, they are an input of the group's unit,
            // because they affect how its sprites are drawn and placed.
            string[] inputs = File.Exists(settings) ? [.. files, settings] : files;
            foreach (string file in files.Where(IsLarge))
                yield return new Unit($"{name}/{Path.GetFileNameWithoutExtension(file)}", [file], to => DrawPicture(file, to, goesOn: name == Backgrounds));
            // A figure that isn't large also remains among the small files below, so it is drawn
            // twice: in parts here and as a whole by DrawGroup.
            foreach (string file in files.Where(IsFigure))
                yield return new Unit($"{name}/{Path.GetFileNameWithoutExtension(file)}", [file], to => DrawFigure(file, to));
            string[] small = [.. files.Where(file => !IsLarge(file))];
            // Large pictures are left out of the inputs, since the group's result doesn't depend
            // on them.
            if (small.Length > 0) yield return new Unit(name, [.. inputs.Except(files.Where(IsLarge))], to => DrawGroup(name, small, settings, to));
        }
    }

    static void DrawGroup(string name, string[] files, string settings, BundleWriter to)
    {
        Dictionary<string, SpriteSettings> all = SpriteSettings.Read(settings, files.Select(file => Path.GetFileNameWithoutExtension(file)));
        var drawn = new (SvgPicture Picture, Bitmap Bitmap)[files.Length];
        // Each step writes only its own element, so no lock is needed, and the array keeps the
        // order of the files however the threads finish.
        Parallel.For(0, files.Length, i =>
        {
            var picture = new SvgPicture(files[i]);
            drawn[i] = (picture, picture.Draw(all[picture.Name].Density));
        });
        var pages = new Atlas(name);
        foreach ((SvgPicture picture, Bitmap bitmap) in drawn)
        {
            SpriteSettings own = all[picture.Name];
            if (picture.IsFigure)
            {
                // A whole figure is large and seldom shown, so it gets its own atlas and isn't loaded with the others.
                var alone = new Atlas($"{name}/{picture.Name}");
                alone.Add(picture.Name, bitmap, own);
                alone.Write(to);
                continue;
            }
            pages.Add(picture.Name, bitmap, own);
            // Only sprites with a halo in their settings get the two additional pictures.
            if (own.Halo is not { } light) continue;
            // Scales parts between 0 and 1 to bytes. The cast cuts off the fraction: 0.5 becomes
            // 127.
            var color = new SKColor((byte)(light.R * 255), (byte)(light.G * 255), (byte)(light.B * 255));
            // Aliases stay with the picture itself, otherwise the same alias would name three
            // sprites.
            pages.Add($"{picture.Name}_Outline", Halo.Outline(bitmap, SKColors.White, own.Density), own.WithoutAliases());
            pages.Add($"{picture.Name}_Glow", Halo.Glow(bitmap, color, own.Density), own.WithoutAliases());
        }
        pages.Write(to);
    }

    /// <summary>
    /// Writes an atlas with one sprite for each part, and a text that says how the parts fit
    /// together. Both come from the same list of parts, so their sprite names agree.
    /// </summary>
    static void DrawFigure(string file, BundleWriter to)
    {
        var picture = new SvgPicture(file);
        Bitmap whole = picture.Draw();
        var size = new Vector2(whole.Width, whole.Height);
        FigurePart[] parts = [.. picture.FigureParts(size)];
        var drawn = new Bitmap[parts.Length];
        Parallel.For(0, parts.Length, i => drawn[i] = picture.DrawPart(parts[i].Name));
        var atlas = new Atlas(picture.Name);
        var text = new StringBuilder().AppendLine(CultureInfo.InvariantCulture, $"figure {picture.Name} {size.X} {size.Y}");
        for (int i = 0; i < parts.Length; i++)
        {
            FigurePart part = parts[i];
            // The pivot is given in pixels of the whole figure, but the settings take a fraction:
            // 100 of 400 pixels is 0.25.
            atlas.Add(part.Sprite, drawn[i], new SpriteSettings { Pivot = part.Pivot / size });
            // Gives a line such as "part arm hero_arm at 120,80.5 in body hidden". The comma
            // separates the coordinates, so decimals need the point of the invariant culture.
            text.Append(CultureInfo.InvariantCulture, $"part {part.Name} {part.Sprite} at {part.Pivot.X},{part.Pivot.Y}");
            if (part.Parent is not null) text.Append($" in {part.Parent}");
            text.AppendLine(part.Hidden ? " hidden" : "");
        }
        atlas.Write(to);
        to.Add(AssetKind.Data, FigureText(picture.Name), Encoding.UTF8.GetBytes(text.ToString()));
    }

    /// <summary>
    /// A single pivot attribute anywhere in the text makes a picture a figure.
    /// </summary>
    static bool IsFigure(string file) => File.ReadAllText(file).Contains("data-pivot=", StringComparison.Ordinal);

    /// <summary>
    /// Judges by the width and height in the viewBox, without drawing. It must stand in the first
    /// line of the file, otherwise the picture counts as small. A box of 2000 by 1000 just reaches
    /// the limit.
    /// </summary>
    static bool IsLarge(string file)
    {
        using StreamReader reader = File.OpenText(file);
        Match box = Regex.Match(reader.ReadLine() ?? "", @"viewBox=""[\d.-]+ [\d.-]+ ([\d.]+) ([\d.]+)");
        return box.Success && Number(1) * Number(2) >= LargePicture;

        // Only valid after a match: the check of Success comes first, because an empty group can't
        // be parsed.
        float Number(int group) => float.Parse(box.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
    }

    /// <summary>The name of the text that lists the parts of a drawn figure, before its motions are added.</summary>
    public static string FigureText(string figure) => $"{figure}.figure";

    /// <summary>
    /// Stores the picture at half and at full size in one texture. One that goes on beyond the
    /// game's area also gets a second texture, made by Calm.
    /// </summary>
    static void DrawPicture(string file, BundleWriter to, bool goesOn)
    {
        var picture = new SvgPicture(file);
        Bitmap bitmap = picture.Draw();
        string name = picture.Name;
        to.Add(AssetKind.Texture, name, BundleWriter.PictureData(bitmap.Width, bitmap.Height,
            Encode(bitmap.Half(), SKJpegEncoderDownsample.Downsample444), Encode(bitmap, SKJpegEncoderDownsample.Downsample420)));
        AddSprite(name);
        if (!goesOn) return;
        Bitmap calm = bitmap.Calm();
        to.Add(AssetKind.Texture, $"{name}_Calm", BundleWriter.TextureData(calm.Width, calm.Height, calm.Pixels));
        AddSprite($"{name}_Calm");

        // Both sprites get the size of the full picture, whatever the size of their texture, so
        // they cover the same area. The texture coordinates run from (0, 1) to (1, 0), because
        // rows are stored from the top while sprites count from the bottom.
        void AddSprite(string name) =>
            to.Add(AssetKind.Sprite, name, BundleWriter.SpriteData(name, new Vector2(bitmap.Width, bitmap.Height),
                Vector2.Zero, Vector2.One, new Vector2(0, 1), new Vector2(1, 0), new Vector2(0.5f), default));
    }

    /// <summary>Chroma subsampling saves space, but is visible in a small picture.</summary>
    static unsafe byte[] Encode(Bitmap bitmap, SKJpegEncoderDownsample colors)
    {
        // Skia reads the pixels through a bare pointer, so the array must not move until encoding
        // is done.
        fixed (byte* pixels = bitmap.Pixels)
        {
            using var map = new SKPixmap(new SKImageInfo(bitmap.Width, bitmap.Height, SKColorType.Rgba8888, SKAlphaType.Premul), (IntPtr)pixels);
            using SKData? file = bitmap.IsSolid
                ? map.Encode(new SKJpegEncoderOptions(JpegQuality, colors, SKJpegEncoderAlphaOption.Ignore))
                : map.Encode(SKPngEncoderOptions.Default);
            // ToArray copies the result before the Skia object is disposed. A null from the
            // encoder becomes an error, so that no empty picture gets into the bundle.
            return file?.ToArray() ?? throw new InvalidDataException("A picture could not be encoded");
        }
    }
}
