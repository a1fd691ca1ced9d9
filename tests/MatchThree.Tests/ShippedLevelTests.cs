/*
 * Checks the level files that are copied next to the test assembly. One test runs the level check
 * and a simulated game on every file; others look at the course, the first 100 levels, as a whole:
 * when obstacles appear, how long games are, how difficulty rises and whether outlines repeat. The
 * last tests feed faulty level texts to LevelCheck and compare its messages. Tests that load
 * levels into the game call TestBoard.Reset first, because the game keeps shared state.
 */
using System.Text.RegularExpressions;
using Levels.Check;
using Levels.Soak;
using Levels.Text;

namespace MatchThree.Tests;

/// <summary>Checks that every level of the game can be displayed, played and finished.</summary>
public class ShippedLevelTests
{
    /// <summary>
    /// Counts the files and assumes that they are numbered from 1 without a gap; a missing number
    /// makes its test fail when the file is opened.
    /// </summary>
    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Directory.GetFiles(Folder, "*.level").Length)];

    /// <summary>The number of levels within which a new kind of obstacle must appear again.</summary>
    const int SoonAgain = 4;

    /// <summary>
    /// Must stay in ascending order, because a garden is found as the first entry that is not below
    /// the level number. The last entry is also the length of the course.
    /// </summary>
    static readonly int[] LastOfGarden = [15, 30, 45, 60, 80, 100];

    /// <summary>Elements that players don't see as obstacles, or that only occur together with another one.</summary>
    static readonly MyElement[] NoKinds =
    [
        Ele_Hole, Ele_Empty, Ele_PiecesCreate, Ele_RoadLine, Ele_Horizontal, Ele_Vectical, Ele_Bomb, Ele_Fish, Ele_Color,
        Ele_Honey, Ele_CollectOut, Ele_CollectB, Ele_Transmit_Out, Ele_RandomBearPos,
    ];

    /// <summary>The levels that build on one another. Levels added after them only have to be playable themselves.</summary>
    static IEnumerable<(int Number, LevelInfo Info)> Course =>
        Enumerable.Range(1, LastOfGarden[^1]).Select(number => (number, LevelText.Read(FileOf(number), File.ReadAllText(FileOf(number)))));

    static string Folder => Path.Combine(AppContext.BaseDirectory, "ShippedLevels");

    static string FileOf(int number) => Path.Combine(Folder, $"Level_{number}.level");

    /// <summary>
    /// Takes the lines after "board:" up to the first empty line. A level file therefore needs that
    /// empty line, or the next section would count as part of the picture.
    /// </summary>
    static string PictureOf(int number) =>
        string.Join('\n', File.ReadLines(FileOf(number)).SkipWhile(line => line != "board:").Skip(1).TakeWhile(line => line != ""));

    static IEnumerable<MyElement> KindsOf(LevelInfo info)
    {
        Dictionary<MyElement, int> elements = [];
        // The game's own loader fills the dictionary; its keys are the elements that occur in the
        // level.
        GameDirector.getInstance().loadElementTypeWithData(info.Json, elements);
        return elements.Keys.Except(NoKinds);
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void Every_level_passes_the_check(int number)
    {
        TestBoard.Reset();
        string file = FileOf(number);
        string text = File.ReadAllText(file);
        // FindFaults returns warnings as well as errors, so a shipped level may have neither.
        Assert.Empty(LevelCheck.FindFaults(file, text));
        // Play returns null if the game ran without a problem. Using the level number as seed
        // makes a failure repeatable.
        Assert.Null(new SoakRun(LevelText.ToJson(file, text), seed: number).Play());
    }

    /// <summary>A player meets one new kind of obstacle at a time, never in a hard level, and meets it again soon.</summary>
    [Fact]
    public void New_obstacles_are_introduced_one_by_one_and_return_within_four_levels()
    {
        TestBoard.Reset();
        // Course reads and parses its files anew at each enumeration, so the result is kept in a
        // list. Grouping preserves the level order, which makes the first entry of a group the
        // level that introduces the kind.
        var kinds = (from level in Course from kind in KindsOf(level.Info) group level by kind).ToList();
        Assert.Empty(from kind in kinds
                     group kind.Key by kind.First() into first
                     where first.Count() > (first.Key.Info.IsHard ? 0 : 1)
                     select $"level {first.Key.Number} brings {string.Join(" and ", first)}");
        // A kind introduced in level 10 must return by level 14. Kinds that first appear after
        // level 96 are exempt, as their span would go beyond the course.
        Assert.Empty(from kind in kinds
                     let soon = kind.First().Number + SoonAgain
                     where soon <= LastOfGarden[^1] && !kind.Skip(1).Any(level => level.Number <= soon)
                     select $"{kind.Key} is not seen again until level {soon}");
    }

    [Fact]
    public void Games_are_short_and_star_scores_are_well_spaced()
    {
        // The first two star scores are measured against the third: if that is 10000, they must
        // lie within 3500 to 4500 and 6500 to 7500.
        Assert.Empty(from level in Course
                     let stars = level.Info.Stars
                     let shares = (First: stars[0] / (float)stars[2], Second: stars[1] / (float)stars[2])
                     where level.Info.Moves is < 15 or > 25 || shares.First is < 0.35f or > 0.45f || shares.Second is < 0.65f or > 0.75f
                     select $"level {level.Number}: {level.Info.Moves} moves, stars {string.Join(' ', stars)}");
    }

    /// <summary>A careless player wins less often in each garden than in the one before.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_difficulty_rises_up_to_the_last_level_but_one(bool isHard)
    {
        var levels = Course.Where(level => level.Info.IsHard == isHard).ToList();
        // FindIndex turns a level number into a garden: 31 is above 15 and 30 but not above 45, so
        // its index is 2. The groups come in course order, so the averages do too.
        double[] wins = [.. from level in levels
                            group level.Info.Wins by Array.FindIndex(LastOfGarden, last => level.Number <= last) into garden
                            select garden.Average()];
        // Distinct makes the fall strict: 0.6, 0.5, 0.5 would shrink to two values and differ from
        // the three in wins.
        Assert.Equal(wins.Distinct().OrderDescending(), wins);
        if (isHard) Assert.Equal(99, levels.MinBy(level => level.Info.Wins).Number);
    }

    [Fact]
    public void No_outline_is_repeated_within_ten_levels()
    {
        // Turns everything but white space and holes into x, so "A . - s" becomes "x x - x" and
        // boards are compared by shape alone.
        string[] outlines = [.. Course.Select(level => Regex.Replace(PictureOf(level.Number), @"[^\s-]", "x"))];
        // Array indexes start at 0, hence the + 1 in the message. Levels 1 and 10 must differ,
        // while 1 and 11 may be alike.
        Assert.Empty(from second in Enumerable.Range(0, outlines.Length)
                     from first in Enumerable.Range(0, second)
                     where second - first < 10 && outlines[first] == outlines[second]
                     select $"levels {first + 1} and {second + 1}");
    }

    /// <summary>Most of these are found when the game is built, too.</summary>
    [Theory]
    [InlineData("goals 5 line", "(4,1): error: the goal 'line' has no picture")]
    [InlineData("goals 5 A\nd: end", "(1,1): error: 'end' has no picture")]
    [InlineData("goals 5 A\nd: lamp 3", "(9,7): error: 'lamp' has level 3; pictures only go up to 2")]
    [InlineData("goals 1 chocolate\nd: chocolate 2", "(9,7): error: 'chocolate' has level 2; pictures only go up to 1")]
    [InlineData("goals 5 A\nice:\n. . . . . .\n. . 3 . . .\n. . . . . .\n. . . . . .", "(7,5): error: 'ice' has level 3; pictures only go up to 2")]
    [InlineData("goals 5 A\ne: drill 1 bottom A 5 1\ndrill:\n. . . . . .\n. . . . . .\n. . . . . .\n. . e . . .",
        "(10,5): error: 'drill' extends beyond the board")]
    [InlineData("goals 5 A\nd: hole\nconveyor:\n. . . . . .\n. . . . . .\n. . > < . .\n. . . . . .",
        "(9,7): warning: 'conveyor' is outside the cells of the board")]
    [InlineData("goals 5 A\nseconds 60", "(1,1): error: time limits are not supported; limit the moves")]
    [InlineData("goals none", "(1,1): error: the level has no goals")]
    [InlineData("goals 5 F", "(4,1): warning: the goal 'F' needs items that the level neither contains nor drops")]
    [InlineData("goals 2 snow\nd: snow", "(4,7): error: the level contains only 1 snow")]
    [InlineData("goals 0 A", "(4,7): error: a goal needs at least 1")]
    [InlineData("goals 5 A\nodds 0 A, 0 B", "(5,1): error: weights must be 0 or more, and at least one above 0")]
    [InlineData("goals 5 A\nflow:\n. . . . . .\n. > v . . .\n. ^ < . . .\n. . . . . .", "(13,3): error: the flow of the board forms a loop")]
    [InlineData("goals 5 A\nd: hole", "(1,1): error: the first board has no legal move")]
    [InlineData("goals 9999 A", "(1,1): error: no game was won in 200 moves")]
    public void The_check_finds_faults(string lines, string fault)
    {
        TestBoard.Reset();
        string limit = lines.Contains("seconds") ? "" : "moves 9";
        string board = fault.EndsWith("no legal move") ? "d d d A B" : ". . . . . .\n. . . . . .\n. . . d . .\n. . . . . .";
        string legend = lines.Contains("d:") ? "" : "d: B";
        // The message must match in full, position included, but other faults may be reported
        // beside it.
        Assert.Contains($"test{fault}", LevelCheck.FindFaults("test", $"{limit}\ncolours A B C D\nstars 1 2 3\n{lines}\nboard:\n{board}\n{legend}")
            .Select(static found => found.Message));
    }

    [Fact]
    public void A_board_that_does_not_fit_on_the_screen_needs_parts()
    {
        TestBoard.Reset();
        const string level = "moves 9\ncolours A B C D\nstars 1 2 3\ngoals 5 A\n";
        string board = "board:" + string.Concat(Enumerable.Repeat("\n. . . . . . . . . .", 4));
        // Sections of nine columns centred on columns 4 and 5 cover 0 to 8 and 1 to 9, together
        // the whole width of ten.
        string parts = "\nfocus:\n. . . . . . . . . .\n. . . . 1 2 . . . .\n. . . . . . . . . .\n. . . . . . . . . .";
        Assert.StartsWith("test(5,1): error: only 9 × 9 cells fit on the screen", Assert.Single(FaultsOf(level + board)).Message);
        Assert.Empty(FaultsOf(level + board + parts));

        static List<LevelTextException> FaultsOf(string text) => LevelCheck.FindBoardFaults(LevelText.Read("test", text));
    }
}
