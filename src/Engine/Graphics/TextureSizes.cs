namespace Engine;

/// <summary>Pixels for a texture, in the fine size or in half of it. Its smaller versions may follow them.</summary>
public readonly record struct TexturePixels(byte[] Bytes, int Width, int Height, bool IsFine)
{
    internal bool HasSmaller => Bytes.Length > Width * Height * 4;

    /// <summary>A picture in the size that is wanted, with its smaller versions.</summary>
    public static TexturePixels Of(ReadOnlySpan<byte> picture, int width, int height, bool isFine)
    {
        byte[] all = SmallerVersions.Add(picture, width, height);
        return isFine ? new(all, width, height, true) : new(all[(width * height * 4)..], width / 2, height / 2, false);
    }
}

/// <summary>
/// Keeps textures in the size in which they are seen: pictures have a pixel for each unit of the canvas, and a small window
/// shows half of them. When it grows or shrinks, its textures are made anew, one after the other and beside the game.
/// </summary>
public sealed class TextureSizes
{
    /// <summary>Pixels of a canvas unit up to which half the size is as sharp.</summary>
    const float EnoughForHalf = 0.505f;

    readonly World world;
    readonly List<Sized> all = [];
    Loading<Texture>? change;

    internal TextureSizes(World world) => this.world = world;

    /// <summary>Whether the window shows more than half of the pixels of the fine size. May be asked on any thread.</summary>
    public bool AreFine => world.Renderer.Viewport.Width > Camera.DesignSize.X * EnoughForHalf;

    /// <summary>Loads a texture. Whoever makes its pixels is asked again, on another thread, when the other size is wanted.</summary>
    public Texture Load(TexturePixels pixels, Func<bool, TexturePixels> make)
    {
        all.RemoveAll(static sized => !sized.Texture.TryGetTarget(out _));
        var texture = new Texture(world.Backend, pixels);
        all.Add(new Sized(new WeakReference<Texture>(texture), make) { IsFine = pixels.IsFine });
        return texture;
    }

    /// <summary>Changes the next texture that has not the size of the others.</summary>
    internal void Follow()
    {
        if (change is { IsDone: false }) return;
        bool isFine = AreFine;
        foreach (Sized sized in all)
        {
            if (sized.IsFine == isFine) continue;
            sized.IsFine = isFine;
            change = Change(sized);
            return;
        }
    }

    Loading<Texture> Change(Sized sized)
    {
        TexturePixels pixels = default;
        return new("A texture in another size", () => pixels = sized.Make(sized.IsFine), () =>
        {
            if (sized.Texture.TryGetTarget(out Texture? texture)) texture.Replace(pixels);
            return texture;
        });
    }

    sealed record Sized(WeakReference<Texture> Texture, Func<bool, TexturePixels> Make)
    {
        public bool IsFine { get; set; }
    }
}
