using Levels.Text;

namespace Levels.Balance;

/// <summary>What many games say about a level: how many moves it needs, and what scores earn its stars.</summary>
sealed class LevelBalance
{
    /// <summary>Long enough for every level that can be won at all.</summary>
    public const int RaceMoves = 200;

    /// <summary>A game with fewer moves is over before it has begun.</summary>
    const int FewestMoves = 15;

    /// <summary>Star scores are round numbers.</summary>
    const int ScoreStep = 500;

    // The share of games by which a measured win rate may miss the real one. Two series tell the careless player's rate together.
    const float MostTolerance = 0.035f;
    const float HintedTolerance = 0.05f;

    readonly LevelCard card;
    readonly GameSeries race;
    GameSeries? tries;
    GameSeries? hinted;

    LevelBalance(string file)
    {
        File = file;
        card = LevelText.Read(file, System.IO.File.ReadAllText(file));
        race = new GameSeries(new GameOrder(card, RaceMoves, Seed: 1, IsRace: true, IsCareless: true), Tolerance, FindLimit);
    }

    public string File { get; }

    /// <summary>Why the level cannot ship; empty when it can.</summary>
    public string Fault { get; private set; } = "";

    /// <summary>The move limit with which a careless player wins the level as often as it asks for.</summary>
    public int Moves { get; private set; }

    public int[] Stars { get; private set; } = [];

    /// <summary>How often players win with that limit: one who makes every second move at random, and one who follows the hints.</summary>
    public float WinRate { get; private set; }
    public float HintedWinRate { get; private set; }

    /// <summary>Moves left over and score in the middle of all won games.</summary>
    public int MovesLeft { get; private set; }
    public int Score { get; private set; }

    /// <summary>How often the limit that stands in the file lets a careless player win.</summary>
    public float WinRateInFile => race.WinRateWith(card.Moves);

    /// <summary>Where hardly anybody is to lose, it takes more games to see who does.</summary>
    float Tolerance => Math.Min(MostTolerance, (100 - card.Wins) / 200f);

    public int MovesInFile => card.Moves;
    public int WinsWanted => card.Wins;
    public bool IsHard => card.IsHard;

    /// <summary>Plays every level without a limit first, and then, with other luck, with the limit that this suggests.</summary>
    public static List<LevelBalance> Measure(IEnumerable<string> files, int mostGames)
    {
        List<LevelBalance> levels = [.. files.Select(file => new LevelBalance(file))];
        GameCrew.Play([.. levels.Select(level => level.race)], mostGames);
        foreach (LevelBalance level in levels) level.TakeRace(mostGames);

        List<LevelBalance> sound = levels.FindAll(level => level.Fault == "");
        GameCrew.Play([.. sound.Select(level => level.tries!), .. sound.Select(level => level.hinted!)], mostGames);
        foreach (LevelBalance level in sound) level.TakeTries();
        return levels;
    }

    /// <summary>The limit that stands in the file if it plays as wanted, otherwise the one that comes closest.</summary>
    int FindLimit(GameSeries games)
    {
        bool isFair = card.Moves >= FewestMoves && MissOf(card.Moves) <= Tolerance;
        return isFair ? card.Moves : Enumerable.Range(FewestMoves, RaceMoves - FewestMoves).MinBy(MissOf);

        float MissOf(int limit) => Math.Abs(games.WinRateWith(limit) - (card.Wins / 100f));
    }

    void TakeRace(int mostGames)
    {
        Fault = race.Fault;
        if (Fault == "" && race.WinRateWith(RaceMoves) == 0) Fault = $"nobody wins it in {RaceMoves} moves";
        Moves = FindLimit(race);
        tries = new GameSeries(new GameOrder(card, Moves, Seed: mostGames + 1, IsRace: false, IsCareless: true), Tolerance);
        hinted = new GameSeries(new GameOrder(card, Moves, Seed: mostGames + 1, IsRace: true, IsCareless: false), HintedTolerance);
    }

    void TakeTries()
    {
        Fault = tries!.Fault + hinted!.Fault;
        GameOutcome[] won = [.. tries.Outcomes.Where(game => game.IsWon)];
        if (won.Length == 0 && Fault == "") Fault = "nobody wins it";
        if (Fault != "") return;

        // Both rounds tell how often this limit is enough.
        WinRate = (race.WinRateWith(Moves) + tries.WinRateWith(Moves)) / 2;
        HintedWinRate = hinted.WinRateWith(Moves);
        MovesLeft = Share([.. won.Select(game => Moves - game.Moves).Order()], 0.5f);
        int[] scores = [.. won.Select(game => game.Score).Order()];
        Score = Share(scores, 0.5f);

        // A win gives one star; the third wants a good game, and the marks never touch.
        int best = Round(Share(scores, 0.75f));
        Stars = [Round(best * 0.4f), Round(best * 0.7f), best];
        for (int i = 1; i < Stars.Length; i++) Stars[i] = Math.Max(Stars[i], Stars[i - 1] + ScoreStep);
    }

    static int Round(float score) => Math.Max(1, (int)MathF.Round(score / ScoreStep)) * ScoreStep;

    static int Share(int[] sorted, float share) => sorted[Math.Clamp((int)MathF.Ceiling(sorted.Length * share) - 1, 0, sorted.Length - 1)];
}
