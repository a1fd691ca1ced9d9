using Levels.Play;
using Levels.Text;

namespace Levels.Balance;

/// <summary>The parameters of one simulated game.</summary>
/// <param name="Moves">The move limit, which replaces the level's own.</param>
/// <param name="IsRace">Whether the game ends as soon as its goals are reached, without the final bonus.</param>
/// <param name="IsCareless">Whether the player follows only every fourth hint and makes all other moves at random.</param>
sealed record GameParameters(LevelInfo Info, int Moves, int Seed, bool IsRace, bool IsCareless)
{
    /// <summary>Turns longer than this, in seconds, make players impatient.</summary>
    public const float LongTurn = 20;

    /// <summary>With this many matches or fewer, players search for a move instead of choosing one.</summary>
    public const int FewMatches = 3;

    public GameOutcome Play()
    {
        int longTurns = 0;
        int narrowTurns = 0;
        using LevelGame game = new(Info.Json, (ulong)Seed);
        game.Director.increaseStep(Moves - game.Director.getRemainStep());
        if (Info.Skill is { } skill) game.Director.increaseSkill(skill.Type, skill.Colour, skill.Count);

        Random chance = new(Seed);
        while (true)
        {
            float start = game.Time;
            if (!game.RunToWait(IsRace)) return Outcome("the board does not stop moving");
            if (!game.Director.allMissionHadComplete && game.Time - start > LongTurn) longTurns++;
            if (game.IsOver || (IsRace && game.Director.allMissionHadComplete)) return Outcome();
            if (game.Matches <= FewMatches) narrowTurns++;
            if (!(IsCareless ? game.PlayCarelessly(chance) : game.PlayHint())) return Outcome("there is no legal move");
        }

        GameOutcome Outcome(string fault = "") =>
            new(game.Director.allMissionHadComplete, game.Level.MoveStep.Value, game.Level.CurrentScore.Value, longTurns, narrowTurns, fault);
    }
}

/// <summary>The outcome of a game.</summary>
/// <param name="Moves">The number of moves that the player made.</param>
/// <param name="LongTurns">The number of turns that took longer than <see cref="GameParameters.LongTurn"/>.</param>
/// <param name="NarrowTurns">The number of turns that offered no more than <see cref="GameParameters.FewMatches"/>.</param>
/// <param name="Fault">Why the game could not be played, or an empty string.</param>
readonly record struct GameOutcome(bool IsWon, int Moves, int Score, int LongTurns, int NarrowTurns, string Fault)
{
    /// <summary>The share of all turns that offered few matches.</summary>
    public static float NarrowShare(IReadOnlyCollection<GameOutcome> games) =>
        games.Sum(static game => game.NarrowTurns) / (float)Math.Max(1, games.Sum(static game => game.Moves));
}
