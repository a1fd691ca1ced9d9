/*
 * Reads a tune line by line and writes out the notes of each part. Head lines define parts, set
 * the tempo and feel, or queue sections to be played; indented rows fill the section above them. A
 * name must be defined before it is used: parts before the sections that mention them, and
 * sections before "play". Bars are kept as words until Finish, which walks the queued sections
 * once per part, so the tempo and feel that were set last apply to the whole tune.
 */
namespace SoundKit;

/// <summary>Parses a tune: its parts, its sections with chords and patterns, and the order of the sections.</summary>
sealed class TuneReader
{
    /// <summary>The key that stands for 'x', the instrument's own pitch.</summary>
    const int OwnPitch = 0;

    readonly Dictionary<string, Instrument> instruments;
    readonly Dictionary<string, Part> parts = [];
    readonly Dictionary<string, Section> sections = [];
    /// <summary>
    /// The sections in playing order. One that is played twice is in here twice, as the same
    /// object.
    /// </summary>
    readonly List<Section> played = [];
    float tempo = 120, beats = 4, loose = 0.006f, swing, level;

    TuneReader(Dictionary<string, Instrument> instruments) => this.instruments = instruments;

    /// <summary>
    /// The list must not be empty, since errors and the tune's name use its first and last lines.
    /// SoundBuilder checks this before the call.
    /// </summary>
    public static Tune Read(List<Line> lines, Dictionary<string, Instrument> instruments)
    {
        var reader = new TuneReader(instruments);
        for (int i = 0; i < lines.Count; i++)
        {
            Line head = lines[i];
            if (head.Indented) throw head.Error("This line must be below a section.");
            if (head.Words[0] != "section")
            {
                reader.ReadHead(head);
                continue;
            }
            var rows = new List<Line>();
            while (i + 1 < lines.Count && lines[i + 1].Indented) rows.Add(lines[++i]);
            reader.ReadSection(head, rows);
        }
        if (reader.played.Count == 0) throw lines[^1].Error("The tune plays nothing. Add a line like: play A B A.");
        return reader.Finish(lines);
    }

    void ReadHead(Line line)
    {
        if (line.Words.Length > 2 && line.Words[1] == "=")
        {
            if (line.Words[0] == "chords") throw line.Error("'chords' is reserved for the harmony: rename the part.");
            if (!instruments.TryGetValue(line.Words[2], out Instrument? instrument)) throw line.Error($"There is no instrument '{line.Words[2]}'.");
            // Part reads its options and rejects unknown ones while it is constructed, so a
            // mistake is reported at this line.
            if (!parts.TryAdd(line.Words[0], new Part(instrument, new Options(line, 3)))) throw line.Error($"Duplicate part '{line.Words[0]}'.");
        }
        else if (line.Words[0] == "play")
            foreach (string name in line.Words.AsSpan(1))
                played.Add(sections.TryGetValue(name, out Section? section) ? section : throw line.Error($"There is no section '{name}' above this line."));
        else
        {
            // The whole line consists of options. The current values serve as fallbacks, so a line
            // changes only what it names, and settings can be spread over several lines.
            var options = new Options(line, 0);
            tempo = options.Number("tempo", tempo, 30, 300);
            beats = options.Number("beats", beats, 1, 12);
            loose = options.Number("loose", loose, 0, 0.1f);
            swing = options.Number("swing", swing, 0, 0.3f);
            level = options.Number("level", level, -20, 10);
            options.End();
        }
    }

    /// <summary>Parses a section. "section B like A" copies A and replaces the lines that follow.</summary>
    void ReadSection(Line head, List<Line> rows)
    {
        Section? model = null;
        if (head.Words.Length is not (2 or 4) || head.Words.Length == 4 && (head.Words[2] != "like" || !sections.TryGetValue(head.Words[3], out model)))
            throw head.Error("Write: section B, or: section B like A, where A is a section above.");
        // The copied dictionary still shares its lists of bars with the model. The rows below
        // therefore put new lists in place and never add to an existing one, which would change
        // the model as well.
        var section = new Section(model?.Chords ?? [], model == null ? [] : new(model.Patterns));
        string name = "";
        foreach (Line row in rows)
        {
            // A row that starts with '|' continues the row above it. As the first row of a section
            // it has no name to continue, and fails the check for a part.
            bool goesOn = row.Words[0] == "|";
            if (!goesOn) name = row.Words[0];
            if (name != "chords" && !parts.ContainsKey(name)) throw row.Error($"There is no part '{name}'.");
            List<Bar> bars = ReadBars(row);
            if (name == "chords") section = section with { Chords = goesOn ? [.. section.Chords, .. bars] : bars };
            else section.Patterns[name] = goesOn ? [.. section.Patterns[name], .. bars] : bars;
        }
        if (section.Chords.Count == 0) throw head.Error("A section needs chords, which set its length.");
        if (!sections.TryAdd(head.Words[1], section)) throw head.Error($"Duplicate section '{head.Words[1]}'.");
    }

