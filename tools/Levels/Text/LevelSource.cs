/*
 * Sorts the lines of a level file by their shape, without evaluating settings or definitions. The
 * constructor numbers the lines from 1, Cut turns each into tokens, and Take files the non-empty
 * results under Settings, Grids or Legend. The order of lines matters, because a row of symbols
 * joins the picture named last. Tokens keep their position, so that Error can point at the place
 * in the file.
 */
namespace Levels.Text;

/// <summary>A word or symbol in a level file, with its position.</summary>
readonly record struct Token(string Text, int Line, int Column);

/// <summary>A picture of the board: rows from top to bottom, with one symbol per cell.</summary>
sealed record Grid(string Name, Token Start, List<List<Token>> Rows);

/// <summary>Splits a level file into its three kinds of lines: settings, pictures and the legend.</summary>
sealed class LevelSource
{
    public const string BoardName = "board";

    public readonly string File;
    public readonly List<List<Token>> Settings = [];
    public readonly List<Grid> Grids = [];

    /// <summary>The unparsed definition of each symbol in the legend.</summary>
    public readonly Dictionary<char, List<Token>> Legend = [];

    public LevelSource(string file, string text)
    {
        File = file;
        string[] lines = text.ReplaceLineEndings("\n").Split('\n');
        for (int i = 0; i < lines.Length; i++)
        {
            List<Token> tokens = Cut(lines[i], i + 1);
            if (tokens.Count > 0) Take(tokens);
        }
    }

    public LevelTextException Error(Token at, string what) => new(File, at.Line, at.Column, what);

    void Take(List<Token> tokens)
    {
        Token first = tokens[0];
        // Rows are tested first, so a line with just one single-character token is a row too.
        if (tokens.TrueForAll(token => token.Text.Length == 1 && token.Text != ","))
        {
            // Rows before any heading belong to the board; a later "board:" heading then counts as
            // drawn twice.
            if (Grids.Count == 0) Grids.Add(new Grid(BoardName, first, []));
            Grids[^1].Rows.Add(tokens);
        }
        else if (tokens[^1].Text.EndsWith(':'))
        {
            // Both "ice box:" and "ice box :" give the name "ice box".
            string name = string.Join(' ', tokens.Select(token => token.Text)).TrimEnd(':', ' ');
            if (name.Length == 1) throw Error(first, $"write what '{name}' means, for example \"{name}: snow 2\"");
            if (Grids.Exists(grid => grid.Name == name)) throw Error(first, $"the picture '{name}' is drawn twice");
            if (!BoardPicture.OwnNames.Contains(name) && !Words.Elements.ContainsKey(name))
            {
                throw Error(first, $"unknown picture '{name}'; use {string.Join(", ", BoardPicture.OwnNames)} "
                    + $"or an element: {string.Join(", ", Words.Elements.Keys)}");
            }

            Grids.Add(new Grid(name, first, []));
        }
        else if (first.Text.Length > 1 && first.Text[1] == ':')
        {
            List<Token> meaning = tokens[1..];
            // In "s:snow 2" the meaning starts inside the first token, so "snow" is split off and
            // its column moves from 1 to 3.
            if (first.Text.Length > 2) meaning.Insert(0, first with { Text = first.Text[2..], Column = first.Column + 2 });
            if (!Legend.TryAdd(first.Text[0], meaning)) throw Error(first, $"'{first.Text[0]}' is already defined");
        }
        else if (LevelSettings.Readers.ContainsKey(first.Text))
        {
            Settings.Add(tokens);
        }
        else
        {
            // An unlisted word like "snwo" is reported as a setting, while "AAB" has no lower-case
            // letter and is reported as symbols without spaces. Find has a match here, because a
            // line without a comma or a longer token was already taken as a row.
            throw first.Text.Length > 1 && char.IsAsciiLetter(first.Text[0]) && first.Text.Any(char.IsAsciiLetterLower)
                ? Error(first, $"unknown setting '{first.Text}'; use {string.Join(", ", LevelSettings.Readers.Keys)}. "
                    + "The name of a picture ends with a colon, and the symbols of its rows need spaces between them")
                : Error(tokens.Find(token => token.Text is "," or { Length: > 1 }),
                    "put a space between the symbols of a row; to define a symbol, write a line like \"s: snow 2\"");
        }
    }

    /// <summary>Splits a line at whitespace and around commas, and drops everything after a hash.</summary>
    static List<Token> Cut(string line, int number)
    {
        List<Token> tokens = [];
        for (int i = 0; i < line.Length;)
        {
            // A hash counts only where a token would begin, so "a#b" stays one word.
            if (line[i] == '#') break;
            if (char.IsWhiteSpace(line[i]))
            {
                i++;
                continue;
            }

            // "A,B 2" becomes "A", ",", "B" and "2" at columns 1, 2, 3 and 5.
            int start = i++;
            if (line[start] != ',')
            {
                while (i < line.Length && !char.IsWhiteSpace(line[i]) && line[i] != ',') i++;
            }

            tokens.Add(new Token(line[start..i], number, start + 1));
        }

        return tokens;
    }
}
