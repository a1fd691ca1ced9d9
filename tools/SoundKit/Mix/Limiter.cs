namespace SoundKit;

/// <summary>Turns the volume down just before a peak and up again after it.</summary>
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
        // Once more around the loop, so that its end knows its start.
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
