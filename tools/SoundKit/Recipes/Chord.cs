namespace SoundKit;

/// <summary>A chord such as Am7 or G/B: its bass and its tones, as pitch classes.</summary>
sealed record Chord(int Bass, int[] Tones)
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["6"] = [0, 4, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["m7"] = [0, 3, 7, 10],
        ["m6"] = [0, 3, 7, 9],
        ["m7b5"] = [0, 3, 6, 10],
        ["add9"] = [0, 2, 4, 7],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 7, 10],
    };

    public static Chord Read(string word, Line line)
    {
        string[] parts = word.Split('/');
        int letters = parts[0].Length > 1 && parts[0][1] is '#' or 'b' ? 2 : 1;
        if (parts.Length > 2 || !Pitch.TryClass(parts[0][..letters], out int root) || !Kinds.TryGetValue(parts[0][letters..], out int[]? kind))
            throw line.Error($"'{word}' is not a chord. Write C, Am, G7, Fmaj7, Gsus4 or C/E.");
        int bass = root;
        if (parts.Length == 2 && !Pitch.TryClass(parts[1], out bass)) throw line.Error($"'{parts[1]}' is not a bass note.");
        return new Chord(bass, [.. kind.Select(step => (root + step) % 12)]);
    }

    public bool Contains(int note) => Array.IndexOf(Tones, Pitch.Class(note)) >= 0;

    /// <summary>Returns a tone of the chord, counted upwards from a note. 1 is the first tone at or above it.</summary>
    public int Tone(int number, int from)
    {
        int note = from - 1;
        while (number > 0)
            if (Contains(++note)) number--;
        return note;
    }

    /// <summary>Returns the chord's bass or its fifth, at or above a note.</summary>
    public int Low(bool fifth, int from)
    {
        int wanted = fifth ? Tones.First(tone => Pitch.Class(tone - Tones[0]) is 6 or 7) : Bass;
        return from + Pitch.Class(wanted - from);
    }
}
