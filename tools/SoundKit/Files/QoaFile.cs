using System.Buffers.Binary;

namespace SoundKit;

/// <summary>Writes the "Quite OK Audio" format, which takes a fifth of the space of a wave file and loops without a gap.</summary>
static class QoaFile
{
    const int SliceLength = 20, FrameSlices = 256, Taps = 4;

    /// <summary>The factors that the 3 bits of a sample encode, relative to the scale of its slice.</summary>
    static readonly double[] Steps = [0.75, -0.75, 2.5, -2.5, 4.5, -4.5, 7, -7];

    static readonly int[][] Differences = [.. Enumerable.Range(1, 16).Select(scale =>
        Steps.Select(step => (int)Math.Round(Math.Round(Math.Pow(scale, 2.75)) * step, MidpointRounding.AwayFromZero)).ToArray())];

    public static byte[] Write(Signal signal)
    {
        int channels = signal.Channels.Length, frames = (signal.Length + FrameSlices * SliceLength - 1) / (FrameSlices * SliceLength);
        int slices = (signal.Length + SliceLength - 1) / SliceLength;
        var file = new byte[8 + frames * (8 + channels * Taps * 4) + slices * channels * 8];
        "qoaf"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(4), signal.Length);
        Parallel.For(0, channels, channel => WriteChannel(signal, channel, file));
        return file;
    }

    /// <summary>Writes one channel. Channels share frames but no bytes, so they can be written in parallel.</summary>
    static void WriteChannel(Signal signal, int channel, byte[] file)
    {
        int channels = signal.Channels.Length, at = 8;
        float[] samples = signal.Channels[channel];
        var predictor = new Predictor();
        Span<short> slice = stackalloc short[SliceLength];
        for (int start = 0, scale = 0; start < samples.Length; start += FrameSlices * SliceLength)
        {
            int length = Math.Min(FrameSlices * SliceLength, samples.Length - start);
            int slices = (length + SliceLength - 1) / SliceLength;
            int size = 8 + channels * (Taps * 4 + slices * 8);
            BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(at), channels << 24 | Instrument.Rate);
            BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(at + 4), length << 16 | size);
            predictor.Write(file.AsSpan(at + 8 + channel * Taps * 4));
            int target = at + 8 + channels * Taps * 4 + channel * 8;
            for (int s = 0; s < slices; s++, target += channels * 8)
            {
                int from = start + s * SliceLength, count = Math.Min(SliceLength, start + length - from);
                for (int i = 0; i < count; i++) slice[i] = WaveFile.ToShort(samples[from + i]);
                BinaryPrimitives.WriteUInt64BigEndian(file.AsSpan(target), Encode(slice[..count], ref predictor, ref scale));
            }
            at += size;
        }
    }

    /// <summary>Tries all sixteen scales and uses the one with the smallest error.</summary>
    static ulong Encode(ReadOnlySpan<short> slice, ref Predictor predictor, ref int lastScale)
    {
        long smallest = long.MaxValue;
        ulong best = 0;
        Predictor bestPredictor = default;
        int first = lastScale;
        for (int turn = 0; turn < 16; turn++)
        {
            // Neighbouring slices are usually similar, so starting with the last scale ends the other trials early.
            int scale = (first + turn) & 15;
            int[] differences = Differences[scale];
            Predictor trial = predictor;
            ulong bits = (ulong)scale;
            long error = 0;
            foreach (short sample in slice)
            {
                int expected = trial.Expect(), code = Nearest(differences, sample - expected);
                int heard = Math.Clamp(expected + differences[code], -32768, 32767);
                long miss = sample - heard;
                error += miss * miss;
                if (error >= smallest) break;
                trial.Learn(heard, differences[code]);
                bits = bits << 3 | (uint)code;
            }
            error += trial.Strain();
            if (error >= smallest) continue;
            (smallest, best, bestPredictor, lastScale) = (error, bits << (SliceLength - slice.Length) * 3, trial, scale);
        }
        predictor = bestPredictor;
        return best;
    }

    static int Nearest(int[] differences, int wanted)
    {
        int sign = wanted < 0 ? 1 : 0, size = Math.Abs(wanted);
        for (int code = 0; code < 6; code += 2)
            if (size * 2 < differences[code] + differences[code + 2]) return code + sign;
        return 6 + sign;
    }

    /// <summary>Predicts the next sample from the last four, and adapts to its errors.</summary>
    struct Predictor
    {
        public Four History, Weights;

        /// <summary>Starts with weights that extrapolate the line through the last two samples.</summary>
        public Predictor()
        {
            Weights[Taps - 2] = -(1 << 13);
            Weights[Taps - 1] = 1 << 14;
        }

        public readonly int Expect()
        {
            int sum = 0;
            for (int i = 0; i < Taps; i++) sum += History[i] * Weights[i];
            return sum >> 13;
        }

        public void Learn(int heard, int difference)
        {
            int change = difference >> 4;
            for (int i = 0; i < Taps; i++) Weights[i] += History[i] < 0 ? -change : change;
            for (int i = 1; i < Taps; i++) History[i - 1] = History[i];
            History[Taps - 1] = heard;
        }

        /// <summary>A penalty for weights close to the limit of the 16 bits in which the file stores them.</summary>
        public readonly long Strain()
        {
            long worst = 0;
            for (int i = 0; i < Taps; i++) worst = Math.Max(worst, Math.Abs(Weights[i]) - 30000);
            return worst > 0 ? worst * worst : 0;
        }

        public readonly void Write(Span<byte> target)
        {
            for (int i = 0; i < Taps; i++)
            {
                BinaryPrimitives.WriteInt16BigEndian(target[(i * 2)..], (short)History[i]);
                BinaryPrimitives.WriteInt16BigEndian(target[(Taps * 2 + i * 2)..], (short)Weights[i]);
            }
        }
    }

    [System.Runtime.CompilerServices.InlineArray(Taps)]
    struct Four
    {
        int first;
    }
}
