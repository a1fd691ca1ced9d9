using System.Text.RegularExpressions;

namespace MatchThree.Tests;

/// <summary>Checks that the examples in the manual for level authors work exactly as written.</summary>
public partial class LevelManualTests
{
    static readonly string Manual = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "LevelManual.md"));

    [Fact]
    public void The_example_is_a_complete_level()
    {
        MatchDataPool level = TestBoard.Load(Manual.Split("```")[1]);
        Assert.Equal(22, level.RemainStep.Value);
        Assert.Equal(12, level.missionTargetList[Mission_Ice]);
    }

    [Fact]
    public void Every_line_of_the_table_can_be_used()
    {
        List<string> lines = [.. Samples().Matches(Manual).SelectMany(row => row.Value.Split('`').Where((_, i) => i % 2 == 1))];
        Assert.True(lines.Count >= 7);
        foreach (string line in lines) TestBoard.Load($". . .\n. . .\n{line}");
    }

    /// <summary>Matches the first column of the table rows that show settings. Those of pictures end with a colon.</summary>
    [GeneratedRegex(@"^\| `[a-z]+ [^|]*\|", RegexOptions.Multiline)]
    private static partial Regex Samples();
}
