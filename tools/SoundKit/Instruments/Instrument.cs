namespace SoundKit;

/// <summary>A single note on an instrument. With a length of 0, the instrument decides how long it sounds.</summary>
readonly record struct Stroke(Slide Hertz, float Length, float Strength, Random Chance);

/// <summary>Synthesises notes.</summary>
abstract class Instrument
{
    public const int Rate = 44100;

    /// <summary>The number of samples between updates of pitch and filters, too few to be audible.</summary>
    protected const int Block = 16;

    /// <summary>The recipe lines that define it, to detect changes.</summary>
    public required string Source { get; init; }

    /// <summary>The pitch in hertz if no note is given, or 0 for instruments that require one.</summary>
    public Slide OwnPitch { get; private init; }

    /// <summary>Whether it sounds for as long as a note is held. Other instruments fade on their own.</summary>
    public virtual bool Holds => false;

    /// <summary>Returns how long a note is audible, in seconds.</summary>
    public abstract float Ring(in Stroke stroke);

    /// <summary>Renders a note into a cleared buffer of the length given by <see cref="Ring"/>.</summary>
    public abstract void Play(Span<float> samples, in Stroke stroke);

    /// <summary>Parses a definition such as "marimba = struck decay 0.6 overtones 4:0.3".</summary>
    public static Instrument Read(Line line)
    {
        if (line.Words.Length < 3) throw line.Error("Expected NAME = KIND and its numbers.");
        var options = new Options(line, 3);
        Slide pitch = options.Slide("hertz", 0, 20, 16000);
        Instrument instrument = line.Words[2] switch
        {
            "struck" => new Struck(options) { Source = line.Text, OwnPitch = pitch },
            "plucked" => new Plucked(options) { Source = line.Text, OwnPitch = pitch },
            "bell" => new Bell(options) { Source = line.Text, OwnPitch = pitch },
            "tone" => new Tone(options) { Source = line.Text, OwnPitch = pitch },
            "noise" => new Noise(options) { Source = line.Text, OwnPitch = pitch },
            var kind => throw line.Error($"There is no kind '{kind}': choose struck, plucked, bell, tone or noise."),
        };
        options.End();
        return instrument;
    }

    public static int Samples(float seconds) => Math.Max(1, (int)(seconds * Rate));

    /// <summary>Returns how long a note takes to fade, given the time for C5. Lower notes take longer.</summary>
    protected static float Fading(in Stroke stroke, float decay) =>
        stroke.Length > 0 ? stroke.Length : decay * MathF.Pow(523 / stroke.Hertz.From, 0.35f);

    /// <summary>Returns the factor per sample for a fade of 60 dB in this many seconds.</summary>
    protected static float Fall(float decay) => MathF.Exp(-6.908f / (decay * Rate));

    /// <summary>Fades in the start of a sound to avoid a click.</summary>
    protected static void Soften(Span<float> samples, float attack)
    {
        int rise = Math.Min(Samples(attack), samples.Length);
        for (int i = 0; i < rise; i++) samples[i] *= Ease((float)i / rise);
    }

    /// <summary>Smoothstep from 0 to 1.</summary>
    protected static float Ease(float share) => share * share * (3 - 2 * share);
}
