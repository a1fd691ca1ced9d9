namespace Engine;

/// <summary>A texture on the graphics card. Colours are premultiplied by alpha.</summary>
public sealed class Texture : IDisposable
{
    readonly IBackend backend;

    /// <summary>Creates a texture from pixels of four bytes each: red, green, blue, alpha.</summary>
    public Texture(IBackend backend, ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps = true)
    {
        this.backend = backend;
        Width = width;
        Height = height;
        Id = backend.LoadTexture(pixels, width, height, mipmaps);
    }

    internal Texture(IBackend backend, in TexturePixels pixels) : this(backend, pixels.Bytes, pixels.Width, pixels.Height, pixels.HasMipmaps)
    {
    }

    public int Width { get; private set; }
    public int Height { get; private set; }

    /// <summary>The backend's id of the texture, or 0 after it was disposed.</summary>
    public uint Id { get; private set; }

    /// <summary>Creates the pixels in full size (true) or half size (false). Only the texture may reference it, so that both can be freed together.</summary>
    internal Func<bool, TexturePixels>? Make { get; init; }

    internal bool IsFine { get; set; }

    /// <summary>Updates the pixels of a part of the texture.</summary>
    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> pixels) =>
        backend.UpdateTexture(Id, x, y, width, height, pixels);

    /// <summary>Replaces the pixels with those of the same picture in another size.</summary>
    internal void Replace(in TexturePixels pixels)
    {
        if (Id == 0) return;
        backend.FreeTexture(Id);
        (Width, Height) = (pixels.Width, pixels.Height);
        Id = backend.LoadTexture(pixels.Bytes, Width, Height, pixels.HasMipmaps);
    }

    // Sprites may outlive their bundle: the texture is freed when nothing references it any more.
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
