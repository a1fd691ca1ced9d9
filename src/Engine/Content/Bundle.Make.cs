using System.Numerics;
using System.Text;
using Microsoft.Win32.SafeHandles;
using SkiaSharp;

namespace Engine;

/// <summary>Creates each kind of asset from its data.</summary>
public sealed partial class Bundle
{
    /// <summary>Parsed text files that define several assets, by the position of their data. Each is parsed only once.</summary>
    readonly Dictionary<long, object> texts = [];

    object? Make(Entry entry)
    {
        object? asset = entry.Kind switch
        {
            AssetKind.Template => Template.Read(entry.Name, Bytes(entry)),
            AssetKind.Sprite => MakeSprite(entry),
            AssetKind.Texture => MakeTexture(entry),
            AssetKind.Sound => new AudioClip(entry.Name, (byte[])entry.Data(Decode)),
            AssetKind.Music => new AudioClip(entry.Name,
                new FileStream(Path, FileMode.Open, FileAccess.Read, Sharing, bufferSize: 0), dataStart + entry.Position, entry.Length),
            AssetKind.Motions => Motions(entry).Sets[entry.Name],
            AssetKind.Figure => Motions(entry).Figures[entry.Name],
            AssetKind.Particles => Effects(entry)[entry.Name],
            AssetKind.Manifest => new BundleManifest(Encoding.UTF8.GetString(Bytes(entry))),
            _ => new DataAsset(entry.Name, (byte[])entry.Data(Decode)),
        };
        if (asset is not null) entry.Keep(asset);
        return asset;
    }

    /// <summary>Creates a sprite, or returns null if its texture is damaged.</summary>
    Sprite? MakeSprite(Entry entry)
    {
        using var from = new BinaryReader(new MemoryStream(Bytes(entry)));
        if (Load<Texture>(from.ReadString()) is not { } texture) return null;
        return new Sprite
        {
            Name = entry.Name,
            Texture = texture,
            Size = Pair(),
            DrawnMin = Pair(),
            DrawnMax = Pair(),
            UvMin = Pair(),
            UvMax = Pair(),
            Pivot = Pair(),
            Border = new Vector4(Pair(), from.ReadSingle(), from.ReadSingle()),
        };

        Vector2 Pair() => new(from.ReadSingle(), from.ReadSingle());
    }

    string TextureOf(Entry sprite)
    {
        using var from = new BinaryReader(new MemoryStream(Bytes(sprite)));
        return from.ReadString();
    }

    Texture MakeTexture(Entry entry)
    {
        World world = World.Current;
        if (world.Backend.ShowsPixels) return world.Textures.Load((TexturePixels)entry.Data(Decode), isFine => ReadAgain(entry, isFine));
        byte[] head = ReadHead(file, entry);
        return new Texture(world.Backend, [], BitConverter.ToInt32(head), BitConverter.ToInt32(head, 4));
    }

    /// <summary>Reads and decodes the data. A texture decoded before the window exists may get the wrong size, which the first frame corrects.</summary>
    object Decode(Entry entry) => entry.Kind == AssetKind.Texture ? ReadPixels(file, entry, World.Current is { Textures.AreFine: true }) : Bytes(entry);

    /// <summary>Reads the pixels from the file again. Textures may outlive their bundle, which closes its own file handle.</summary>
    TexturePixels ReadAgain(Entry entry, bool isFine)
    {
        using SafeFileHandle again = File.OpenHandle(Path);
        return ReadPixels(again, entry, isFine);
    }

    TexturePixels ReadPixels(SafeFileHandle from, Entry entry, bool isFine)
    {
        long start = dataStart + entry.Position;
        byte[] head = ReadHead(from, entry);
        int width = BitConverter.ToInt32(head), height = BitConverter.ToInt32(head, 4), half = BitConverter.ToInt32(head, 9);
        byte[] data = isFine ? Read(from, start + TextureHead + half, entry.Length - TextureHead - half, BitConverter.ToUInt32(head, 17))
            : Read(from, start + TextureHead, half, BitConverter.ToUInt32(head, 13));
        if (!isFine) (width, height) = (width / 2, height / 2);
        return new TexturePixels(head[8] == 0 ? PixelPack.Open(data, width, height) : OpenPicture(entry.Name, data, width, height), width, height, isFine);
    }

    /// <summary>Reads the header of a texture. It ends with its own checksum because it is also read without the pixels.</summary>
    byte[] ReadHead(SafeFileHandle from, Entry entry)
    {
        byte[] head = Read(from, dataStart + entry.Position, TextureHead);
        return Checksum(head.AsSpan(..^4)) == BitConverter.ToUInt32(head, TextureHead - 4) ? head : throw Damaged();
    }

    /// <summary>Decodes a full-screen picture. It is drawn at about its native size, so mipmaps would cost time and never be used.</summary>
    static unsafe byte[] OpenPicture(string name, ReadOnlySpan<byte> file, int width, int height)
    {
        byte[] pixels = GC.AllocateUninitializedArray<byte>(width * height * 4);
        fixed (byte* data = file, into = pixels)
        {
            using var source = SKData.Create((IntPtr)data, file.Length);
            using var codec = SKCodec.Create(source) ?? throw new InvalidDataException($"Picture '{name}' can't be read");
            SKCodecResult result = codec.GetPixels(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (IntPtr)into);
            if (result != SKCodecResult.Success) throw new InvalidDataException($"Picture '{name}' can't be read: {result}");
        }
        return pixels;
    }

    MotionReader Motions(Entry entry)
    {
        if (texts.GetValueOrDefault(entry.Position) is MotionReader known) return known;
        var reader = new MotionReader(World.Current.Assets.Presets);
        reader.Read(Encoding.UTF8.GetString(Bytes(entry)), entry.Name);
        texts[entry.Position] = reader;
        return reader;
    }

    Dictionary<string, Effect> Effects(Entry entry)
    {
        if (texts.GetValueOrDefault(entry.Position) is Dictionary<string, Effect> known) return known;
        var effects = new Dictionary<string, Effect>();
        EffectReader.Read(Encoding.UTF8.GetString(Bytes(entry)), entry.Name, effects);
        texts[entry.Position] = effects;
        return effects;
    }
}
