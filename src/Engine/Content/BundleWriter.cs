using System.Numerics;

namespace Engine;

/// <summary>Gathers assets and writes them as one bundle.</summary>
public sealed class BundleWriter
{
    /// <summary>Data up to this size stands in the index, which is read in one go.</summary>
    const int SmallSize = 4096;

    readonly List<(AssetKind Kind, string Name, int Data)> assets = [];
    readonly List<byte[]> data = [];

    public void Add(AssetKind kind, string name, byte[] bytes) => Add(kind, [name], bytes);

    /// <summary>Adds one piece of data that has several names, or holds several things.</summary>
    public void Add(AssetKind kind, IEnumerable<string> names, byte[] bytes)
    {
        foreach (string name in names) assets.Add((kind, name, data.Count));
        data.Add(bytes);
    }

    /// <summary>The data of a sprite: the name of its texture and its measures.</summary>
    public static byte[] SpriteData(string texture, Vector2 size, Vector2 drawnMin,
        Vector2 drawnMax, Vector2 uvMin, Vector2 uvMax, Vector2 pivot, Vector4 border)
    {
        using var memory = new MemoryStream();
        using var to = new BinaryWriter(memory);
        to.Write(texture);
        foreach (Vector2 pair in (ReadOnlySpan<Vector2>)[size, drawnMin, drawnMax, uvMin, uvMax, pivot, new(border.X, border.Y), new(border.Z, border.W)])
        {
            to.Write(pair.X);
            to.Write(pair.Y);
        }
        return memory.ToArray();
    }

    /// <summary>The data of a texture with smaller versions.</summary>
    public static byte[] TextureData(int width, int height, byte[] pixels)
    {
        TexturePixels half = TexturePixels.Of(pixels, width, height, isFine: false);
        return TextureData(width, height, isFile: false, PixelPack.Pack(half.Bytes, half.Width, half.Height), PixelPack.Pack(pixels, width, height));
    }

    /// <summary>The data of a texture that is a whole picture: a JPEG or PNG file, and one of half its size.</summary>
    public static byte[] PictureData(int width, int height, byte[] half, byte[] file) => TextureData(width, height, isFile: true, half, file);

    /// <summary>Both sizes stand by themselves: a small window reads no more than it shows.</summary>
    static byte[] TextureData(int width, int height, bool isFile, byte[] half, byte[] fine)
    {
        using var memory = new MemoryStream(Bundle.TextureHead + half.Length + fine.Length);
        using var to = new BinaryWriter(memory);
        to.Write(width);
        to.Write(height);
        to.Write(isFile);
        to.Write(half.Length);
        to.Write(half);
        to.Write(fine);
        return memory.ToArray();
    }

    /// <summary>Writes the file beside its place and moves it there, so that a reader never sees half of it.</summary>
    public void Save(string file)
    {
        using var head = new MemoryStream();
        using var index = new BinaryWriter(head);
        // Positions count from the start of the data; small pieces come first, so that they can be read with the index.
        int[] order = [.. Enumerable.Range(0, data.Count).OrderBy(i => data[i].Length > SmallSize)];
        var positions = new long[data.Count];
        long end = 0, small = 0;
        foreach (int i in order)
        {
            positions[i] = end;
            end += data[i].Length;
            if (data[i].Length <= SmallSize) small = end;
        }
        index.Write(assets.Count);
        foreach ((AssetKind kind, string name, int place) in assets)
        {
            index.Write((byte)kind);
            index.Write(name);
            index.Write(positions[place]);
            index.Write(data[place].Length);
        }
        string half = $"{file}.{Environment.ProcessId}.half";
        using (var to = new BinaryWriter(File.Create(half)))
        {
            to.Write(Bundle.Mark);
            to.Write((int)head.Length);
            to.Write((int)small);
            to.Write(head.GetBuffer(), 0, (int)head.Length);
            foreach (int i in order) to.Write(data[i]);
        }
        File.Move(half, file, overwrite: true);
    }
}
