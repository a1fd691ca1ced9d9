namespace SoundKit;

/// <summary>The reverb of a small wooden room: eight delay lines that feed back into each other.</summary>
sealed class Room
{
    static readonly int[] Lengths = [463, 587, 719, 857, 1031, 1201, 1409, 1627];
    static readonly int[] Blurs = [113, 241, 389];

    readonly float[][] lines;
    readonly float[][] blurs = [.. Blurs.Select(length => new float[length])];
    readonly float[] keep, dull = new float[Lengths.Length], heard = new float[Lengths.Length];
    readonly int[] places = new int[Lengths.Length], blurPlaces = new int[Blurs.Length];

    /// <param name="size">The relative size: 1 is a small room, 2 a larger one.</param>
    /// <param name="ring">The decay time in seconds.</param>
    Room(float size, float ring)
    {
        lines = [.. Lengths.Select(length => new float[(int)(length * size)])];
        keep = [.. lines.Select(line => MathF.Pow(10, -3 * line.Length / (ring * Instrument.Rate)))];
    }

    /// <summary>Adds the reverb to a signal. For a loop, the room is first filled with the end of the signal.</summary>
    public static void Fill(Signal target, float[] send, float size, float ring)
    {
        var room = new Room(size, ring);
        int warm = target.Loops ? Math.Min(send.Length, (int)(ring * 2 * Instrument.Rate)) : 0;
        for (int i = send.Length - warm; i < send.Length; i++) room.Step(send[i], out _, out _);
        float[] left = target.Channels[0], right = target.Channels[^1];
        for (int i = 0; i < send.Length; i++)
        {
            room.Step(send[i], out float toLeft, out float toRight);
            left[i] += toLeft;
            if (right != left) right[i] += toRight;
        }
    }

    void Step(float sample, out float left, out float right)
    {
        // Diffuse the signal first, so that short knocks don't return as separate echoes.
        for (int b = 0; b < blurs.Length; b++)
        {
            ref float kept = ref blurs[b][blurPlaces[b]];
            float back = kept;
            kept = sample + back * 0.6f;
            sample = back - kept * 0.6f;
            if (++blurPlaces[b] == blurs[b].Length) blurPlaces[b] = 0;
        }
        float sum = 0;
        left = right = 0;
        for (int i = 0; i < lines.Length; i++)
        {
            // Wood and cloth absorb high frequencies first.
            dull[i] += (lines[i][places[i]] - dull[i]) * 0.55f;
            heard[i] = dull[i] * keep[i];
            sum += heard[i];
            left += (i & 1) == 0 ? heard[i] : -heard[i];
            right += (i & 2) == 0 ? heard[i] : -heard[i];
        }
        float shared = sum * 2 / lines.Length;
        for (int i = 0; i < lines.Length; i++)
        {
            lines[i][places[i]] = sample + heard[i] - shared;
            if (++places[i] == lines[i].Length) places[i] = 0;
        }
    }
}
