/*
 * Turns a signal into a complete wave file in memory: a 44-byte header, then the samples
 * interleaved frame by frame.
 */
namespace SoundKit;

/// <summary>Writes 16-bit wave files.</summary>
static class WaveFile
{
    public static byte[] Write(Signal signal)
    {
        int channels = signal.Channels.Length, size = signal.Length * channels * 2;
        var bytes = new MemoryStream(44 + size);
        var writer = new BinaryWriter(bytes);
        writer.Write("RIFF"u8);
        // Counts the bytes after this field: 36 more of header, then the data.
        writer.Write(36 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(Instrument.Rate);
        writer.Write(Instrument.Rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        for (int i = 0; i < signal.Length; i++)
            foreach (float[] channel in signal.Channels) writer.Write(ToShort(channel[i]));
        return bytes.ToArray();
    }

    /// <summary>
    /// Clamps before the cast, so 1.2 gives 32767 instead of wrapping round to a negative number.
    /// </summary>
    public static short ToShort(float sample) => (short)Math.Clamp(MathF.Round(sample * 32767), -32768, 32767);
}
