/*
 * Turns the lines of all sound files into instruments and sound recipes. ReadInstruments has to
 * run first, because each layer looks up its instrument by name; ReadSounds then skips those lines
 * and gathers every other head line with the indented lines below it. A layer becomes a Track
 * whose notes have times in seconds and pitches in hertz. Errors are thrown as exceptions that
 * carry the line at fault, so the first one ends the reading.
 */
namespace SoundKit;

/// <summary>Parses instruments and sounds. A sound is a name, followed by one indented line per layer.</summary>
static class SoundReader
{
    const float DefaultGap = 0.07f, DefaultRoom = 0.25f;

    /// <summary>
    /// Goes through all lines before any sound is read, so a sound may use an instrument that is
    /// defined further down or in another file.
    /// </summary>
    public static Dictionary<string, Instrument> ReadInstruments(IEnumerable<Line> lines)
    {
        var instruments = new Dictionary<string, Instrument>();
        foreach (Line line in lines)
            if (IsInstrument(line) && !instruments.TryAdd(line.Words[0], Instrument.Read(line)))
                throw line.Error($"Duplicate instrument '{line.Words[0]}'.");
        return instruments;
    }

    public static List<SoundRecipe> ReadSounds(IReadOnlyList<Line> lines, Dictionary<string, Instrument> instruments)
    {
        var sounds = new Dictionary<string, SoundRecipe>();
        for (int i = 0; i < lines.Count; i++)
        {
            Line head = lines[i];
            if (head.Indented) throw head.Error("A layer must be below the name of its sound.");
            if (IsInstrument(head)) continue;
            // The lines of several files follow each other in one list. Comparing the file keeps
            // an indented line at the top of one file from becoming a layer of the last sound in
            // the file before.
            var layers = new List<Line>();
            while (i + 1 < lines.Count && lines[i + 1].Indented && lines[i + 1].File == head.File) layers.Add(lines[++i]);
            SoundRecipe sound = ReadSound(head, layers, instruments, sounds);
            // A sound is added only after it has been read, so "like" finds sounds above it, but
            // neither itself nor later ones.
            if (!sounds.TryAdd(sound.Name, sound)) throw head.Error($"Duplicate sound '{sound.Name}'.");
        }
        return [.. sounds.Values];
    }

    static bool IsInstrument(Line line) => line.Words.Length > 1 && line.Words[1] == "=";

    /// <summary>Parses "NAME level -3", or "NAME like OTHER up 2" for the same sound some steps higher on the scale.</summary>
    static SoundRecipe ReadSound(Line head, List<Line> layers, Dictionary<string, Instrument> instruments, Dictionary<string, SoundRecipe> above)
    {
        SoundRecipe? model = null;
        bool isLike = head.Words.Length > 2 && head.Words[1] == "like";
        if (isLike && !above.TryGetValue(head.Words[2], out model)) throw head.Error($"There is no sound '{head.Words[2]}' above this line.");
        var options = new Options(head, isLike ? 3 : 1);
        float level = options.Number("level", model?.Level ?? 0, -30, 10);
        // Climbs add up along a chain of "like": if B is A up 2 and C is B up 3, C climbs 5 steps
        // from the notes as written in A. The level is different: a new one replaces that of the
        // model.
        int climb = (model?.Climb ?? 0) + (int)options.Number("up", 0, -20, 20);
        options.End();

        // The model's lines are parsed again with the total climb, rather than its finished tracks
        // being shifted. The layers added here climb by the same steps.
        if (model != null) layers = [.. model.Lines, .. layers];
        if (layers.Count == 0) throw head.Error($"'{head.Words[0]}' has no layers: add them below it.");
        List<Track> tracks = [.. layers.Select(layer => ReadLayer(layer, climb, instruments))];
        // SoundBuilder hashes this text to decide whether to render again, so it must hold
        // everything that affects the sound. Level and climb are listed because they can come from
        // the model, whose head line is not part of this text.
        IEnumerable<string> source = [head.Text, $"{level} {climb}", .. layers.Select(layer => layer.Text), .. tracks.Select(track => track.Instrument.Source)];
        return new SoundRecipe(head.Words[0], string.Join('\n', source), layers, climb, tracks, level);
    }

