namespace Engine;

/// <summary>Reads texts by key: one "key = words" per line, "\n" for a line break, "#" for comments, quotes around words that end with a space.</summary>
public static class TextFile
{
    public static IEnumerable<(string Key, string Words, int Line)> Read(string text, string file)
    {
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string line = raw.Trim();
            if (line.Length == 0 || line[0] == '#') continue;
            int sign = line.IndexOf('=');
            if (sign <= 0) throw new ContentException(file, number, "expected a line like 'key = text'");
            string words = line[(sign + 1)..].TrimStart();
            if (words is ['"', .., '"']) words = words[1..^1];
            yield return (line[..sign].TrimEnd(), words.Replace("\\n", "\n"), number);
        }
    }
}
