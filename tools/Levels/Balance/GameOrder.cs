using Levels.Play;
using Levels.Text;

namespace Levels.Balance;

/// <summary>One game to play.</summary>
/// <param name="Moves">The move limit in place of the level's own.</param>
/// <param name="IsRace">Ends the game with its goals, without the show that follows.</param>
/// <param name="IsCareless">The player makes every second move at random, not as the game would hint.</param>
sealed record GameOrder(LevelCard Card, int Moves, int Seed, bool IsRace, bool IsCareless)
{
    const float LongestTurn = 60;

    public GameOutcome Play()
    {
        using LevelGame game = new(Card.Json, (ulong)Seed);
        game.Director.increaseStep(Moves - game.Director.getRemainStep());
        if (Card.Skill is { } skill) game.Director.increaseSkill(skill.Type, skill.Colour, skill.Count);

        Random chance = new(Seed);
        while (true)
        {
            if (!RunOn(game)) return Outcome("the board does not come to rest");
            if (game.IsOver || IsRaceOver(game)) return Outcome();
            if (!(IsCareless ? game.PlayCarelessly(chance) : game.PlayHint())) return Outcome("there is no move");
        }

        GameOutcome Outcome(string fault = "") =>
            new(game.Director.allMissionHadComplete, game.Level.MoveStep.Value, game.Level.CurrentScore.Value, fault);
    }

    /// <summary>Runs until there is something to decide. False when that takes longer than any turn should.</summary>
    bool RunOn(LevelGame game)
    {
        for (float end = game.Time + LongestTurn; game.Time < end; game.Frame())
        {
            if (game.IsWaiting || game.IsOver || IsRaceOver(game)) return true;
        }

        return false;
    }

    bool IsRaceOver(LevelGame game) => IsRace && game.Director.allMissionHadComplete;
}

/// <summary>How a game went.</summary>
/// <param name="Moves">The moves that the player made.</param>
/// <param name="Fault">Why the game could not be played; empty when it could.</param>
readonly record struct GameOutcome(bool IsWon, int Moves, int Score, string Fault);
