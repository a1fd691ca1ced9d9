namespace Engine;

/// <summary>Pixels on the graphics card. Colours are multiplied by their solidity.</summary>
public sealed class Texture : IDisposable
{
    readonly IBackend backend;

    /// <summary>Takes pixels of four bytes each: red, green, blue, solidity.</summary>
    public Texture(IBackend backend, ReadOnlySpan<byte> pixels, int width, int height, bool mipmaps = true)
    {
        this.backend = backend;
        Width = width;
        Height = height;
        Id = backend.LoadTexture(pixels, width, height, mipmaps);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Its number at the backend; 0 after it was let go.</summary>
    public uint Id { get; private set; }

    /// <summary>Writes a part of it anew.</summary>
    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> pixels) =>
        backend.UpdateTexture(Id, x, y, width, height, pixels);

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
