/*
 * Turns the words at the end of a recipe line into typed, range-checked settings. The constructor
 * groups the words into names and their values, then the caller asks for each option by name and
 * passes a fallback for when it is absent. Each request also records its name as known, so End
 * must come after the last of them, or it would reject valid options.
 */
namespace SoundKit;

/// <summary>The options at the end of a line: names with values, such as "gain -6 pan -0.5>0.5".</summary>
sealed class Options
{
    readonly Line line;
    readonly Dictionary<string, List<string>> given = [];
    readonly SortedSet<string> known = [];

    public Options(Line line, int start)
    {
        this.line = line;
        List<string>? values = null;
        foreach (string word in line.Words.AsSpan(start))
        {
            // A word that doesn't start with a letter is a value. Notes are values too: in "from
            // C4", C4 belongs to "from", so no option may have a name that reads as a note.
            if (!char.IsLetter(word[0]) || Pitch.TryNote(word, out _))
            {
                if (values == null) throw line.Error($"'{word}' needs the name of an option before it.");
                // This list is already in the dictionary, so the value lands in the option named
                // last.
                values.Add(word);
            }
            else if (!given.TryAdd(word, values = [])) throw line.Error($"'{word}' is set twice.");
        }
    }

    public Slide Slide(string name, Slide fallback, float min, float max)
    {
        known.Add(name);
        if (!given.TryGetValue(name, out var values)) return fallback;
        if (values.Count != 1 || !SoundKit.Slide.TryParse(values[0], out Slide slide)) throw line.Error($"'{name}' needs one number.");
        // A slide is linear, so if both ends are in range, everything between them is too. The
        // fallback is returned above without this check.
        if (Math.Min(slide.From, slide.To) < min || Math.Max(slide.From, slide.To) > max) throw line.Error($"'{name}' must be between {min} and {max}.");
        return slide;
    }

    public float Number(string name, float fallback, float min, float max)
    {
        Slide slide = Slide(name, fallback, min, max);
        // "0.5>0.5" passes as a constant, because only the two ends are compared.
        return slide.From == slide.To ? slide.From : throw line.Error($"'{name}' cannot slide.");
    }

    /// <summary>Reads a note such as "C4" and returns its MIDI number.</summary>
    public int Note(string name, int fallback)
    {
        known.Add(name);
        if (!given.TryGetValue(name, out var values)) return fallback;
        return values.Count == 1 && Pitch.TryNote(values[0], out int note) ? note : throw line.Error($"'{name}' needs one note, such as C4.");
    }

    /// <summary>Reads a list of pairs such as "overtones 4:0.3 9.2:0.1".</summary>
    public (float Ratio, float Strength)[] Pairs(string name)
    {
        known.Add(name);
        if (!given.TryGetValue(name, out var values)) return [];
        return [.. values.Select(value =>
        {
            string[] pair = value.Split(':');
            return pair.Length == 2 && SoundKit.Slide.TryNumber(pair[0], out float ratio) && SoundKit.Slide.TryNumber(pair[1], out float strength)
                ? (ratio, strength)
                : throw line.Error($"'{value}' is not a pair such as 4:0.3.");
        })];
    }

    /// <summary>Reads an option that is one of several names and has no value. The first is the default.</summary>
    public string Choice(params ReadOnlySpan<string> names)
    {
        string chosen = names[0];
        foreach (string name in names)
        {
            known.Add(name);
            if (given.TryGetValue(name, out var values)) chosen = values.Count == 0 ? name : throw line.Error($"'{name}' takes no value.");
        }
        return chosen;
    }

    /// <summary>Rejects unknown options.</summary>
    public void End()
    {
        foreach (string name in given.Keys)
            if (!known.Contains(name)) throw line.Error($"Unknown option '{name}'. Use: {string.Join(", ", known)}.");
    }
}