    /// <summary>Parses a layer such as "marimba C5 E5+G5 . A5>C6 every 0.06 gain -3": an instrument, its sequence of notes, and options.</summary>
    static Track ReadLayer(Line line, int climb, Dictionary<string, Instrument> instruments)
    {
        if (!instruments.TryGetValue(line.Words[0], out Instrument? instrument))
            throw line.Error($"There is no instrument '{line.Words[0]}'. There are: {string.Join(", ", instruments.Keys)}.");

        var steps = new List<Slide[]>();
        int word = 1;
        for (; word < line.Words.Length && IsNotes(line.Words[word]); word++)
        {
            string[] repeated = line.Words[word].Split('*');
            int times = 1;
            // If the count can't be parsed, TryParse sets it to 0, but the whole word is refused
            // anyway. "C5+G5*2" repeats the whole chord, since '*' is split off before '+'.
            if (repeated.Length > 2 || repeated.Length == 2 && !int.TryParse(repeated[1], out times) || times is < 1 or > 500)
                throw line.Error($"'{line.Words[word]}' is invalid. Repeat a note like C5*4.");
            Slide[] notes = repeated[0] == "." ? [] : [.. repeated[0].Split('+').Select(note => ReadNote(note, climb, instrument, line))];
            for (int i = 0; i < times; i++) steps.Add(notes);
        }
        // A layer without notes plays the instrument once at its own pitch, or fails in ReadNote
        // if it has none.
        if (steps.Count == 0) steps.Add([ReadNote("x", climb, instrument, line)]);

        var options = new Options(line, word);
        float time = options.Number("at", 0, 0, 30), loose = options.Number("loose", 0, 0, 1);
        Slide gap = options.Slide("every", DefaultGap, 0.005f, 5), length = options.Slide("long", 0, 0, 30), swell = options.Slide("swell", 1, 0, 1);
        float gain = options.Number("gain", 0, -40, 20), room = options.Number("room", DefaultRoom, 0, 2);
        Slide pan = options.Slide("pan", 0, -1, 1);
        options.End();

        var played = new List<Note>();
        // A fixed seed makes every build place the notes alike, so unchanged recipes give
        // unchanged sounds.
        var chance = new Random(steps.Count);
        for (int i = 0; i < steps.Count; i++)
        {
            // Runs from 0 at the first step to 1 at the last. A single step would divide 0 by 0.
            float share = steps.Count == 1 ? 0 : (float)i / (steps.Count - 1);
            float late = loose * gap.At(share) * chance.NextSingle();
            foreach (Slide pitch in steps[i]) played.Add(new Note(time + late, pitch, length.At(share), swell.At(share)));
            // The gap is added without the random delay, so delays don't build up. With "every
            // 0.1>0.3", three steps start at 0, 0.1 and 0.3 seconds.
            time += gap.At(share);
        }
        return new Track(instrument, played, gain, pan, room);
    }

    /// <summary>
    /// The first word that fails this test starts the options, so an option's name must not begin
    /// with 'x' or a capital from A to G.
    /// </summary>
    static bool IsNotes(string word) => word[0] is '.' or 'x' || word[0] is >= 'A' and <= 'G' || char.IsAsciiDigit(word[0]);

    /// <summary>Parses "C5", "C5>G5", "800>200" in hertz, or "x" for the instrument's own pitch.</summary>
    static Slide ReadNote(string word, int climb, Instrument instrument, Line line)
    {
        if (word == "x") return instrument.OwnPitch.From > 0 ? instrument.OwnPitch : throw line.Error($"'{line.Words[0]}' needs a note after it, such as C5.");
        // Numbers are tried before note names, and like "x" they ignore the climb: only named
        // notes move up the scale.
        if (Slide.TryParse(word, out Slide hertz))
            return hertz.From >= 20 && hertz.To >= 20 ? hertz : throw line.Error($"'{word}' is too low: the minimum is 20 hertz.");
        string[] ends = word.Split('>');
        if (ends.Length > 2) throw line.Error($"'{word}' can only have one slide.");
        return new Slide(ReadKey(ends[0], climb, line), ReadKey(ends[^1], climb, line));
    }

    static float ReadKey(string word, int climb, Line line)
    {
        if (!Pitch.TryNote(word, out int note)) throw line.Error($"'{word}' is not a note. Write C5, or 800 for hertz.");
        // With a climb of 2, C5 (72) becomes E5 (76), about 659 hertz, because steps are counted
        // on the five-note scale and not in semitones.
        return Pitch.ToHertz(Pitch.Climb(note, climb) ?? throw line.Error($"'{word}' is not in the game's scale C D E G A."));
    }
}
