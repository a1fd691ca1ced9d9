/*
 * Answers each line of standard input with one line on standard output, and stops when the input
 * ends. Each order gets a freshly read level and a new game, which alternates between running
 * until the board waits and playing a hint. An unreadable level or a stuck board becomes an
 * outcome with a fault, so the loop goes on to the next order.
 */
using System.Text.Json.Nodes;
using Levels.Play;
using Levels.Text;

namespace Levels.Balance;

/// <summary>Plays the games that it is told on its input, one after another, and answers how each one went.</summary>
static class GameWorker
{
    /// <summary>
    /// Counted in game.Time and anew for each turn, so it doesn't limit the whole game.
    /// </summary>
    const float MaxSeconds = 60;

    public static int Run()
    {
        ShippedTuning.Apply();
        MatchLog.Receiver = _ => { };
        while (Console.ReadLine() is { } line) Console.WriteLine(Play(GameOrder.Parse(line)).Line);
        return 0;
    }

    public static GameOutcome Play(GameOrder order)
    {
        try
        {
            LevelCard card = LevelText.Read(order.File, File.ReadAllText(order.File));
            using LevelGame game = new(WithMoves(card.Json, order.Moves), (ulong)order.Seed);
            if (card.Skill is { } skill) game.Director.increaseSkill(skill.Type, skill.Colour, skill.Count);
            return Play(game, order.IsRace);
        }
        catch (Exception error) when (error is LevelTextException or InvalidDataException or IOException)
        {
            return new GameOutcome(false, 0, 0, error.Message);
        }
    }

    static GameOutcome Play(LevelGame game, bool isRace)
    {
        while (true)
        {
            if (!RunOn(game, isRace)) return Outcome("the board does not come to rest");
            // RunOn also returns true when the game has ended, so this must be ruled out before
            // asking for a hint.
            if (game.IsOver || IsRaceOver(game, isRace)) return Outcome();
            if (!game.PlayHint()) return Outcome("there is no move");
        }

        GameOutcome Outcome(string fault = "") =>
            new(game.Director.allMissionHadComplete, game.Level.MoveStep.Value, game.Level.CurrentScore.Value, fault);
    }

    /// <summary>Runs until there is something to decide. False when that takes longer than any turn should.</summary>
    static bool RunOn(LevelGame game, bool isRace)
    {
        for (float end = game.Time + MaxSeconds; game.Time < end; game.Frame())
        {
            if (game.IsWaiting || game.IsOver || IsRaceOver(game, isRace)) return true;
        }

        return false;
    }

    /// <summary>
    /// Without isRace, reaching the goals doesn't stop the game; it runs on until IsOver.
    /// </summary>
    static bool IsRaceOver(LevelGame game, bool isRace) => isRace && game.Director.allMissionHadComplete;

    static string WithMoves(string json, int moves)
    {
        JsonNode level = JsonNode.Parse(json)!;
        // Only the second entry changes: with 30 moves, a limit of 25 there becomes 30.
        level["missionLimit"]![1] = moves;
        return level.ToJsonString();
    }
}
