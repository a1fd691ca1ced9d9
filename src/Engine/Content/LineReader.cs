using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>An error in a content file, with its file and line.</summary>
public sealed class ContentException(string file, int line, string message) : Exception($"{file}({line}): {message}")
{
    public string File => file;
    public int Line => line;

    /// <summary>The message without file and line.</summary>
    public string What => message;
}

/// <summary>One line of a content file, split into words. A word that begins with "#" starts a comment, unless it is a colour.</summary>
public sealed class LineReader
{
    readonly string[] words;
    int next;

    LineReader(string file, int number, int indent, string[] words)
    {
        File = file;
        Number = number;
        Indent = indent;
        this.words = words;
    }

    public string File { get; }
    public int Number { get; }

    /// <summary>The number of spaces before the first word.</summary>
    public int Indent { get; }

    public bool AtEnd => next == words.Length;

    /// <summary>The next word, without consuming it.</summary>
    public string? Peek => AtEnd ? null : words[next];

    /// <summary>The word that was read last.</summary>
    public string Last => words[Math.Max(next - 1, 0)];

    /// <summary>Splits a text into lines, leaving out blank lines and comments.</summary>
    public static IEnumerable<LineReader> Lines(string text, string file)
    {
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string line = raw.TrimEnd().Replace("\t", "    ");
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            int comment = Array.FindIndex(words, word => word[0] == '#' && !Color.TryParse(word, out _));
            if (comment >= 0) words = words[..comment];
            if (words.Length > 0) yield return new LineReader(file, number, line.Length - line.TrimStart().Length, words);
        }
    }

    /// <summary>Reads the next word. Throws if there is none.</summary>
    public string Word(string what) => AtEnd ? throw Error($"{what} is missing") : words[next++];

    /// <summary>Consumes the next word if it equals the given one.</summary>
    public bool Take(string word)
    {
        if (Peek != word) return false;
        next++;
        return true;
    }

    public float Float(string what) => ToNumber(Word(what), what);

    public float ToNumber(ReadOnlySpan<char> word, string what) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : throw Error($"{what}: '{word}' is not a number");

    /// <summary>Reads a pair written as "x,y".</summary>
    public Vector2 Pair(string what)
    {
        string[] parts = Word(what).Split(',');
        if (parts.Length != 2) throw Error($"{what} must be a pair like 12,34");
        return new Vector2(ToNumber(parts[0], what), ToNumber(parts[1], what));
    }

    public ContentException Error(string message) => new(File, Number, message);
}
