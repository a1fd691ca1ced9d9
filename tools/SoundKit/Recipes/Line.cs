namespace SoundKit;

/// <summary>One line of a recipe, split into words.</summary>
sealed record Line(string File, int Number, bool Indented, string[] Words)
{
    public string Text => string.Join(' ', Words);

    public RecipeException Error(string message) => new(File, Number, message);

    /// <summary>The lines of a file that say something. A word that begins with # starts a comment; C#5 is a note.</summary>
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
