using System.Globalization;

namespace Levels.Text;

/// <summary>Reads the words of one line from left to right.</summary>
sealed class WordReader(LevelSource source, List<Token> words, Token start)
{
    int next;

    public bool AtEnd => next >= words.Count;

    /// <summary>The next word, or the last one at the end of the line. Error messages refer to its position.</summary>
    public Token Here => next < words.Count ? words[next] : words.Count > 0 ? words[^1] : start;

    public LevelTextException Error(string what) => source.Error(Here, what);

    public bool TryTake(string word)
    {
        if (AtEnd || words[next].Text != word) return false;
        next++;
        return true;
    }

    public bool TryInt(out int number)
    {
        number = 0;
        if (AtEnd || !int.TryParse(words[next].Text, NumberStyles.None, CultureInfo.InvariantCulture, out number)) return false;
        next++;
        return true;
    }

    public int Int(string what, int least = 0)
    {
        Token start = Here;
        return TryInt(out int number) && number >= least ? number : throw source.Error(start, $"expected {what}");
    }

    /// <summary>Reads the longest sequence of words that is a name in the table.</summary>
    public bool TryName<T>(Dictionary<string, T> table, out T value)
    {
        for (int length = Math.Min(3, words.Count - next); length > 0; length--)
        {
            string name = string.Join(' ', words.GetRange(next, length).Select(word => word.Text));
            if (!table.TryGetValue(name, out value!)) continue;
            next += length;
            return true;
        }

        value = default!;
        return false;
    }

    public T Name<T>(Dictionary<string, T> table, string what) =>
        TryName(table, out T value) ? value : throw Error($"expected {what}: {string.Join(", ", table.Keys)}");

    /// <summary>Calls an action for each part of a comma-separated list.</summary>
    public void Each(Action read)
    {
        do
        {
            if (AtEnd) throw Error("the line is incomplete");
            read();
        }
        while (TryTake(","));

        End();
    }

    public void End()
    {
        if (!AtEnd) throw Error($"unexpected '{Here.Text}'");
    }
}
