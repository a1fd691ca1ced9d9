namespace Levels.Balance;

/// <summary>The results of the balancer beside the levels, so that the next designer sees the curve.</summary>
static class BalanceTable
{
    const string FileName = "balance.txt";

    const string Head = """
        # How the levels play, as `Levels balance --write` found them: first tries won by a careless player, who follows only every
        # fourth hint, and by one who follows all; turns that offer three matches or fewer; the move limit; moves left and score in the
        # middle of all games that the first won.
        # level  won    hints   few   moves  left  score   idea
        """;

    /// <summary>Puts the levels into the table of their folder; the rows of others stay.</summary>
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

    /// <summary>Every level opens with a remark on what it is about.</summary>
    static string IdeaOf(string file) => File.ReadLines(file).First().TrimStart('#', ' ');
}
