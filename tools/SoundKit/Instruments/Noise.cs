namespace SoundKit;

/// <summary>Air, sand and splinters: noise through a filter tuned to the pitch of the note.</summary>
sealed class Noise(Options options) : HeldInstrument(options)
{
    readonly string band = options.Choice("band", "low", "high");
    readonly bool passes = options.Choice("stays", "passes") == "passes";
    readonly float tight = options.Number("tight", 1, 0.5f, 40);
    readonly Slide grains = options.Slide("grains", 0, 0, 20000);

    public override void Play(Span<float> samples, in Stroke stroke)
    {
        float held = Held(stroke);
        int end = Samples(held);
        var filter = new StateFilter();
        for (int i = 0; i < samples.Length; i++)
        {
            float share = Math.Min(1, (float)i / end);
            // Pitch is perceived logarithmically: a sweep takes as long from 200 to 400 Hz as from 400 to 800.
            if (i % Block == 0) filter.Tune(stroke.Hertz.From * MathF.Pow(stroke.Hertz.To / stroke.Hertz.From, share), tight);
            filter.Step(Air(stroke.Chance, grains.At(share)));
            samples[i] = band == "band" ? filter.Band : band == "low" ? filter.Low : filter.High;
        }
        if (!passes) Shape(samples, held);
        else for (int i = 0; i < samples.Length; i++) samples[i] *= Passing((float)i / samples.Length);
    }

    /// <summary>The volume of a sound that passes by: loudest after three fifths of its time.</summary>
    static float Passing(float share) => share < 0.6f ? Ease(share / 0.6f) : Ease((1 - share) / 0.4f);

    /// <summary>Returns a sample of continuous noise, or of single grains at the given rate per second.</summary>
    static float Air(Random chance, float grains)
    {
        if (grains == 0) return chance.NextSingle() * 2 - 1;
        return chance.NextSingle() * Rate < grains ? (chance.NextSingle() + 0.3f) * (chance.Next(2) * 2 - 1) * 8 : 0;
    }
}
