using Levels.Play;
using Levels.Text;

namespace Levels.Balance;

/// <summary>One game to play.</summary>
/// <param name="Moves">The move limit in place of the level's own.</param>
/// <param name="IsRace">Ends the game with its goals, without the show that follows.</param>
/// <param name="IsCareless">The player follows only every fourth hint, and makes all other moves at random.</param>
sealed record GameOrder(LevelCard Card, int Moves, int Seed, bool IsRace, bool IsCareless)
{
    /// <summary>Seconds after which players lose their patience.</summary>
    public const float LongTurn = 20;

    /// <summary>With so few matches to choose from, a player searches instead of thinking.</summary>
    public const int FewMatches = 3;

    /// <summary>Longer than any turn should take.</summary>
    const float TooLong = 60;

    public GameOutcome Play()
    {
        int longTurns = 0;
        int narrowTurns = 0;
        using LevelGame game = new(Card.Json, (ulong)Seed);
        game.Director.increaseStep(Moves - game.Director.getRemainStep());
        if (Card.Skill is { } skill) game.Director.increaseSkill(skill.Type, skill.Colour, skill.Count);

        Random chance = new(Seed);
        while (true)
        {
            float start = game.Time;
            if (!RunOn(game)) return Outcome("the board does not come to rest");
            if (!game.Director.allMissionHadComplete && game.Time - start > LongTurn) longTurns++;
            if (game.IsOver || IsRaceOver(game)) return Outcome();
            if (game.Matches <= FewMatches) narrowTurns++;
            if (!(IsCareless ? game.PlayCarelessly(chance) : game.PlayHint())) return Outcome("there is no move");
        }

        GameOutcome Outcome(string fault = "") =>
            new(game.Director.allMissionHadComplete, game.Level.MoveStep.Value, game.Level.CurrentScore.Value, longTurns, narrowTurns, fault);
    }

    /// <summary>Runs until there is something to decide. False when there never is.</summary>
    bool RunOn(LevelGame game)
    {
        for (float end = game.Time + TooLong; game.Time < end; game.Frame())
        {
            if (game.IsWaiting || game.IsOver || IsRaceOver(game)) return true;
        }

        return false;
    }

    bool IsRaceOver(LevelGame game) => IsRace && game.Director.allMissionHadComplete;
}

/// <summary>How a game went.</summary>
/// <param name="Moves">The moves that the player made.</param>
/// <param name="LongTurns">The turns that took longer than <see cref="GameOrder.LongTurn"/>.</param>
/// <param name="NarrowTurns">The turns that offered no more than <see cref="GameOrder.FewMatches"/>.</param>
/// <param name="Fault">Why the game could not be played; empty when it could.</param>
readonly record struct GameOutcome(bool IsWon, int Moves, int Score, int LongTurns, int NarrowTurns, string Fault)
{
    /// <summary>The share of all turns that offered few matches.</summary>
    public static float NarrowShare(IReadOnlyCollection<GameOutcome> games) =>
        games.Sum(static game => game.NarrowTurns) / (float)Math.Max(1, games.Sum(static game => game.Moves));
}
