using Levels.Soak;
using Levels.Text;

namespace MatchThree.Tests;

/// <summary>Whole games over boards that hold every obstacle.
/// For more of them: dotnet run --project tools/Levels -- soak 200 tests/MatchThree.Tests/SoakLevels.</summary>
public class SoakTests
{
    const int Games = 4;

    public static TheoryData<string> LevelFiles => [.. Directory.EnumerateFiles(Folder, "*.level").Select(file => Path.GetFileName(file))];

    static string Folder => Path.Combine(AppContext.BaseDirectory, "SoakLevels");

    [Theory]
    [MemberData(nameof(LevelFiles))]
    public void Whatever_happens_the_board_stays_sound(string file)
    {
        TestBoard.Reset();
        string json = LevelText.ToJson(file, File.ReadAllText(Path.Combine(Folder, file)));
        for (int seed = 0; seed < Games; seed++) Assert.Null(new SoakRun(json, seed).Play());
    }
}
