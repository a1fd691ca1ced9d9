namespace SoundKit;

/// <summary>Lowers the volume just before a peak and raises it again afterwards.</summary>
static class Limiter
{
    const float FallTime = 0.003f, RiseTime = 0.12f;

    public static void Apply(Signal signal, float ceiling)
    {
        if (signal.Peak() <= ceiling) return;
        var volume = new float[signal.Length];
        for (int i = 0; i < volume.Length; i++)
        {
            float peak = 0;
            foreach (float[] channel in signal.Channels) peak = Math.Max(peak, MathF.Abs(channel[i]));
            volume[i] = Math.Min(1, ceiling / Math.Max(peak, 1e-6f));
        }
        // Go around a loop twice, so that the volume at its end matches its start.
        int steps = signal.Loops ? volume.Length * 2 : volume.Length;
        float now = 1;
        for (int i = 0; i < steps; i++)
        {
            ref float at = ref volume[i % volume.Length];
            at = now = Math.Min(at, now + 1 / (RiseTime * Instrument.Rate));
        }
        now = 1;
        for (int i = steps - 1; i >= 0; i--)
        {
            ref float at = ref volume[i % volume.Length];
            at = now = Math.Min(at, now + 1 / (FallTime * Instrument.Rate));
        }
        foreach (float[] channel in signal.Channels)
            for (int i = 0; i < volume.Length; i++) channel[i] *= volume[i];
    }
}
