namespace SoundKit;

/// <summary>The samples of one or two channels. In a loop, sounds that run past the end continue at the start.</summary>
sealed class Signal(int channels, int length, bool loops = false)
{
    /// <summary>The number of samples between updates of the pan.</summary>
    const int Step = 32;

    public float[][] Channels { get; private set; } = [.. Enumerable.Range(0, channels).Select(_ => new float[length])];
    public int Length => Channels[0].Length;
    public bool Loops => loops;
    public float Seconds => (float)Length / Instrument.Rate;

    /// <summary>Adds a sound to all channels, starting at the given sample.</summary>
    public void Add(ReadOnlySpan<float> sound, int at)
    {
        foreach (float[] channel in Channels)
        {
            int target = loops ? (at % Length + Length) % Length : at;
            foreach (float sample in sound)
            {
                if (target == channel.Length)
                {
                    if (!loops) break;
                    target = 0;
                }
                channel[target++] += sample;
            }
        }
    }

    /// <summary>Mixes in a whole track. Its pan, from -1 (left) to 1 (right), moves between two samples.</summary>
    public void Mix(float[] track, float level, Slide pan, int from, int to)
    {
        for (int c = 0; c < Channels.Length; c++)
        {
            float[] channel = Channels[c];
            float towards = Channels.Length == 1 ? 0 : c == 0 ? -1 : 1;
            for (int start = 0; start < track.Length; start += Step)
            {
                float side = level * MathF.Sqrt(1 + towards * pan.At(Math.Clamp((float)(start - from) / (to - from), 0, 1)));
                int end = Math.Min(start + Step, track.Length);
                for (int i = start; i < end; i++) channel[i] += track[i] * side;
            }
        }
    }

    public void Clear()
    {
        foreach (float[] channel in Channels) Array.Clear(channel);
    }

    public void Scale(float level)
    {
        foreach (float[] channel in Channels)
            for (int i = 0; i < channel.Length; i++) channel[i] *= level;
    }

    public float Peak() => Channels.Max(channel => channel.Max(MathF.Abs));

    /// <summary>Removes the silence at the end, with a short fade to avoid a click.</summary>
    public void Trim(float silence, float fade)
    {
        int end = Length;
        while (end > 1 && Channels.All(channel => MathF.Abs(channel[end - 1]) < silence)) end--;
        int length = Math.Min((int)(fade * Instrument.Rate), end);
        for (int c = 0; c < Channels.Length; c++)
        {
            Array.Resize(ref Channels[c], end);
            for (int i = 0; i < length; i++) Channels[c][end - 1 - i] *= (float)i / length;
        }
    }
}
