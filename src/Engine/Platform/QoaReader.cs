using System.Buffers.Binary;

namespace Engine;

/// <summary>Decodes QOA, the "Quite OK Audio" format, one frame at a time.</summary>
static class QoaReader
{
    const int SliceLength = 20, FrameSlices = 256, Taps = 4;
    const int FrameHead = 8;

    /// <summary>The size of the file header in bytes.</summary>
    public const int FileHead = 8;

    /// <summary>The number of samples per channel in a frame.</summary>
    public const int FrameLength = SliceLength * FrameSlices;

    /// <summary>The meaning of a sample's 3 bits, to be multiplied by the scale of its slice.</summary>
    static readonly double[] Steps = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];

    static readonly int[][] Differences = [.. Enumerable.Range(1, 16).Select(scale =>
        Steps.Select(step => (int)Math.Round(Math.Round(Math.Pow(scale, 2.75)) * step, MidpointRounding.AwayFromZero)).ToArray())];

    /// <summary>The size of a frame in bytes. The last one in a file may be shorter.</summary>
    public static int FrameSize(int channels) => FrameHead + channels * (Taps * 4 + FrameSlices * 8);

    /// <summary>Decodes the samples of a frame, with the channels interleaved.</summary>
    public static void Read(ReadOnlySpan<byte> frame, int channels, Span<short> into)
    {
        ReadOnlySpan<byte> data = frame[FrameHead..];
        for (int channel = 0; channel < channels; channel++)
            ReadChannel(data[(channel * Taps * 4)..], data[(channels * Taps * 4 + channel * 8)..], channels, into[channel..]);
    }

    static void ReadChannel(ReadOnlySpan<byte> state, ReadOnlySpan<byte> slices, int channels, Span<short> into)
    {
        Span<int> history = stackalloc int[Taps], weights = stackalloc int[Taps];
        for (int i = 0; i < Taps; i++)
        {
            history[i] = BinaryPrimitives.ReadInt16BigEndian(state[(i * 2)..]);
            weights[i] = BinaryPrimitives.ReadInt16BigEndian(state[(Taps * 2 + i * 2)..]);
        }
        for (int at = 0, slice = 0; at < into.Length; slice++)
        {
            ulong bits = BinaryPrimitives.ReadUInt64BigEndian(slices[(slice * channels * 8)..]);
            int[] differences = Differences[bits >> 60];
            for (int shift = 57; shift >= 0 && at < into.Length; shift -= 3, at += channels)
            {
                int difference = differences[bits >> shift & 7], expected = 0;
                for (int i = 0; i < Taps; i++) expected += history[i] * weights[i];
                int heard = Math.Clamp((expected >> 13) + difference, short.MinValue, short.MaxValue);
                for (int i = 0; i < Taps; i++) weights[i] += history[i] < 0 ? -(difference >> 4) : difference >> 4;
                for (int i = 1; i < Taps; i++) history[i - 1] = history[i];
                history[Taps - 1] = heard;
                into[at] = (short)heard;
            }
        }
    }
}
