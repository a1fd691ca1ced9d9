using System.Numerics;

namespace Engine;

/// <summary>Collects assets and writes them to a bundle file.</summary>
public sealed class BundleWriter
{
    readonly List<(string Name, int Data)> assets = [];
    readonly List<(AssetKind Kind, byte[] Bytes)> data = [];

    public void Add(AssetKind kind, string name, byte[] bytes) => Add(kind, [name], bytes);

    /// <summary>Adds one piece of data that has several names or contains several assets.</summary>
    public void Add(AssetKind kind, IEnumerable<string> names, byte[] bytes)
    {
        foreach (string name in names) assets.Add((name, data.Count));
        data.Add((kind, bytes));
    }

    /// <summary>Serialises a sprite: the name of its texture and its dimensions.</summary>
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

    /// <summary>Serialises a texture that gets mipmaps when it is loaded.</summary>
    public static byte[] TextureData(int width, int height, byte[] pixels)
    {
        TexturePixels half = TexturePixels.Of(pixels, width, height, isFine: false);
        return TextureData(width, height, isFile: false, PixelPack.Pack(half.Bytes, half.Width, half.Height), PixelPack.Pack(pixels, width, height));
    }

    /// <summary>Serialises a full-screen picture: a JPEG or PNG file, and another one of half the size.</summary>
    public static byte[] PictureData(int width, int height, byte[] half, byte[] file) => TextureData(width, height, isFile: true, half, file);

    /// <summary>Stores the two sizes separately, so that a small window reads only the half-size one.</summary>
    static byte[] TextureData(int width, int height, bool isFile, byte[] half, byte[] fine)
    {
        using var memory = new MemoryStream(Bundle.TextureHead + half.Length + fine.Length);
        using var to = new BinaryWriter(memory);
        to.Write(width);
        to.Write(height);
        to.Write(isFile);
        to.Write(half.Length);
        to.Write(Bundle.Checksum(half));
        to.Write(Bundle.Checksum(fine));
        to.Write(Bundle.Checksum(memory.ToArray()));
        to.Write(half);
        to.Write(fine);
        return memory.ToArray();
    }

    /// <summary>Writes a temporary file and renames it, so that a reader never sees an incomplete bundle.</summary>
    public void Save(string file)
    {
        using var front = new MemoryStream();
        using var index = new BinaryWriter(front);
        // Positions are relative to the start of the data. The small assets, which are read with the index, come first.
        int[] order = [.. Enumerable.Range(0, data.Count).OrderBy(i => Bundle.IsLarge(data[i].Kind))];
        int large = data.Count(piece => Bundle.IsLarge(piece.Kind));
        var positions = new long[data.Count];
        for (int i = 1; i < order.Length; i++) positions[order[i]] = positions[order[i - 1]] + data[order[i - 1]].Bytes.Length;
        index.Write(assets.Count);
        foreach ((string name, int place) in assets)
        {
            index.Write((byte)data[place].Kind);
            index.Write(name);
            index.Write(positions[place]);
            index.Write(data[place].Bytes.Length);
            index.Write(Bundle.Checksum(data[place].Bytes));
        }
        int indexSize = (int)front.Length;
        foreach (int i in order[..^large]) index.Write(data[i].Bytes);
        string half = $"{file}.{Environment.ProcessId}.half";
        using (var to = new BinaryWriter(File.Create(half)))
        {
            to.Write(Bundle.Mark);
            to.Write(indexSize);
            to.Write((int)front.Length - indexSize);
            to.Write(Bundle.Checksum(front.ToArray()));
            to.Write(front.ToArray());
            foreach (int i in order[^large..]) to.Write(data[i].Bytes);
        }
        File.Move(half, file, overwrite: true);
    }
}
