namespace SoundKit;

/// <summary>Note names, and the key in which all of the game's sounds are written.</summary>
static class Pitch
{
    /// <summary>C D E G A: all effects use this scale, so that no two sounds clash.</summary>
    static readonly int[] Pentatonic = [0, 2, 4, 7, 9];

    static readonly int[] Major = [0, 2, 4, 5, 7, 9, 11];

    public static float ToHertz(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    public static bool IsInMajor(int note) => Array.IndexOf(Major, Class(note)) >= 0;

    public static int Class(int note) => (note % 12 + 12) % 12;

    /// <summary>Parses "C5", "F#4" or "Bb3" into a MIDI note number, where C4 is 60.</summary>
    public static bool TryNote(string word, out int note)
    {
        note = 0;
        if (word.Length < 2 || !TryClass(word[..^1], out int pitchClass) || !char.IsAsciiDigit(word[^1])) return false;
        note = pitchClass + 12 * (word[^1] - '0' + 1);
        return true;
    }

    public static bool TryClass(string word, out int pitchClass)
    {
        pitchClass = word.Length is 1 or 2 ? "C D EF G A B".IndexOf(word[0]) : -1;
        if (pitchClass < 0 || word[0] == ' ') return false;
        if (word.Length == 2) pitchClass += word[1] switch { '#' => 1, 'b' => -1, _ => 100 };
        return pitchClass < 50;
    }

    /// <summary>Moves a note up the game's scale by a number of steps. Returns null if the note isn't on the scale.</summary>
    public static int? Climb(int note, int steps)
    {
        int step = Array.IndexOf(Pentatonic, Class(note));
        if (step < 0) return null;
        int target = note / 12 * 5 + step + steps;
        return target / 5 * 12 + Pentatonic[target % 5];
    }
}
