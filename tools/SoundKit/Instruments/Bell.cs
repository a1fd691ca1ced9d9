/*
 * Renders a bell as one sine whose phase is shaken by a second, with both fades derived from the
 * time Ring returns.
 */
namespace SoundKit;

/// <summary>A small bell, made by frequency modulation that fades over time.</summary>
sealed class Bell(Options options) : Instrument
{
    readonly float ratio = options.Number("ratio", 3.5f, 0.1f, 20);
    readonly float depth = options.Number("depth", 1.2f, 0, 10);
    readonly float attack = options.Number("attack", 0.002f, 0.0005f, 1);
    readonly float decay = options.Number("decay", 1.2f, 0.02f, 20);

    public override float Ring(in Stroke stroke) => Fading(stroke, decay);

    public override void Play(Span<float> samples, in Stroke stroke)
    {
        float ring = Ring(stroke);
        // The shake fades in 35% of the ring: a 2 s note is almost a pure sine after 0.7 s.
        float fall = Fall(ring), shakeFall = Fall(ring * 0.35f), level = 1, shake = depth * stroke.Strength;
        double phase = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // Both angles are wrapped while still double, since a large phase loses precision as a
            // float.
            samples[i] = level * MathF.Sin((float)(phase % Math.Tau) + shake * MathF.Sin((float)(phase * ratio % Math.Tau)));
            phase += Math.Tau * stroke.Hertz.At((float)i / samples.Length) / Rate;
            level *= fall;
            shake *= shakeFall;
        }
        Soften(samples, attack);
    }
}
