using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A sound file in the QOA format, or in WAV with 16 bits per sample.
/// It is read in pieces, so that long music doesn't have to be loaded into memory.</summary>
public sealed class AudioClip
{
    /// <summary>The number of samples per channel in a piece. The last piece may be shorter.</summary>
    internal const int PieceLength = QoaReader.FrameLength;

    const int WaveHead = 44, MaxChannels = 8;

    readonly Stream file;
    readonly long start;
    readonly bool isPacked;

    /// <summary>A buffer for one compressed piece, and the bytes with which every piece must begin.</summary>
    readonly byte[] packed = [], beginning = [];

    bool isDamaged;

    public AudioClip(string name, byte[] file) : this(name, new MemoryStream(file), 0, file.Length)
    {
    }

    /// <summary>Uses the part of a file that contains the sound.</summary>
    public AudioClip(string name, Stream file, long start, int size)
    {
        Name = name;
        (this.file, this.start) = (file, start);
        if (size < WaveHead) return;
        Span<byte> head = stackalloc byte[WaveHead];
        ReadBytes(0, head);
        isPacked = head.StartsWith("qoaf"u8);
        Channels = isPacked ? head[8] : head[22];
        if (Channels is < 1 or > MaxChannels) throw new InvalidDataException($"The sound '{name}' is damaged");
        Rate = isPacked ? BinaryPrimitives.ReadInt32BigEndian(head[8..]) & 0xffffff : BinaryPrimitives.ReadInt32LittleEndian(head[24..]);
        Length = isPacked ? BinaryPrimitives.ReadInt32BigEndian(head[4..]) : (size - WaveHead) / 2 / Channels;
        if (Rate <= 0 || Length < 0) throw new InvalidDataException($"The sound '{name}' is damaged");
        if (isPacked) (packed, beginning) = (new byte[QoaReader.FrameSize(Channels)], head[8..12].ToArray());
    }

    public string Name { get; }

    /// <summary>The duration of the sound.</summary>
    public float Seconds => Length / (float)Rate;

    internal int Channels { get; } = 1;

    /// <summary>Samples per second.</summary>
    internal int Rate { get; } = 44_100;

    /// <summary>The number of samples per channel.</summary>
    internal int Length { get; }

    /// <summary>Decodes a piece into a buffer and returns its samples, with the channels interleaved.</summary>
    internal ReadOnlySpan<short> Read(int piece, short[] buffer)
    {
        int first = piece * PieceLength;
        Span<short> samples = buffer.AsSpan(0, Math.Min(PieceLength, Length - first) * Channels);
        if (isPacked)
        {
            ReadBytes(QoaReader.FileHead + piece * packed.Length, packed);
            if (packed.AsSpan().StartsWith(beginning)) QoaReader.Read(packed, Channels, samples);
            else Silence(samples);
        }
        else ReadBytes(WaveHead + first * Channels * sizeof(short), MemoryMarshal.AsBytes(samples));
        return samples;
    }

    /// <summary>Replaces a damaged piece, which would be loud noise, by silence.</summary>
    void Silence(Span<short> samples)
    {
        samples.Clear();
        if (!isDamaged) Log.Error($"The sound '{Name}' is damaged, and silent in places. Install the game again.");
        isDamaged = true;
    }

    /// <summary>Reads bytes from the file. The last piece may be shorter than the others.</summary>
    void ReadBytes(int from, Span<byte> into)
    {
        file.Position = start + from;
        file.ReadAtLeast(into, into.Length, throwOnEndOfStream: false);
    }
}
