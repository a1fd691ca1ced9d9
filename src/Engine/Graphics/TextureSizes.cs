using System.Numerics;

namespace Engine;

/// <summary>Pixels for a texture, in the fine size or in half of it. Its smaller versions may follow them.</summary>
public readonly record struct TexturePixels(byte[] Bytes, int Width, int Height, bool IsFine)
{
    const int Block = 32;

    internal bool HasSmaller => Bytes.Length > Width * Height * 4;

    /// <summary>A picture in the size that is wanted, with its smaller versions.</summary>
    public static TexturePixels Of(ReadOnlySpan<byte> picture, int width, int height, bool isFine)
    {
        byte[] all = SmallerVersions.Add(picture, width, height);
        return isFine ? new(all, width, height, true) : new(all[(width * height * 4)..], width / 2, height / 2, false);
    }

    /// <summary>The same for a picture that is never shown smaller than the window shows all: it draws faster.</summary>
    public TexturePixels WithoutSmaller() => this with { Bytes = Bytes[..(Width * Height * 4)] };

    /// <summary>The blocks of a picture in which anything is seen, each from its lower left to its upper right, as shares of the whole.</summary>
    public (Vector2 From, Vector2 To)[] Inked()
    {
        var blocks = new List<(Vector2, Vector2)>();
        var size = new Vector2(Width, Height);
        for (int top = 0; top < Height; top += Block)
        {
            int bottom = Math.Min(top + Block, Height), start = -1;
            for (int left = 0; left < Width + Block; left += Block)
            {
                bool isClear = left >= Width || IsClear(left, top, Math.Min(left + Block, Width), bottom);
                if (isClear && start >= 0) blocks.Add((new Vector2(start, Height - bottom) / size, new Vector2(Math.Min(left, Width), Height - top) / size));
                start = isClear ? -1 : start < 0 ? left : start;
            }
        }
        return [.. blocks];
    }

    bool IsClear(int left, int top, int right, int bottom)
    {
        for (int y = top; y < bottom; y++)
            if (Bytes.AsSpan((y * Width + left) * 4, (right - left) * 4).ContainsAnyExcept((byte)0)) return false;
        return true;
    }
}

/// <summary>
/// Keeps textures in the size in which they are seen: pictures have a pixel for each unit of the canvas, and a small window
/// shows half of them. When it grows or shrinks, its textures are made anew, a few at a time and beside the game.
/// A picture that a page shows larger than it was drawn needs a density in its sprites.txt.
/// </summary>
public sealed class TextureSizes
{
    /// <summary>Pixels of a canvas unit up to which half the size is as sharp.</summary>
    const float EnoughForHalf = 0.505f;

    /// <summary>How many textures are made anew side by side: one a picture would leave a page soft for seconds on a slow machine.</summary>
    const int AtOnce = 4;

    readonly World world;
    readonly List<WeakReference<Texture>> all = [];
    int changing;
    bool leftPixels;

    internal TextureSizes(World world) => this.world = world;

    /// <summary>Whether the window shows more than half of the pixels of the fine size. May be asked on any thread.</summary>
    public bool AreFine => world.Renderer.Viewport.Width > Camera.DesignSize.X * EnoughForHalf;

    /// <summary>Loads a texture. Whoever makes its pixels is asked again, on another thread, when the other size is wanted.</summary>
    public Texture Load(TexturePixels pixels, Func<bool, TexturePixels> make)
    {
        all.RemoveAll(static each => !each.TryGetTarget(out _));
        var texture = new Texture(world.Backend, pixels) { Make = make, IsFine = pixels.IsFine };
        all.Add(new WeakReference<Texture>(texture));
        return texture;
    }

    /// <summary>Changes the next textures that have not the size of the others.</summary>
    internal void Follow()
    {
        bool isFine = AreFine;
        foreach (WeakReference<Texture> each in all)
        {
            if (changing == AtOnce) return;
            if (each.TryGetTarget(out Texture? texture) && texture.IsFine != isFine) Change(texture, isFine);
        }
        if (changing > 0 || !leftPixels) return;
        leftPixels = false;
        // The graphics card has them now. Their copies are more than all else that the game keeps, and would stay until the next scene.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    void Change(Texture texture, bool isFine)
    {
        changing++;
        leftPixels = true;
        texture.IsFine = isFine;
        TexturePixels pixels = default;
        new Loading<Texture>("A texture in another size", () => pixels = texture.Make!(isFine), () =>
        {
            // The window may have changed back meanwhile: then other pixels are on their way.
            if (texture.IsFine == isFine) texture.Replace(pixels);
            return texture;
        }).Done += _ => changing--;
    }
}
