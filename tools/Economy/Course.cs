using System.Text.RegularExpressions;

namespace Economy;

/// <summary>The levels with the chance of winning each, and whether it is hard.
/// After the last level, the latest gardens repeat.</summary>
sealed partial class Course
{
    const int RepeatedLevels = 70;

    readonly List<(double Careless, double Careful, bool IsHard)> levels = [];

    /// <param name="file">The output of the level balancer.</param>
    public Course(string file)
    {
        foreach (Match line in Line().Matches(File.ReadAllText(file)))
            levels.Add((Share(line, 1), Share(line, 2), line.Groups[3].Length > 0));
    }

    /// <param name="skill">From 0 for a careless player to 1 for one who follows the hints.</param>
    public (double Won, bool IsHard) Level(int number, double skill)
    {
        int index = number <= levels.Count ? number - 1 : levels.Count - RepeatedLevels + (number - levels.Count - 1) % RepeatedLevels;
        (double careless, double careful, bool isHard) = levels[index];
        return (careless + skill * (careful - careless), isHard);
    }

    static double Share(Match line, int group) => double.Parse(line.Groups[group].Value) / 100;

    [GeneratedRegex(@"^ *\d+ +(\d+) % +(\d+) %.*?(hard:|$)", RegexOptions.Multiline)]
    private static partial Regex Line();
}
