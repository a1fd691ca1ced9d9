/*
 * Plays simulated games on the boards in SoakLevels to find states that the single rule tests
 * don't reach. One test leaves the checking to SoakRun, with several seeds per board. The other
 * steps a LevelGame frame by frame and compares the game's own search for matches with a plain
 * scan of the visible section. Fixed seeds make a failure repeatable.
 */
using Levels.Play;
using Levels.Soak;
using Levels.Text;

namespace MatchThree.Tests;

/// <summary>Plays whole games on boards that together contain every obstacle.
/// To play more of them: dotnet run --project tools/Levels -- soak 200 tests/MatchThree.Tests/SoakLevels.</summary>
public class SoakTests
{
    const int Games = 4;

    public static TheoryData<string> LevelFiles => [.. Directory.EnumerateFiles(Folder, "*.level").Select(file => Path.GetFileName(file))];

    static string Folder => Path.Combine(AppContext.BaseDirectory, "SoakLevels");

    [Theory]
    [MemberData(nameof(LevelFiles))]
    public void The_board_stays_valid_whatever_happens(string file)
    {
        string json = Load(file);
        for (int seed = 0; seed < Games; seed++) Assert.Null(new SoakRun(json, seed).Play());
    }

    /// <summary>The rules look for matches only where something has changed. This test checks the whole board after every frame.</summary>
    [Theory]
    [MemberData(nameof(LevelFiles))]
    public void No_match_is_overlooked(string file)
    {
        using LevelGame game = new(Load(file), seed: 1);
        Random chance = new(1);
        while (!game.IsOver)
        {
            if (game.IsWaiting) Assert.True(game.PlayCarelessly(chance));
            game.Frame();
            // The time is on both sides so that a failure shows when it happened.
            Assert.Equal((game.Time, IsAnyChainThere(game)), (game.Time, game.Director.getMatchControl().isExistCouldMatchs()));
        }
    }

    static string Load(string file)
    {
        // Must come before the conversion and the game, so that settings of an earlier test don't
        // carry over.
        TestBoard.Reset();
        return LevelText.ToJson(file, File.ReadAllText(Path.Combine(Folder, file)));
    }

    static bool IsAnyChainThere(LevelGame game)
    {
        BoardRange zone = game.Level.Zone;
        for (int column = zone.StartColumn; column <= zone.EndColumn; column++)
        {
            for (int row = zone.StartRow; row <= zone.EndRow; row++)
            {
                PiecesType colour = ColourAt(column, row);
                // Without this, three cells in a row with no matchable piece would count as a
                // chain.
                if (colour == PiecesType_None) continue;
                // Looking right and up is enough, because the scan also reaches the lower left
                // cell of any row, column or two by two square.
                bool right = ColourAt(column + 1, row) == colour, above = ColourAt(column, row + 1) == colour;
                if (right && (ColourAt(column + 2, row) == colour || (above && ColourAt(column + 1, row + 1) == colour))) return true;
                if (above && ColourAt(column, row + 2) == colour) return true;
            }
        }

        return false;

        // The zone is tested first, since column + 2 or row + 2 may lie outside the array.
        PiecesType ColourAt(int column, int row) =>
            zone.Contains(column, row) && game.Level._chessBoard[column, row] is { } pieces
                && game.Director.getMatchControl().piecesCouldMatchByNormal(pieces, Cof_NormalMatchWaitDrop) ? pieces.PiecesType : PiecesType_None;
    }
}
