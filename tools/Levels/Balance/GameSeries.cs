namespace Levels.Balance;

/// <summary>Games of one kind that a level is played with, one after another with other luck.</summary>
/// <param name="fewestGames">Too few games can all be won by chance.</param>
/// <param name="tolerance">The standard error that the win rate may have.</param>
sealed class GameSeries(GameOrder first, int fewestGames, float tolerance)
{
    public List<GameOutcome> Outcomes { get; } = [];

    /// <summary>The first reason why a game could not be played; empty when all could.</summary>
    public string Fault => Outcomes.Find(game => game.Fault != "").Fault ?? "";

    public float WinRate => WinRateWith(first.Moves);

    public IEnumerable<GameOrder> Next(int count) =>
        Enumerable.Range(first.Seed + Outcomes.Count, count).Select(seed => first with { Seed = seed });

    public float WinRateWith(int moves) => Outcomes.Count(game => game.IsWon && game.Moves <= moves) / (float)Outcomes.Count;

    /// <summary>More games would hardly change the win rate.</summary>
    public bool IsKnown(int mostGames)
    {
        if (Outcomes.Count >= mostGames || Fault != "") return true;
        return Outcomes.Count >= fewestGames && MathF.Sqrt(WinRate * (1 - WinRate) / Outcomes.Count) < tolerance;
    }
}
