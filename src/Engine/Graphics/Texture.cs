namespace Engine;

/// <summary>Pixels on the graphics card. Colours are premultiplied by their alpha.</summary>
public sealed class Texture : IDisposable
{
    readonly IBackend backend;

    /// <summary>Takes pixels of four bytes each: red, green, blue, alpha.</summary>
    public Texture(IBackend backend, ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps = true)
    {
        this.backend = backend;
        Width = width;
        Height = height;
        Id = backend.LoadTexture(pixels, width, height, mipmaps);
    }

    internal Texture(IBackend backend, in TexturePixels pixels) : this(backend, pixels.Bytes, pixels.Width, pixels.Height, pixels.HasSmaller)
    {
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>Its number at the backend; 0 after it was let go.</summary>
    public uint Id { get; private set; }

    /// <summary>Makes its pixels in the fine size or in half of it. It belongs to the texture: whoever else held it would hold all that it knows.</summary>
    internal Func<bool, TexturePixels>? Make { get; init; }

    internal bool IsFine { get; set; }

    /// <summary>Writes a part of it anew.</summary>
    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> pixels) =>
        backend.UpdateTexture(Id, x, y, width, height, pixels);

    /// <summary>Shows the same in another size.</summary>
    internal void Replace(in TexturePixels pixels)
    {
        if (Id == 0) return;
        backend.FreeTexture(Id);
        (Width, Height) = (pixels.Width, pixels.Height);
        Id = backend.LoadTexture(pixels.Bytes, Width, Height, pixels.HasSmaller);
    }

    // Sprites outlive the bundle they came from: the last who shows one decides when its pixels go.
    ~Texture()
    {
        if (Id != 0 && World.Current is { } world && world.Backend == backend) world.Post(Dispose);
    }

    public void Dispose()
    {
        if (Id != 0) backend.FreeTexture(Id);
        Id = 0;
    }
}
