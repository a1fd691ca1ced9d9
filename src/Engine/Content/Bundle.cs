using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// A packed file of assets. Opening it reads only the index and the small assets; each asset is created on first use.
/// Assets stay usable after their bundle is closed, textures included.
/// </summary>
public sealed partial class Bundle
{
    /// <summary>The magic number at the start of every file, which includes the format version.
    /// Change it whenever the format changes: all bundles are then rebuilt.</summary>
    public const int Mark = 0x34_42_47_48;

    internal const int HeadSize = 16, TextureHead = 25;

    /// <summary>Allows a folder with open bundles to be deleted, even on Windows.</summary>
    const FileShare Sharing = FileShare.Read | FileShare.Delete;

    readonly SafeFileHandle file;
    readonly Dictionary<(AssetKind, string), Entry> entries = [];
    readonly byte[] small;
    readonly long dataStart;

    Bundle(string path, SafeFileHandle file)
    {
        (Path, this.file) = (path, file);
        long length = RandomAccess.GetLength(file);
        byte[] head = Read(0, HeadSize);
        if (BitConverter.ToInt32(head) != Mark) throw new InvalidDataException($"{path} is not a bundle of this version: build the content again");
        int indexSize = BitConverter.ToInt32(head, 4), smallSize = BitConverter.ToInt32(head, 8);
        if (indexSize < 0 || smallSize < 0 || (long)indexSize + smallSize > length) throw EndsEarly();
        byte[] index = Read(file, HeadSize, indexSize + smallSize, BitConverter.ToUInt32(head, 12));
        dataStart = HeadSize + indexSize;
        small = index[indexSize..];
        using var from = new BinaryReader(new MemoryStream(index, 0, indexSize));
        for (int left = from.ReadInt32(); left > 0; left--)
        {
            var entry = new Entry((AssetKind)from.ReadByte(), from.ReadString(), from.ReadInt64(), from.ReadInt32(), from.ReadUInt32());
            entries.Add((entry.Kind, entry.Name), entry);
            if (dataStart + entry.Position + entry.Length > length) throw EndsEarly();
        }
    }

    public string Path { get; }

    public bool IsClosed { get; private set; }

    /// <summary>The kind and name of every asset.</summary>
    public IEnumerable<(AssetKind Kind, string Name)> Contents => entries.Keys;

    /// <summary>Opens a bundle. Add it to the world's <see cref="Assets"/> to make its assets available everywhere by name.</summary>
    public static Bundle Open(string path)
    {
        SafeFileHandle file = File.OpenHandle(path, share: Sharing);
        try
        {
            return new Bundle(path, file);
        }
        catch (Exception)
        {
            // Release the file, so that a rebuild of the content can replace it.
            file.Dispose();
            throw;
        }
    }

    /// <summary>Throws if a bundle is missing, damaged or of another version. Damaged pictures and sounds are only noticed and logged when they load.</summary>
    public static void Check(string path) => Open(path).file.Dispose();

    /// <summary>Opens a bundle without blocking the game.</summary>
    public static Loading<Bundle> OpenAsync(string path)
    {
        Bundle? opened = null;
        return new Loading<Bundle>($"Bundle {path}", () => opened = Open(path), () => opened);
    }

    /// <summary>The data as stored in the file: each piece with all its names.</summary>
    public IEnumerable<(AssetKind Kind, string[] Names, int Length, Func<byte[]> Data)> Pieces() =>
        from entry in entries.Values
        group entry by (entry.Kind, entry.Position) into same
        select (same.Key.Kind, same.Select(entry => entry.Name).ToArray(), same.First().Length, (Func<byte[]>)(() => Bytes(same.First())));

    public bool Has(Type type, string name) => Find(type, name) is not null;

    /// <summary>Loads an asset of any kind by name, or returns null if there is none.</summary>
    public object? Load(string name) => Load(typeof(object), name);

    /// <summary>Loads an asset by class and name, or returns null if there is none.</summary>
    public T? Load<T>(string name) where T : class => (T?)Load(typeof(T), name);

    public object? Load(Type type, string name)
    {
        if (Find(type, name) is not { IsDamaged: false } entry) return null;
        if (IsClosed) throw new ObjectDisposedException(Path, $"'{name}' was requested from a closed bundle");
        if (entry.Known is { } known) return known;
        try
        {
            return Make(entry);
        }
        catch (Exception error) when (IsLarge(entry.Kind))
        {
            // The game continues without the picture, or with silence. The error is logged once, not at every load.
            Log.Error($"{Path}: the {entry.Kind} '{name}' is damaged. Install the game again. ({error.GetBaseException().Message})");
            entry.IsDamaged = entry.Kind == AssetKind.Texture;
            if (entry.IsDamaged) return null;
            var silence = new AudioClip(name, []);
            entry.Keep(silence);
            return silence;
        }
    }

    /// <summary>Loads an asset without blocking the game. For a template, its pictures are loaded too.</summary>
    public Loading<T> LoadAsync<T>(string name) where T : class => new($"'{name}'", () => Prepare(typeof(T), name), () =>
    {
        var asset = Load<T>(name);
        if (asset is Template template)
            foreach ((Type type, string picture) in template.Pictures) World.Current.Assets.Find(type, picture);
        return asset;
    });

