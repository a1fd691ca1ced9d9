/*
 * Builds a held note in layers: Play adds one voice or two detuned ones to the cleared buffer,
 * then filtered noise, and shapes the sum last, so that the envelope covers the breath too. Voices
 * and breath draw from the stroke's random generator in turn, so their order affects the sound.
 */
namespace SoundKit;

/// <summary>A sustained tone for flutes, reeds, soft strings, drums and glides.</summary>
sealed class Tone(Options options) : HeldInstrument(options)
{
    readonly string wave = options.Choice("sine", "triangle", "saw", "reed");
    /// <summary>
    /// Staying below 1 keeps the reed's divisor, 1 - bright * bright, above zero.
    /// </summary>
    readonly float bright = options.Number("bright", 0.5f, 0, 0.95f);
    readonly float vibrato = options.Number("vibrato", 0, 0, 1);
    readonly float breath = options.Number("breath", 0, 0, 2);
    readonly float chorus = options.Number("chorus", 0, 0, 50);
    readonly float drop = options.Number("drop", 0, 0, 10);

    public override void Play(Span<float> samples, in Stroke stroke)
    {
        float held = Held(stroke);
        if (chorus == 0) AddVoice(samples, stroke, held, 1, 1);
        else
        {
            // Two voices, detuned by a few hundredths of a semitone.
            float apart = MathF.Pow(2, chorus / 2400);
            // A chorus of 20 puts one voice 10 cents up and the other 10 down, at half level each
            // so that their sum peaks no higher than one voice.
            AddVoice(samples, stroke, held, apart, 0.5f);
            AddVoice(samples, stroke, held, 1 / apart, 0.5f);
        }
        if (breath > 0) AddBreath(samples, stroke);
        Shape(samples, held);
    }

    void AddVoice(Span<float> samples, in Stroke stroke, float held, float tuning, float level)
    {
        // The number is drawn even if chorus is 0 and the phase starts at 0, so wobble is the
        // voice's second draw either way.
        float phase = stroke.Chance.NextSingle() * (chorus > 0 ? MathF.Tau : 0);
        float wobble = stroke.Chance.NextSingle() * MathF.Tau;
        for (int start = 0; start < samples.Length; start += Block)
        {
            float time = (float)start / Rate;
            // The glide ends with the held time, and the release stays on the final pitch.
            float hertz = stroke.Hertz.At(Math.Min(1, time / held)) * tuning;
            // A drop of 1 starts an octave high and is down to 1.37 times the pitch after 18 ms.
            if (drop > 0) hertz *= 1 + drop * MathF.Exp(-time / 0.018f);
            // As real players do, start the note without vibrato.
            if (vibrato > 0) hertz *= 1 + vibrato * 0.02f * Math.Min(1, time / 0.35f) * MathF.Sin(wobble + time * MathF.Tau * 5.2f);
            float turn = MathF.Tau * hertz / Rate;
            int end = Math.Min(start + Block, samples.Length);
            for (int i = start; i < end; i++)
            {
                samples[i] += Wave(phase) * level;
                phase += turn;
                if (phase > MathF.Tau) phase -= MathF.Tau;
            }
        }
    }

    /// <summary>Returns a sample of the wave. Saw and reed are infinite sums of overtones, each weaker by the factor "bright", so they hardly alias.</summary>
    float Wave(float phase)
    {
        float sine = MathF.Sin(phase);
        return wave switch
        {
            "triangle" => MathF.Asin(sine * 0.98f) * 0.7f,
            "saw" => MathF.Atan2(bright * sine, 1 - bright * MathF.Cos(phase)) / MathF.Max(0.3f, bright),
            "reed" => MathF.Atan(2 * bright * sine / (1 - bright * bright)) / MathF.Max(0.3f, 2 * bright),
            _ => sine,
        };
    }

    void AddBreath(Span<float> samples, in Stroke stroke)
    {
        var filter = new StateFilter();
        // Tuned once, to an octave above the starting pitch or 6000 Hz at most, so the breath
        // doesn't follow a glide.
        filter.Tune(Math.Min(stroke.Hertz.From * 2, 6000), 2);
        for (int i = 0; i < samples.Length; i++)
        {
            filter.Step((stroke.Chance.NextSingle() * 2 - 1) * breath);
            samples[i] += filter.Band;
        }
    }
}
