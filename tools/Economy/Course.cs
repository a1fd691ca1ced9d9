using System.Text.RegularExpressions;

namespace Economy;

/// <summary>The levels as they play: how likely each is won, and which are hard. After the last one the latest chapters begin again, since new ones will come.</summary>
sealed partial class Course
{
    const int LatestLevels = 40;

    readonly List<(double Won, bool IsHard)> levels = [];

    /// <param name="file">What the balancer has found.</param>
    public Course(string file)
    {
        foreach (Match line in Line().Matches(File.ReadAllText(file))) levels.Add((double.Parse(line.Groups[1].Value) / 100, line.Groups[2].Length > 0));
    }

    public (double Won, bool IsHard) this[int level] => level <= levels.Count ? levels[level - 1] : levels[levels.Count - LatestLevels + (level - levels.Count - 1) % LatestLevels];

    [GeneratedRegex(@"^ *\d+ +(\d+) %.*?(hard:|$)", RegexOptions.Multiline)]
    private static partial Regex Line();
}
