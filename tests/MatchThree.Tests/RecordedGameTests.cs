using Levels.Play;
using Levels.Text;

namespace MatchThree.Tests;

/// <summary>
/// Replays a whole game. All its random numbers come from one sequence, so any change to a draw, to the order of draws or to the
/// timing changes the numbers at the end. If that is intended, replace them with the new ones.
/// </summary>
public class RecordedGameTests
{
    const int Moves = 30;

    const string Level = """
        moves 40
        goals 900 A
        colours A B C D E
        stars 1000000 2000000 3000000
        drops 2 liquorice every 4-8, 1 walnut every 6-9 levels 60 30 10

        board:
          . . . . . . . .
          . . . - - . . .
          . . . . . . . .
          s . . . . . . s
          . . h . . h . .
          . . . . . . . .
          . f . . . . f .
          . . . . . . . .

        ice:
          . . . . . . . .
          . . . . . . . .
          . . . 1 1 . . .
          . . 1 2 2 1 . .
          . . 1 2 2 1 . .
          . . . 1 1 . . .
          . . . . . . . .
          . . . . . . . .

        s: snow 2
        h: honey 1
        f: fly 1
        """;

    [Fact]
    public void A_recorded_game_ends_with_the_same_numbers()
    {
        TestBoard.Reset();
        using LevelGame game = new(LevelText.ToJson("recorded", Level));
        for (int i = 0; i < Moves; i++)
        {
            Assert.True(game.RunToWait());
            Assert.True(game.PlayHint());
        }

        Assert.True(game.RunToWait());
        int frames = (int)MathF.Round(game.Time / LevelGame.FrameTime);
        Assert.Equal((50390, 3020, 75), (game.Director.getCurrentScore(), frames, game.Level.missionProgressList[Mission_ColorA]));
    }
}
