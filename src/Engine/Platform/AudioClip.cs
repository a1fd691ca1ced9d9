using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A sound as it was recorded: a whole file in QOA, or in WAV with 16 bits a sample.
/// It is read piece by piece, so that a long tune can stay on the disk.</summary>
public sealed class AudioClip
{
    /// <summary>Samples of each channel in a piece; the last has fewer.</summary>
    internal const int PieceLength = QoaReader.FrameLength;

    const int WaveHead = 44, MostChannels = 8;

    readonly Stream file;
    readonly long start;
    readonly bool isPacked;

    /// <summary>A piece as it stands in a packed file, and how each begins.</summary>
    readonly byte[] packed = [], beginning = [];

    bool isDamaged;

    public AudioClip(string name, byte[] file) : this(name, new MemoryStream(file), 0, file.Length)
    {
    }

    /// <summary>Takes the part of a file that holds the sound.</summary>
    public AudioClip(string name, Stream file, long start, int size)
    {
        Name = name;
        (this.file, this.start) = (file, start);
        if (size < WaveHead) return;
        Span<byte> head = stackalloc byte[WaveHead];
        Take(0, head);
        isPacked = head.StartsWith("qoaf"u8);
        Channels = isPacked ? head[8] : head[22];
        if (Channels is < 1 or > MostChannels) throw new InvalidDataException($"The sound '{name}' is damaged");
        Rate = isPacked ? BinaryPrimitives.ReadInt32BigEndian(head[8..]) & 0xffffff : BinaryPrimitives.ReadInt32LittleEndian(head[24..]);
        Length = isPacked ? BinaryPrimitives.ReadInt32BigEndian(head[4..]) : (size - WaveHead) / 2 / Channels;
        if (Rate <= 0 || Length < 0) throw new InvalidDataException($"The sound '{name}' is damaged");
        if (isPacked) (packed, beginning) = (new byte[QoaReader.FrameSize(Channels)], head[8..12].ToArray());
    }

    public string Name { get; }

    /// <summary>How long it sounds.</summary>
    public float Seconds => Length / (float)Rate;

    internal int Channels { get; } = 1;

    /// <summary>Samples a second.</summary>
    internal int Rate { get; } = 44_100;

    /// <summary>Samples of each channel.</summary>
    internal int Length { get; }

    /// <summary>Writes the samples of a piece into a buffer, channels in turn, and returns them.</summary>
    internal ReadOnlySpan<short> Read(int piece, short[] buffer)
    {
        int first = piece * PieceLength;
        Span<short> samples = buffer.AsSpan(0, Math.Min(PieceLength, Length - first) * Channels);
        if (isPacked)
        {
            Take(QoaReader.FileHead + piece * packed.Length, packed);
            if (packed.AsSpan().StartsWith(beginning)) QoaReader.Read(packed, Channels, samples);
            else Hush(samples);
        }
        else Take(WaveHead + first * Channels * sizeof(short), MemoryMarshal.AsBytes(samples));
        return samples;
    }

    /// <summary>What is damaged would be loud noise.</summary>
    void Hush(Span<short> samples)
    {
        samples.Clear();
        if (!isDamaged) Log.Error($"The sound '{Name}' is damaged, and silent in places. Install the game again.");
        isDamaged = true;
    }

    /// <summary>The last piece of a file may be shorter than the others.</summary>
    void Take(int from, Span<byte> into)
    {
        file.Position = start + from;
        file.ReadAtLeast(into, into.Length, throwOnEndOfStream: false);
    }
}
