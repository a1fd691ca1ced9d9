namespace SoundKit;

/// <summary>An instrument that sounds while a note is held, and briefly after its release.</summary>
abstract class HeldInstrument(Options options) : Instrument
{
    readonly float attack = options.Number("attack", 0.004f, 0.0005f, 5);
    readonly float decay = options.Number("decay", 0, 0, 20);
    readonly float release = options.Number("release", 0.04f, 0.002f, 5);
    readonly float length = options.Number("long", 0.15f, 0.002f, 30);

    public sealed override bool Holds => true;

    public sealed override float Ring(in Stroke stroke) => Held(stroke) + release;

    protected float Held(in Stroke stroke) => stroke.Length > 0 ? stroke.Length : length;

    /// <summary>Applies the envelope to a steady sound: attack, decay while it is held, and release.</summary>
    protected void Shape(Span<float> samples, float held)
    {
        Soften(samples, Math.Min(attack, held));
        float fall = decay > 0 ? Fall(decay) : 1, level = 1;
        int end = Samples(held);
        for (int i = 0; i < samples.Length; i++, level *= fall)
            samples[i] *= i < end ? level : level * Ease(1 - (float)(i - end) / (samples.Length - end));
    }
}
