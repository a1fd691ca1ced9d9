namespace SoundKit;

/// <summary>One filter that gives the low, middle and high part of a sound at once, and bears being retuned while it runs.</summary>
struct StateFilter
{
    float cutoff, damping, gain, first, second;

    public float Low { get; private set; }

    /// <summary>As loud at its centre as what came in, however tight it is.</summary>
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
