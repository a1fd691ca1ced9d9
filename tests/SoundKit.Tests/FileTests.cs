/*
 * Writes signals with QoaFile and WaveFile and reads them back through the engine's AudioClip,
 * piece by piece, so that writer and player are checked against each other. A second test damages
 * a packed file and expects silence only where the damage is.
 */
using Engine;

namespace SoundKit.Tests;

public class FileTests
{
    /// <summary>Two channels that are slightly longer than a whole number of frames in the compressed format.</summary>
    [Theory]
    [InlineData(true, 0.02)]
    [InlineData(false, 0.0001)]
    public void The_engine_plays_what_was_written(bool isPacked, double mostNoise)
    {
        // 11,017 samples per channel make two full pieces of 5120 and a last one of 777.
        var signal = new Signal(channels: 2, length: 5120 * 2 + 777);
        for (int i = 0; i < signal.Length; i++)
            (signal.Channels[0][i], signal.Channels[1][i]) = (0.5f * MathF.Sin(i * 0.05f), 0.2f * MathF.Sin(i * 0.021f));

        var clip = new AudioClip("tone", isPacked ? QoaFile.Write(signal) : WaveFile.Write(signal));

        Assert.Equal((signal.Length, signal.Seconds), (clip.Length, clip.Seconds));
        var buffer = new short[AudioClip.PieceLength * 2];
        for (int piece = 0; piece < 3; piece++)
        {
            ReadOnlySpan<short> heard = clip.Read(piece, buffer);
            Assert.Equal(piece < 2 ? 5120 * 2 : 777 * 2, heard.Length);
            // Channels alternate in what is heard: i = 5 is sample 2 of channel 1.
            for (int i = 0; i < heard.Length; i++)
                Assert.Equal(signal.Channels[i % 2][piece * 5120 + i / 2], heard[i] / 32767f, mostNoise);
        }
    }

    [Fact]
    public void A_damaged_part_of_a_tune_is_silent_instead_of_noisy()
    {
        var signal = new Signal(channels: 1, length: 5120 * 2);
        Array.Fill(signal.Channels[0], 0.5f);
        byte[] file = QoaFile.Write(signal);
        var clip = new AudioClip("tune", file);
        // The clip reads from this same array, so damage done after its creation still counts. The
        // bytes lie in the first frame, behind the file's header of 8 bytes, and leave the second
        // piece intact.
        file.AsSpan(8, 1000).Fill(0xa5);

        Assert.Equal(-1, clip.Read(0, new short[AudioClip.PieceLength]).IndexOfAnyExcept((short)0));
        Assert.NotEqual(0, clip.Read(1, new short[AudioClip.PieceLength])[0]);
    }
}
