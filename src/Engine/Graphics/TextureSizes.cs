using System.Numerics;

namespace Engine;

/// <summary>The pixels of a texture in full size ("fine") or half size, optionally followed by its mipmaps.</summary>
public readonly record struct TexturePixels(byte[] Bytes, int Width, int Height, bool IsFine)
{
    const int Block = 32;

    internal bool HasMipmaps => Bytes.Length > Width * Height * 4;

    /// <summary>Converts a picture to full or half size, with mipmaps.</summary>
    public static TexturePixels Of(ReadOnlySpan<byte> picture, int width, int height, bool isFine)
    {
        byte[] all = Mipmaps.Add(picture, width, height);
        return isFine ? new(all, width, height, true) : new(all[(width * height * 4)..], width / 2, height / 2, false);
    }

    /// <summary>Drops the mipmaps, which makes drawing faster. For pictures that are never scaled down more than the whole canvas.</summary>
    public TexturePixels WithoutMipmaps() => this with { Bytes = Bytes[..(Width * Height * 4)] };

    /// <summary>Finds the blocks that aren't fully transparent. Each is given by its lower left and upper right corner, as fractions of the size.</summary>
    public (Vector2 From, Vector2 To)[] VisibleBlocks()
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
/// Adapts the size of textures to the window: in full size they have one pixel per canvas unit, and for a small window half of that is enough.
/// When the window is resized, its textures are reloaded in the background, a few at a time.
/// A picture that a page shows larger than it was drawn needs a density in its sprites.txt.
/// </summary>
public sealed class TextureSizes
{
    /// <summary>The number of pixels per canvas unit up to which half-size textures look just as sharp.</summary>
    const float EnoughForHalf = 0.505f;

    /// <summary>The number of textures that are reloaded in parallel. One per frame would leave a page blurred for seconds on a slow machine.</summary>
    const int AtOnce = 4;

    readonly World world;
    readonly List<WeakReference<Texture>> all = [];
    int changing;
    bool leftPixels;

    internal TextureSizes(World world) => this.world = world;

    /// <summary>Whether the window is large enough to need full-size textures. Can be called on any thread.</summary>
    public bool AreFine => world.Renderer.Viewport.Width > Camera.DesignSize.X * EnoughForHalf;

    /// <summary>Loads a texture. The callback creates its pixels again, on another thread, when the other size is needed.</summary>
    public Texture Load(TexturePixels pixels, Func<bool, TexturePixels> make)
    {
        all.RemoveAll(static each => !each.TryGetTarget(out _));
        var texture = new Texture(world.Backend, pixels) { Make = make, IsFine = pixels.IsFine };
        all.Add(new WeakReference<Texture>(texture));
        return texture;
    }

    /// <summary>Reloads the next textures that have the wrong size.</summary>
    internal void Update()
    {
        bool isFine = AreFine;
        foreach (WeakReference<Texture> each in all)
        {
            if (changing == AtOnce) return;
            if (each.TryGetTarget(out Texture? texture) && texture.IsFine != isFine) Change(texture, isFine);
        }
        if (changing > 0 || !leftPixels) return;
        leftPixels = false;
        // The graphics card has the textures now. Their copies take more memory than everything else in the game and would stay until the next scene.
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
            // If the window was resized back meanwhile, another load is already running.
            if (texture.IsFine == isFine) texture.Replace(pixels);
            return texture;
        }).Done += _ => changing--;
    }
}