    /// <summary>Reads and decodes an asset in advance. Can be called on any thread.</summary>
    public void Prepare(Type type, string name)
    {
        if (Find(type, name) is not { } entry) return;
        switch (entry.Kind)
        {
            case AssetKind.Sprite:
                Prepare(typeof(Texture), TextureOf(entry));
                break;
            case AssetKind.Template:
                // Its pictures may have been freed since the template was created.
                Parallel.ForEach(((Template)(entry.Known ?? Make(entry))!).Pictures, picture =>
                {
                    if (Has(picture.Type, picture.Name)) Prepare(picture.Type, picture.Name);
                    else World.Current?.Assets.Prepare(picture.Type, picture.Name);
                });
                break;
            // All parts of a figure that was drawn as one picture are on the texture named after the figure.
            case AssetKind.Figure:
                Prepare(typeof(Texture), $"{name}#0");
                break;
            // Without a screen, the pixels are never used.
            case AssetKind.Texture when World.Current is { Backend.ShowsPixels: false }: break;
            // Music is streamed while it plays.
            case AssetKind.Music: break;
            case AssetKind.Texture or AssetKind.Sound:
                try
                {
                    entry.Prepare(Decode);
                }
                catch (Exception)
                {
                    // Loading the asset reports the error.
                }
                break;
            default:
                entry.Prepare(Decode);
                break;
        }
    }

    /// <summary>Closes the file and releases all assets that aren't used elsewhere.</summary>
    public void Close()
    {
        if (IsClosed) return;
        IsClosed = true;
        World.Current?.Assets.Remove(this);
        foreach (Entry entry in entries.Values) entry.Keep(null);
        file.Dispose();
    }

    /// <summary>Releases data that was prepared but never used, for example after a button was pressed but not clicked.</summary>
    internal void ForgetPrepared()
    {
        foreach (Entry entry in entries.Values) entry.Forget();
    }

    /// <summary>Whether assets of a kind are read on demand: pictures and sounds, which the game can run without. All others are read with the index.</summary>
    internal static bool IsLarge(AssetKind kind) => kind is AssetKind.Texture or AssetKind.Sound or AssetKind.Music;

    /// <summary>A CRC-32C that doesn't start from 0. Otherwise a block of zeros, as a broken disk may return, would have the valid checksum 0.</summary>
    internal static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint sum = uint.MaxValue;
        ReadOnlySpan<ulong> words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words) sum = BitOperations.Crc32C(sum, word);
        foreach (byte rest in bytes[(words.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, rest);
        return sum;
    }

    Entry? Find(Type type, string name)
    {
        foreach (AssetKind kind in AssetKinds.Of(type))
            if (entries.TryGetValue((kind, name), out Entry? entry)) return entry;
        return null;
    }

    byte[] Bytes(Entry entry)
    {
        if (entry.Position + entry.Length <= small.Length) return small.AsSpan((int)entry.Position, entry.Length).ToArray();
        return Read(file, dataStart + entry.Position, entry.Length, entry.Checksum);
    }

    byte[] Read(long position, int length) => Read(file, position, length);

    byte[] Read(SafeFileHandle from, long position, int length)
    {
        byte[] bytes = GC.AllocateUninitializedArray<byte>(length);
        for (int done = 0, count; done < length; done += count)
        {
            count = RandomAccess.Read(from, bytes.AsSpan(done), position + done);
            if (count == 0) throw EndsEarly();
        }
        return bytes;
    }

    byte[] Read(SafeFileHandle from, long position, int length, uint checksum)
    {
        byte[] bytes = Read(from, position, length);
        return Checksum(bytes) == checksum ? bytes : throw Damaged();
    }

    InvalidDataException Damaged() => new($"{Path} is damaged: build the content again");

    EndOfStreamException EndsEarly() => new($"{Path} is incomplete: build the content again");

    /// <summary>One asset: the location of its data and, once created, the asset itself.</summary>
    sealed class Entry(AssetKind kind, string name, long position, int length, uint checksum)
    {
        Lazy<object>? decoded;
        object? asset;

        public AssetKind Kind => kind;
        public string Name => name;
        public long Position => position;
        public int Length => length;
        public uint Checksum => checksum;

        /// <summary>The asset, if it has been created and not been freed since.</summary>
        public object? Known => asset switch { WeakReference loose => loose.Target, var kept => kept };

        public bool IsDamaged { get; set; }

        /// <summary>The decoded data. The first caller decodes it.</summary>
        public object Data(Func<Entry, object> decode)
        {
            Lazy<object> mine;
            lock (this) mine = decoded ??= new Lazy<object>(() => decode(this));
            return mine.Value;
        }

        /// <summary>Decodes the data in advance, unless the asset exists already.</summary>
        public void Prepare(Func<Entry, object> decode)
        {
            lock (this)
                if (Known is not null) return;
            Data(decode);
        }

        /// <summary>Caches the created asset. Pictures take most of the memory, so they are referenced weakly and freed when nothing shows them.</summary>
        public void Keep(object? made)
        {
            lock (this)
            {
                asset = made is Texture or Sprite ? new WeakReference(made) : made;
                decoded = null;
            }
        }

        public void Forget()
        {
            lock (this) decoded = null;
        }
    }
}
