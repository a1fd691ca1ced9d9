namespace SoundKit;

/// <summary>Bars, tines and glasses: a few pure tones that die away, the high ones first.</summary>
sealed class Struck(Options options) : Instrument
{
    readonly (float Ratio, float Strength)[] tones = [(1, 1), .. options.Pairs("overtones")];
    readonly float attack = options.Number("attack", 0.0015f, 0.0005f, 1);
    readonly float decay = options.Number("decay", 0.6f, 0.01f, 20);
    readonly float damping = options.Number("damping", 0.8f, 0, 3);
    readonly float knock = options.Number("knock", 0, 0, 3);
    readonly float shimmer = options.Number("shimmer", 0, 0, 20);

    public override float Ring(in Stroke stroke) => Fading(stroke, decay);

    public override void Play(Span<float> samples, in Stroke stroke)
    {
        float ring = Ring(stroke);
        foreach (var (ratio, strength) in tones)
        {
            float hertz = stroke.Hertz.From * ratio;
            if (Math.Max(hertz, stroke.Hertz.To * ratio) > 16000) continue;
            // A hard stroke wakes the overtones, a soft one hardly does.
            float level = ratio > 1 ? strength * stroke.Strength : strength;
            float toneRing = ring / MathF.Pow(Math.Max(1, ratio), damping);
            AddTone(samples, stroke.Hertz, ratio, 0, level, toneRing);
            // A second tone close by beats against the first, as glass does.
            if (shimmer > 0) AddTone(samples, stroke.Hertz, ratio, shimmer, level * 0.5f, toneRing);
        }
        if (knock > 0) AddKnock(samples, stroke);
        Soften(samples, attack);
    }

    static void AddTone(Span<float> samples, Slide pitch, float ratio, float offset, float level, float ring)
    {
        int length = Math.Min(samples.Length, Samples(ring));
        float fall = Fall(ring), sine = 0, cosine = level;
        for (int start = 0; start < length; start += Block)
        {
            // The tone is a hand on a clock that turns a little and shrinks a little with each sample.
            float turn = MathF.Tau * (pitch.At((float)start / length) * ratio + offset) / Rate;
            float turnSine = MathF.Sin(turn) * fall, turnCosine = MathF.Cos(turn) * fall;
            int end = Math.Min(start + Block, length);
            for (int i = start; i < end; i++)
            {
                samples[i] += sine;
                (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
            }
        }
    }

    /// <summary>The mallet's own short noise.</summary>
    void AddKnock(Span<float> samples, in Stroke stroke)
    {
        var filter = new StateFilter();
        filter.Tune(Math.Clamp(stroke.Hertz.From * 2.5f, 400, 3500), 1.2f);
        int length = Math.Min(samples.Length, Samples(0.03f));
        float level = knock * stroke.Strength, fall = Fall(0.025f);
        for (int i = 0; i < length; i++, level *= fall)
        {
            filter.Step((stroke.Chance.NextSingle() * 2 - 1) * level);
            samples[i] += filter.Band;
        }
    }
}
