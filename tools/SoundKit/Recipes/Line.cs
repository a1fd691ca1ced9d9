namespace SoundKit;

/// <summary>One line of a recipe, split into words.</summary>
sealed record Line(string File, int Number, bool Indented, string[] Words)
{
    public string Text => string.Join(' ', Words);

    public RecipeException Error(string message) => new(File, Number, message);

    /// <summary>Reads all non-empty lines of a file. Comments start with # at the beginning of a word, since C#5 is a note.</summary>
    public static List<Line> ReadAll(string path)
    {
        var lines = new List<Line>();
        int number = 0;
        foreach (string text in System.IO.File.ReadLines(path))
        {
            number++;
            string[] words = [.. text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).TakeWhile(word => word[0] != '#')];
            if (words.Length > 0) lines.Add(new Line(path, number, char.IsWhiteSpace(text[0]), words));
        }
        return lines;
    }
}
