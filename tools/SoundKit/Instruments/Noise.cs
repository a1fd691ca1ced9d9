namespace SoundKit;

/// <summary>Air, sand and splinters: noise through a filter whose pitch is the note's.</summary>
sealed class Noise(Options options) : Instrument
{
    readonly string band = options.Choice("band", "low", "high");
    readonly bool passes = options.Choice("stays", "passes") == "passes";
    readonly float tight = options.Number("tight", 1, 0.5f, 40);
    readonly float attack = options.Number("attack", 0.002f, 0.0005f, 5);
    readonly float decay = options.Number("decay", 0, 0, 20);
    readonly float release = options.Number("release", 0.03f, 0.002f, 5);
    readonly float length = options.Number("long", 0.12f, 0.002f, 30);
    readonly Slide grains = options.Slide("grains", 0, 0, 20000);

    public override bool Holds => true;

    public override float Ring(in Stroke stroke) => Held(stroke) + release;

    public override void Play(Span<float> samples, in Stroke stroke)
    {
        float held = Held(stroke);
        var filter = new StateFilter();
        int rise = Samples(Math.Min(attack, held)), end = Samples(held);
        float fall = decay > 0 ? Fall(decay) : 1, level = 1;
        for (int i = 0; i < samples.Length; i++, level *= fall)
        {
            float share = Math.Min(1, (float)i / end);
            if (i % Block == 0)
            {
                // Ears hear ratios: a sweep takes as long from 200 to 400 as from 400 to 800.
                float hertz = stroke.Hertz.From * MathF.Pow(stroke.Hertz.To / stroke.Hertz.From, share);
                filter.Tune(hertz, tight);
            }
            filter.Step(Air(stroke.Chance, grains.At(share)));
            float shape = passes ? Passing((float)i / samples.Length)
                : i < rise ? Ease((float)i / rise) : i < end ? 1 : Ease(1 - (float)(i - end) / (samples.Length - end));
            samples[i] = level * shape * (band == "band" ? filter.Band : band == "low" ? filter.Low : filter.High);
        }
    }

    float Held(in Stroke stroke) => stroke.Length > 0 ? stroke.Length : length;

    /// <summary>Comes near, is loudest after three fifths of the way, and goes.</summary>
    static float Passing(float share) => share < 0.6f ? Ease(share / 0.6f) : Ease((1 - share) / 0.4f);

    /// <summary>Steady noise, or single grains, so many a second.</summary>
    static float Air(Random chance, float grains)
    {
        if (grains == 0) return chance.NextSingle() * 2 - 1;
        return chance.NextSingle() * Rate < grains ? (chance.NextSingle() + 0.3f) * (chance.Next(2) * 2 - 1) * 8 : 0;
    }
}
