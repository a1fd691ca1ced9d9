/*
 * Runs the balancing command on a level file in a temporary folder and compares the file with what
 * was written. A winnable level must give exit code 0 and new numbers, an unwinnable one exit code
 * 1 and an untouched file.
 */
using Levels.Balance;

namespace MatchThree.Tests;

public sealed class BalanceTests : IDisposable
{
    /// <summary>
    /// Write puts the goal in place of GOAL. The comments and wide gaps are part of the test,
    /// because they must survive the rewrite.
    /// </summary>
    const string Level = """
        # Moves and stars are only guessed.
        moves   3   # too few
        goals   GOAL
        colours A B C D
        stars   1 2 3
        wins    70

        . . . . . .
        . . . . . .
        . . . . . .
        . . . . . .
        . . . . . .
        """;

    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void The_balancer_only_changes_the_numbers_of_a_level()
    {
        string file = Write("Level_7.level", "20 A");
        Assert.Equal(0, BalanceCommand.Run([file, "40", "--write"]));

        string[] before = Level.Replace("GOAL", "20 A").Split('\n');
        string[] after = File.ReadAllLines(file);
        int[] changed = [.. Enumerable.Range(0, before.Length).Where(i => before[i] != after[i])];
        Assert.Equal([1, 4], changed);
        Assert.Matches(@"^moves   \d+   # too few$", after[1]);
        // Splitting at single spaces yields "moves", two empty parts and then the number, hence
        // index 3.
        Assert.InRange(int.Parse(after[1].Split(' ')[3]), 4, 25);
        Assert.Contains(File.ReadAllLines(Path.Combine(folder, "balance.txt")), line => line.TrimStart().StartsWith("7 "));
    }

    [Fact]
    public void A_level_that_can_not_be_won_is_rejected()
    {
        string file = Write("Level_8.level", "9999 A");
        string before = File.ReadAllText(file);
        Assert.Equal(1, BalanceCommand.Run([file, "4", "--write"]));
        Assert.Equal(before, File.ReadAllText(file));
    }

    string Write(string name, string goal)
    {
        string file = Path.Combine(folder, name);
        File.WriteAllText(file, Level.Replace("GOAL", goal));
        return file;
    }
}
