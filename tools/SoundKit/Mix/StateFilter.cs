namespace SoundKit;

/// <summary>A state-variable filter: it outputs the low, middle and high frequencies at once, and can be retuned while running.</summary>
struct StateFilter
{
    float cutoff, damping, gain, first, second;

    public float Low { get; private set; }

    /// <summary>The band-pass output, with unity gain at its centre whatever the bandwidth.</summary>
    public float Band { get; private set; }

    public float High { get; private set; }

    public void Tune(float hertz, float tightness)
    {
        cutoff = MathF.Tan(MathF.PI * Math.Clamp(hertz, 20, 18000) / Instrument.Rate);
        damping = 1 / tightness;
        gain = 1 / (1 + cutoff * (cutoff + damping));
    }

    public void Step(float sample)
    {
        High = (sample - (damping + cutoff) * first - second) * gain;
        float middle = cutoff * High + first;
        first = cutoff * High + middle;
        Low = cutoff * middle + second;
        second = cutoff * middle + Low;
        Band = middle * damping;
    }
}
