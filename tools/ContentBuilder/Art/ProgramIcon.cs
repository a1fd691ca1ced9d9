using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>The icon of the game's executable on Windows.</summary>
static class ProgramIcon
{
    const int Header = 6, Entry = 16, Largest = 256;

    static readonly int[] Sizes = [16, 24, 32, 48, 64, Largest];

    /// <summary>Writes a square picture as an .ico file with all required sizes.</summary>
    public static void Draw(string picture, string file)
    {
        var svg = new SvgPicture(picture);
        float own = svg.Draw().Width;
        byte[][] drawn = [.. Sizes.Select(size => Png(svg.Draw(size / own)))];
        using var icon = new BinaryWriter(File.Create(file));
        icon.Write([0, 0, 1, 0, (byte)Sizes.Length, 0]);
        int place = Header + Entry * Sizes.Length;
        foreach ((int size, byte[] png) in Sizes.Zip(drawn))
        {
            // One byte can't store 256, so the format uses 0 for it.
            byte side = (byte)(size % Largest);
            icon.Write([side, side, 0, 0, 1, 0, 32, 0]);
            icon.Write(png.Length);
            icon.Write(place);
            place += png.Length;
        }
        foreach (byte[] png in drawn) icon.Write(png);
    }

    static byte[] Png(Bitmap bitmap)
    {
        using var image = SKImage.FromPixelCopy(new SKImageInfo(bitmap.Width, bitmap.Height, SKColorType.Rgba8888, SKAlphaType.Premul), bitmap.Pixels);
        using SKData data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