    static List<Bar> ReadBars(Line row)
    {
        string[] bars = string.Join(' ', row.Words.AsSpan(1)).Split('|', StringSplitOptions.TrimEntries);
        // The words were joined by single spaces and each bar is trimmed, so splitting at a space
        // gives no empty words. A '|' at the end of a row leaves an empty bar, which is an error.
        return [.. bars.Select(bar => bar.Length > 0 ? new Bar(bar.Split(' '), row) : throw row.Error("A bar is empty. Write '.' for a rest."))];
    }

    Tune Finish(List<Line> lines)
    {
        // The length of a bar in seconds: 4 beats at tempo 120 take 2.
        float bar = beats * 60 / tempo;
        var tracks = new List<Track>();
        foreach (var (name, part) in parts)
        {
            List<Note> notes = Write(name, part);
            if (notes.Count == 0) throw lines[0].Error($"The part '{name}' never plays.");
            tracks.Add(new Track(part.Instrument, notes, part.Gain, part.Pan, part.Room));
        }
        IEnumerable<string> source = [.. lines.Select(line => line.Text), .. tracks.Select(track => track.Instrument.Source)];
        // Only the total is rounded, so rounding errors don't add up over the bars. The chords
        // alone set the length: a part that rests at the end doesn't shorten the tune.
        int length = (int)MathF.Round(played.Sum(section => section.Chords.Count) * bar * Instrument.Rate);
        return new Tune(Path.GetFileNameWithoutExtension(lines[0].File), string.Join('\n', source), tracks, length, level);
    }

    /// <summary>Returns all notes of a part, from the first section to the last.</summary>
    List<Note> Write(string name, Part part)
    {
        var notes = new List<Note>();
        // The seed has to be the same in every run for builds to be repeatable. The hash code of a
        // string would not do, as it differs between processes.
        var chance = new Random(name.Length + parts.Count);
        int first = 0;
        foreach (Section section in played)
        {
            // The number of notes that '-' may extend. It is passed from bar to bar, so a note can
            // be held across a bar line, but it starts at 0 in each section.
            int held = 0;
            // A pattern shorter than the chords repeats, and bars beyond the last chord bar are
            // not played. A part without a pattern is silent here, while the position below still
            // moves on.
            if (section.Patterns.TryGetValue(name, out List<Bar>? bars))
                for (int b = 0; b < section.Chords.Count; b++)
                    WriteBar(notes, ref held, bars[b % bars.Count], part, share => section.ChordAt(b, share), (first + b) * beats, chance);
            first += section.Chords.Count;
        }
        return notes;
    }

    /// <summary>Adds the notes of a bar. Its words are equally long; '-' extends the previous notes, '.' is a rest.</summary>
    void WriteBar(List<Note> notes, ref int held, Bar bar, Part part, Func<float, Chord> chordAt, float start, Random chance)
    {
        // Eight words in a bar of 4 beats make a step of half a beat. At tempo 120 and a hold of
        // 0.95, a note then lasts 0.5 * 0.5 * 0.95 = 0.2375 seconds.
        float second = 60 / tempo, step = beats / bar.Words.Length, length = step * second * part.Hold;
        for (int w = 0; w < bar.Words.Length; w++)
        {
            string word = bar.Words[w];
            if (word == "-")
            {
                // The notes of the latest word are the last ones in the list. After a rest there
                // are none, so '-' prolongs the rest. Notes of length 0 are left alone, because
                // they fade by themselves.
                for (int i = notes.Count - held; i < notes.Count; i++)
                    if (notes[i].Length > 0) notes[i] = notes[i] with { Length = notes[i].Length + length };
                continue;
            }
            int[] keys = ReadKeys(word, part, chordAt((float)w / bar.Words.Length), bar.Line);
            // The sum of two random numbers minus 1 lies between -1 and 1, mostly near 0, so most
            // notes stay close to the beat. All notes of a word share this shift, which keeps
            // chords together.
            float beat = w * step, late = loose * (chance.NextSingle() + chance.NextSingle() - 1);
            for (int k = 0; k < keys.Length; k++)
            {
                // A first note that starts early would be cut at the start of the tune, with a click.
                float time = Math.Max(0, (start + Swung(beat)) * second + late + k * part.Strum);
                // Other instruments, and notes at their own pitch, fade on their own.
                bool isHeld = part.Instrument.Holds && keys[k] != OwnPitch;
                Slide hertz = keys[k] == OwnPitch ? part.Instrument.OwnPitch : Pitch.ToHertz(keys[k] + part.Shift);
                notes.Add(new Note(time, hertz, isHeld ? length : 0, Strength(beat, word, chance)));
            }
            held = keys.Length;
        }
    }

