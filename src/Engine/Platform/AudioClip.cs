using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A sound as it was recorded: a whole file in QOA, or in WAV with 16 bits a sample. It is read piece by piece.</summary>
public sealed class AudioClip
{
    /// <summary>Samples of each channel in a piece; the last has fewer.</summary>
    internal const int PieceLength = QoaReader.FrameLength;

    const int WaveHead = 44;

    readonly byte[] file;
    readonly bool isPacked;

    public AudioClip(string name, byte[] file)
    {
        Name = name;
        this.file = file;
        isPacked = file.AsSpan().StartsWith("qoaf"u8);
        if (file.Length < WaveHead) return;
        Channels = isPacked ? file[8] : file[22];
        Rate = isPacked ? BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(8)) & 0xffffff : BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(24));
        Length = isPacked ? BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(4)) : (file.Length - WaveHead) / 2 / Channels;
    }

    public string Name { get; }

    /// <summary>How long it sounds.</summary>
    public float Seconds => Rate > 0 ? Length / (float)Rate : 0;

    internal int Channels { get; } = 1;

    /// <summary>Samples a second.</summary>
    internal int Rate { get; }

    /// <summary>Samples of each channel.</summary>
    internal int Length { get; }

    /// <summary>The samples of a piece, channels in turn. What is opened for that lies in the buffer.</summary>
    internal ReadOnlySpan<short> Read(int piece, short[] buffer)
    {
        int first = piece * PieceLength, count = Math.Min(PieceLength, Length - first) * Channels;
        if (!isPacked) return MemoryMarshal.Cast<byte, short>(file.AsSpan(WaveHead + first * Channels * 2, count * 2));
        QoaReader.Read(file, piece, Channels, buffer.AsSpan(0, count));
        return buffer.AsSpan(0, count);
    }
}
