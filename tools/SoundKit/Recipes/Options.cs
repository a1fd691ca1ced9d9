namespace SoundKit;

/// <summary>The tail of a line: words with their numbers, such as "gain -6 pan -0.5>0.5".</summary>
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
            if (!char.IsLetter(word[0]) || Pitch.TryNote(word, out _))
            {
                if (values == null) throw line.Error($"'{word}' stands without a word that says what it is.");
                values.Add(word);
            }
            else if (!given.TryAdd(word, values = [])) throw line.Error($"'{word}' is said twice.");
        }
    }

    public Slide Slide(string name, Slide fallback, float min, float max)
    {
        known.Add(name);
        if (!given.TryGetValue(name, out var values)) return fallback;
        if (values.Count != 1 || !SoundKit.Slide.TryParse(values[0], out Slide slide)) throw line.Error($"'{name}' needs one number.");
        if (Math.Min(slide.From, slide.To) < min || Math.Max(slide.From, slide.To) > max) throw line.Error($"'{name}' lies between {min} and {max}.");
        return slide;
    }

    public float Number(string name, float fallback, float min, float max)
    {
        Slide slide = Slide(name, fallback, min, max);
        return slide.From == slide.To ? slide.From : throw line.Error($"'{name}' cannot slide.");
    }

    /// <summary>A note such as "C4", as the number of its key.</summary>
    public int Note(string name, int fallback)
    {
        known.Add(name);
        if (!given.TryGetValue(name, out var values)) return fallback;
        return values.Count == 1 && Pitch.TryNote(values[0], out int note) ? note : throw line.Error($"'{name}' needs one note, such as C4.");
    }

    /// <summary>A list such as "overtones 4:0.3 9.2:0.1".</summary>
    public (float Ratio, float Strength)[] Pairs(string name)
    {
        known.Add(name);
        if (!given.TryGetValue(name, out var values)) return [];
        return [.. values.Select(value =>
        {
            string[] pair = value.Split(':');
            return pair.Length == 2 && SoundKit.Slide.TryNumber(pair[0], out float ratio) && SoundKit.Slide.TryNumber(pair[1], out float strength)
                ? (ratio, strength)
                : throw line.Error($"'{value}' is no pair such as 4:0.3.");
        })];
    }

    /// <summary>One word out of several, said without a number.</summary>
    public string Choice(params ReadOnlySpan<string> names)
    {
        string chosen = names[0];
        foreach (string name in names)
        {
            known.Add(name);
            if (given.TryGetValue(name, out var values)) chosen = values.Count == 0 ? name : throw line.Error($"'{name}' takes no number.");
        }
        return chosen;
    }

    /// <summary>Refuses words that nobody asked for.</summary>
    public void End()
    {
        foreach (string name in given.Keys)
            if (!known.Contains(name)) throw line.Error($"'{name}' is not known here. Known are: {string.Join(", ", known)}.");
    }
}
