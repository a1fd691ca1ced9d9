namespace SoundKit;

/// <summary>A plucked string: a burst of noise in a feedback loop with a low-pass filter.</summary>
sealed class Plucked(Options options) : Instrument
{
    readonly float decay = options.Number("decay", 1.5f, 0.02f, 10);
    readonly float bright = options.Number("bright", 0.5f, 0, 1);
    readonly float body = options.Number("body", 0, 0, 2);

    public override float Ring(in Stroke stroke) => Fading(stroke, decay);

    public override void Play(Span<float> samples, in Stroke stroke)
    {
        float hertz = stroke.Hertz.From, ring = Ring(stroke);

        // The loop delay is a whole number of samples, half a sample for the low-pass filter, and a fraction for the all-pass filter.
        float period = Rate / hertz - 0.5f;
        int whole = (int)(period - 0.3f);
        float rest = period - whole, correction = (1 - rest) / (1 + rest);
        float[] line = Burst(whole, stroke);
        float keep = MathF.Pow(10, -3 / (hertz * ring));

        float last = 0, lastIn = 0, lastOut = 0;
        for (int i = 0, at = 0; i < samples.Length; i++)
        {
            float now = line[at];
            samples[i] = now;
            float blurred = (now + last) * 0.5f * keep;
            last = now;
            lastOut = correction * (blurred - lastOut) + lastIn;
            lastIn = blurred;
            line[at] = lastOut;
            if (++at == whole) at = 0;
        }
        if (body > 0) AddBody(samples, hertz, ring);
        Soften(samples, 0.002f);
        int fade = samples.Length / 4;
        for (int i = 0; i < fade; i++) samples[^(i + 1)] *= Ease((float)i / fade);
    }

    /// <summary>Creates the initial burst: noise without DC offset, duller for soft notes, plucked at a fifth of the string.</summary>
    float[] Burst(int length, in Stroke stroke)
    {
        var raw = new float[length];
        float dull = 1 - Math.Clamp(bright * (0.5f + 0.5f * stroke.Strength), 0.05f, 0.95f), smooth = 0, mean = 0;
        for (int round = 0; round < 2; round++)
            for (int i = 0; i < length; i++)
            {
                if (round == 0) raw[i] = stroke.Chance.NextSingle() * 2 - 1;
                raw[i] = smooth += (raw[i] - smooth) * (1 - dull);
            }
        int place = length / 5;
        var burst = new float[length];
        for (int i = 0; i < length; i++) mean += burst[i] = raw[i] - raw[(i + place) % length];
        float power = 0;
        for (int i = 0; i < length; i++) power += (burst[i] -= mean / length) * burst[i];
        float level = 0.5f / MathF.Sqrt(power / length + 1e-9f);
        for (int i = 0; i < length; i++) burst[i] *= level;
        return burst;
    }

    /// <summary>Adds a sine at the note's pitch, for the resonance of a wooden body.</summary>
    void AddBody(Span<float> samples, float hertz, float ring)
    {
        float turn = MathF.Tau * hertz / Rate, level = body * 0.5f, fall = Fall(ring * 0.6f);
        for (int i = 0; i < samples.Length; i++, level *= fall) samples[i] += MathF.Sin(turn * i) * level;
    }
}
