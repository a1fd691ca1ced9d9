namespace Levels.Balance;

/// <summary>Games with the same parameters but different random seeds.</summary>
/// <param name="fewestGames">The minimum number of games: a few could all be won by chance.</param>
/// <param name="tolerance">The acceptable standard error of the win rate.</param>
sealed class GameSeries(GameParameters first, int fewestGames, float tolerance)
{
    public List<GameOutcome> Outcomes { get; } = [];

    /// <summary>The first reason why a game could not be played, or an empty string.</summary>
    public string Fault => Outcomes.Find(game => game.Fault != "").Fault ?? "";

    public float WinRate => WinRateWith(first.Moves);

    public IEnumerable<GameParameters> Next(int count) =>
        Enumerable.Range(first.Seed + Outcomes.Count, count).Select(seed => first with { Seed = seed });

    public float WinRateWith(int moves) => Outcomes.Count(game => game.IsWon && game.Moves <= moves) / (float)Outcomes.Count;

    /// <summary>Whether the win rate is accurate enough, or no more games can be played.</summary>
    public bool IsKnown(int mostGames)
    {
        if (Outcomes.Count >= mostGames || Fault != "") return true;
        return Outcomes.Count >= fewestGames && MathF.Sqrt(WinRate * (1 - WinRate) / Outcomes.Count) < tolerance;
    }
}
