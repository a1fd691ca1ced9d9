using Levels.Check;
using Levels.Soak;
using Levels.Text;

namespace MatchThree.Tests;

/// <summary>Every level of the game can be seen, played and finished.</summary>
public class ShippedLevelTests
{
    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Directory.GetFiles(Folder, "*.level").Length)];

    static string Folder => Path.Combine(AppContext.BaseDirectory, "ShippedLevels");

    [Theory]
    [MemberData(nameof(Levels))]
    public void A_level_is_sound(int number)
    {
        TestBoard.Reset();
        string file = Path.Combine(Folder, $"Level_{number}.level");
        string text = File.ReadAllText(file);
        Assert.Empty(LevelCheck.FindFaults(file, text));
        Assert.Null(new SoakRun(LevelText.ToJson(file, text), seed: number).Play());
    }

    [Theory]
    [InlineData("goals 5 line", "the goal Mission_EffectHorVer has no picture")]
    [InlineData("goals 5 A\nd: magic box 1", "Ele_MagicBox has no picture")]
    [InlineData("goals 5 A\nd: lamp 3", "Ele_Lamp has no picture for level 3")]
    [InlineData("goals 5 A\nseconds 60", "no page shows a clock; limit the moves")]
    [InlineData("goals none", "there is nothing to reach")]
    [InlineData("goals 5 A\nd: hole", "the first board offers no move")]
    public void A_fault_is_found(string lines, string fault)
    {
        TestBoard.Reset();
        string limit = lines.Contains("seconds") ? "" : "moves 9";
        string board = fault.EndsWith("no move") ? "d d d A B" : ". . . . . .\n. . . . . .\n. . . d . .\n. . . . . .";
        string legend = lines.Contains("d:") ? "" : "d: B";
        Assert.Contains(fault, LevelCheck.FindFaults("test", $"{limit}\ncolours A B C D\nstars 1 2 3\n{lines}\n{legend}\n{board}"));
    }
}
