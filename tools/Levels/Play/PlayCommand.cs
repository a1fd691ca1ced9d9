/*
 * Run loads the level into a LevelGame, then repeats three steps: let the board come to rest,
 * print it, play the hinted move. The loop has no turn limit and ends with a result or a failure.
 * The exit code is 0 for a finished game, even a lost one, and 1 if a turn doesn't end or no move
 * can be made.
 */
using Levels.Check;
using Levels.Text;

namespace Levels.Play;

/// <summary>Plays a level by following the hints, and prints the board after each turn.</summary>
static class PlayCommand
{
    public static int Run(string file, ulong seed)
    {
        LevelInfo info = LevelCheck.Read(file);
        // Must be set before the game is created, because the constructor already loads and starts
        // the level.
        MatchLog.Receiver = message => Console.Error.WriteLine(PrintableText.Of(info.Locate(message, true).Message));
        using LevelGame game = new(info.Json, seed);
        for (int turn = 0; ; turn++)
        {
            if (!game.RunToWait()) return Fail($"turn {turn} does not end");
            Print(game, turn);
            // Tested after printing, so the final board is shown too.
            if (game.Result is { } result)
            {
                Console.WriteLine($"{(result.victory ? "won" : "lost")} with {result.finalScore} points and {result.getStar} stars");
                return 0;
            }

            if (!game.PlayHint()) return Fail("the game finds no legal move");
        }
    }

    static void Print(LevelGame game, int turn)
    {
        MatchDataPool level = game.Level;
        IEnumerable<string> goals = level.missionTargetList.Select(goal =>
            $"{goal.Key.ToString()["Mission_".Length..]} {level.missionProgressList[goal.Key]}/{goal.Value}");
        Console.WriteLine($"{(turn == 0 ? "start" : $"{turn}: {game.LastMove}")}   "
            + $"moves left {level.RemainStep}   score {level.CurrentScore}   {string.Join("   ", goals)}");
        Console.WriteLine(BoardText.Everything(level));
    }

    static int Fail(string what)
    {
        Console.Error.WriteLine(what);
        return 1;
    }
}
