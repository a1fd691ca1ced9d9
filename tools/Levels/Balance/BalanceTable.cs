namespace Levels.Balance;

/// <summary>Writes the balancer's results to a file beside the levels, so that designers can see the difficulty curve.</summary>
static class BalanceTable
{
    const string FileName = "balance.txt";

    const string Head = """
        # Difficulty of the levels, written by `Levels balance --write`. won: first tries won by a careless player, who follows only every
        # fourth hint; hints: by a player who follows all; few: turns that offer three matches or fewer; moves: the move limit;
        # left, score: median moves left and score of the games that the careless player won.
        # level  won    hints   few   moves  left  score   idea
        """;

    /// <summary>Updates the rows of these levels in the table of their folder. Other rows stay as they are.</summary>
    public static void Write(IEnumerable<LevelBalance> levels)
    {
        foreach (IGrouping<string, LevelBalance> folder in levels.GroupBy(level => Path.GetDirectoryName(Path.GetFullPath(level.File))!))
        {
            string path = Path.Combine(folder.Key, FileName);
            SortedDictionary<int, string> rows = [];
            foreach (string line in File.Exists(path) ? File.ReadAllLines(path) : [])
            {
                if (NumberOf(line.TrimStart().Split(' ')[0]) is { } number) rows[number] = line;
            }

            foreach (LevelBalance level in folder)
            {
                if (NumberOf(Path.GetFileNameWithoutExtension(level.File).Split('_')[^1]) is { } number) rows[number] = Row(number, level);
            }

            File.WriteAllLines(path, [Head, .. rows.Values]);
        }
    }

    static int? NumberOf(string text) => int.TryParse(text, out int number) ? number : null;

    static string Row(int number, LevelBalance level) =>
        $"{number,7}  {level.WinRate,4:P0}   {level.HintedWinRate,4:P0}   {level.NarrowTurns,4:P0}  {level.Moves,5}  {level.MovesLeft,4}  {level.Score,6}  "
            + $"{(level.IsHard ? "hard: " : "")}{IdeaOf(level.File)}";

    /// <summary>Returns the first line of a level, a comment that describes its idea.</summary>
    static string IdeaOf(string file) => File.ReadLines(file).First().TrimStart('#', ' ');
}
