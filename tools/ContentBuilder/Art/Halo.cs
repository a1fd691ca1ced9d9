using SkiaSharp;

namespace ContentBuilder.Art;

/// <summary>Draws light around the shape of a picture: a crisp outline for marks, a soft glow for hints.</summary>
static class Halo
{
    /// <summary>Pixels with a lower alpha are shadow, not part of the shape.</summary>
    const int Solid = 150;

    public static Bitmap Outline(Bitmap picture, SKColor color, float density) => Around(picture, color, [(3 * density, 14)]);

    public static Bitmap Glow(Bitmap picture, SKColor color, float density) => Around(picture, color, [(9 * density, 2.4f), (4 * density, 5)]);

    /// <summary>Blurs the shape, amplifies the part that spreads beyond its edge, and cuts out the shape itself.</summary>
    static unsafe Bitmap Around(Bitmap picture, SKColor color, (float Reach, float Strength)[] layers)
    {
        var pixels = new byte[picture.Pixels.Length];
        fixed (byte* into = pixels, from = picture.Pixels)
        {
            var info = new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var surface = SKSurface.Create(info, (IntPtr)into);
            using var source = SKImage.FromPixels(info, (IntPtr)from);
            using SKColorFilter shape = Alpha(alpha => alpha < Solid ? 0 : 255);
            using SKColorFilter tint = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn);
            foreach ((float reach, float strength) in layers)
            {
                using SKColorFilter strengthen = Alpha(alpha => alpha * strength);
                using SKColorFilter look = SKColorFilter.CreateCompose(tint, strengthen);
                using SKImageFilter solid = SKImageFilter.CreateColorFilter(shape);
                using SKImageFilter blurred = SKImageFilter.CreateBlur(reach, reach, solid);
                using var paint = new SKPaint { ImageFilter = SKImageFilter.CreateColorFilter(look, blurred) };
                surface.Canvas.DrawImage(source, 0, 0, SKSamplingOptions.Default, paint);
            }
            using var cut = new SKPaint { ColorFilter = shape, BlendMode = SKBlendMode.DstOut };
            surface.Canvas.DrawImage(source, 0, 0, SKSamplingOptions.Default, cut);
            surface.Canvas.Flush();
        }
        return picture with { Pixels = pixels };
    }

    static SKColorFilter Alpha(Func<int, float> change)
    {
        byte[] alpha = new byte[256], same = new byte[256];
        for (int i = 0; i < 256; i++) (alpha[i], same[i]) = ((byte)Math.Clamp(change(i), 0, 255), (byte)i);
        return SKColorFilter.CreateTable(alpha, same, same, same);
    }
}