    /// <summary>Applies swing: notes between the beats come slightly late.</summary>
    float Swung(float beat)
    {
        float start = MathF.Floor(beat), share = beat - start;
        // With a swing of 0.1, a note at 0.5 moves to 0.6, and one at 0.75 to 0.8. Both formulas
        // give 0.5 + swing in the middle, and the beats stay in place. Up to the limit of 0.3,
        // notes keep their order.
        return start + (share < 0.5f ? share * (1 + 2 * swing) : share + swing * (2 - 2 * share));
    }

    /// <summary>Returns the strength of a note. The first beat is accented, and notes between the beats are lighter.</summary>
    static float Strength(float beat, string word, Random chance)
    {
        // The beat is counted from the start of the bar, before swing. A first note marked '!'
        // gets 0.86 + 0.14 = 1, give or take 0.05.
        float metre = beat == 0 ? 0.86f : beat % 1 == 0 ? 0.76f : 0.66f;
        return metre + (word[^1] == '!' ? 0.14f : 0) + (chance.NextSingle() - 0.5f) * 0.1f;
    }

    /// <summary>
    /// Returns the MIDI numbers of a word's notes, or none for a rest. OwnPitch can't be mistaken
    /// for a note: the lowest that can be written is Cb0, which is 11, and tones of the chord are
    /// never below the part's From.
    /// </summary>
    static int[] ReadKeys(string word, Part part, Chord chord, Line line)
    {
        if (word == ".") return [];
        return [.. word.TrimEnd('!').Split('+').Select(key =>
        {
            if (key == "x")
                return part.Instrument.OwnPitch.From > 0 ? OwnPitch : throw line.Error("'x' needs an instrument with its own pitch.");
            // "root" is the bass of the chord, so under C/E it gives an E.
            if (key is "root" or "fifth") return chord.Low(key == "fifth", part.From);
            // Counts the chord's tones upwards from the part's lowest note, so 1 need not be the
            // root: for Am from C4, 1 is C4, 2 is E4 and 3 is A4.
            if (key.Length == 1 && key[0] is >= '1' and <= '9') return chord.Tone(key[0] - '0', part.From);
            if (!Pitch.TryNote(key, out int note))
                throw line.Error($"'{key}' is not a note. Write C5, 1 to 9 for tones of the chord, root, fifth, x, '-' or '.'.");
            // The note is checked as written. The part's shift is added later, in WriteBar.
            return Pitch.IsInMajor(note) || chord.Contains(note) ? note : throw line.Error($"'{key}' is not in C major, nor in the chord.");
        })];
    }

    sealed record Bar(string[] Words, Line Line);

    sealed record Section(List<Bar> Chords, Dictionary<string, List<Bar>> Patterns)
    {
        /// <summary>Returns the chord at a position in a bar, from 0 to 1. '-' extends the previous chord.</summary>
        public Chord ChordAt(int bar, float share)
        {
            Bar chords = Chords[bar];
            // The small addition keeps a product that is rounded to just below a whole number from
            // picking the chord before. In a bar "C F", the fifth of eight words is at 0.5, which
            // gives index 1, the F.
            int at = (int)(share * chords.Words.Length + 0.001f);
            while (at > 0 && chords.Words[at] == "-") at--;
            // A '-' at the start of a bar has no chord before it in that bar, so it gets here and
            // is rejected as a chord.
            return Chord.Read(chords.Words[at], chords.Line);
        }
    }

    /// <summary>An instrument with its settings in the tune.</summary>
    sealed class Part
    {
        public readonly Instrument Instrument;
        public readonly float Gain, Pan, Room, Strum, Hold;
        public readonly int From, Shift;

        public Part(Instrument instrument, Options options)
        {
            Instrument = instrument;
            Gain = options.Number("gain", 0, -40, 20);
            Pan = options.Number("pan", 0, -1, 1);
            Room = options.Number("room", 0.3f, 0, 2);
            // Seconds between the notes of a chord, which start one after another in the order
            // they are written.
            Strum = options.Number("strum", 0, 0, 0.2f);
            From = options.Note("from", 60);
            Shift = (int)options.Number("shift", 0, -36, 36);
            // The share of its step for which a note is held. Above 1, it overlaps the next.
            Hold = options.Number("hold", 0.95f, 0.05f, 1.2f);
            options.End();
        }
    }
}
