namespace SoundKit;

/// <summary>One stroke on an instrument. A length of 0 leaves it to the instrument.</summary>
readonly record struct Stroke(Slide Hertz, float Length, float Strength, Random Chance);

/// <summary>Something that turns strokes into samples.</summary>
abstract class Instrument
{
    public const int Rate = 44100;

    /// <summary>Bends and filters move this often, which nobody hears.</summary>
    protected const int Block = 16;

    /// <summary>The lines that made it, to know when it changes.</summary>
    public required string Source { get; init; }

    /// <summary>What it sounds at when no note is said, in hertz; 0 for instruments that need notes.</summary>
    public Slide OwnPitch { get; private init; }

    /// <summary>Whether it sounds for as long as it is held; others ring out by themselves.</summary>
    public virtual bool Holds => false;

    /// <summary>How long a stroke is heard, in seconds.</summary>
    public abstract float Ring(in Stroke stroke);

    /// <summary>Plays a stroke into as many empty samples as it rings.</summary>
    public abstract void Play(Span<float> samples, in Stroke stroke);

    /// <summary>Reads "marimba = struck decay 0.6 overtones 4:0.3".</summary>
    public static Instrument Read(Line line)
    {
        if (line.Words.Length < 3) throw line.Error("An instrument reads NAME = KIND, then its numbers.");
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

    /// <summary>How long a stroke dies away, when C5 takes so many seconds: long bars and strings ring longer than short ones.</summary>
    protected static float Fading(in Stroke stroke, float decay) =>
        stroke.Length > 0 ? stroke.Length : decay * MathF.Pow(523 / stroke.Hertz.From, 0.35f);

    /// <summary>What a decay of so many seconds (down by 60 dB) leaves after each sample.</summary>
    protected static float Fall(float decay) => MathF.Exp(-6.908f / (decay * Rate));

    /// <summary>Softens the start of a sound, so that it does not click.</summary>
    protected static void Soften(Span<float> samples, float attack)
    {
        int rise = Math.Min(Samples(attack), samples.Length);
        for (int i = 0; i < rise; i++) samples[i] *= Ease((float)i / rise);
    }

    /// <summary>From 0 to 1 without a corner.</summary>
    protected static float Ease(float share) => share * share * (3 - 2 * share);
}
