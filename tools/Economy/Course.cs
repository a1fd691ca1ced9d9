using System.Text.RegularExpressions;

namespace Economy;

/// <summary>The levels as they play: how likely each is won, and which are hard.
/// After the last one the two latest gardens begin again, where no level counts as hard.</summary>
sealed partial class Course
{
    const int LatestLevels = 40;

    readonly List<(double Careless, double Careful, bool IsHard)> levels = [];

    /// <param name="file">What the balancer has found.</param>
    public Course(string file)
    {
        foreach (Match line in Line().Matches(File.ReadAllText(file)))
            levels.Add((Share(line, 1), Share(line, 2), line.Groups[3].Length > 0));
    }

    /// <param name="skill">From 0 for who plays carelessly to 1 for who follows the hints.</param>
    public (double Won, bool IsHard) Level(int number, double skill)
    {
        bool isAgain = number > levels.Count;
        (double careless, double careful, bool isHard) =
            levels[isAgain ? levels.Count - LatestLevels + (number - levels.Count - 1) % LatestLevels : number - 1];
        return (careless + skill * (careful - careless), isHard && !isAgain);
    }

    static double Share(Match line, int group) => double.Parse(line.Groups[group].Value) / 100;

    [GeneratedRegex(@"^ *\d+ +(\d+) % +(\d+) %.*?(hard:|$)", RegexOptions.Multiline)]
    private static partial Regex Line();
}
