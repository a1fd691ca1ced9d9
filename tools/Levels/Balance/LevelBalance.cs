using Levels.Text;

namespace Levels.Balance;

/// <summary>What many games say about a level: how many moves it needs, and what scores earn its stars.</summary>
sealed class LevelBalance
{
    /// <summary>Long enough for every level that can be won at all.</summary>
    const int RaceMoves = 200;

    /// <summary>Star scores are round numbers.</summary>
    const int ScoreStep = 500;

    readonly LevelCard card;
    readonly int[] movesToWin;

    LevelBalance(string file, LevelCard card, GameOutcome[] race)
    {
        File = file;
        this.card = card;
        movesToWin = [.. race.Select(game => game.IsWon ? game.Moves : int.MaxValue).Order()];
        Fault = race.FirstOrDefault(game => game.Fault != "").Fault ?? (movesToWin[0] == int.MaxValue ? $"nobody wins it in {RaceMoves} moves" : "");
        Moves = FindLimit(card.Wins / 100f);
    }

    public string File { get; }

    /// <summary>Why the level cannot ship; empty when it can.</summary>
    public string Fault { get; private set; }

    /// <summary>The move limit with which the level is won as often as it asks for.</summary>
    public int Moves { get; }

    public int[] Stars { get; private set; } = [];
    public float WinRate { get; private set; }

    /// <summary>Moves left over and score in the middle of all won games.</summary>
    public int MovesLeft { get; private set; }
    public int Score { get; private set; }

    /// <summary>How often the limit that stands in the file lets a player win.</summary>
    public float WinRateInFile => WinRateWith(card.Moves);

    public int MovesInFile => card.Moves;
    public int WinsWanted => card.Wins;
    public bool IsHard => card.IsHard;

    /// <summary>Plays every level without a limit first, and then, with other luck, with the limit that this suggests.</summary>
    public static List<LevelBalance> Measure(GameCrew crew, IReadOnlyList<string> files, int games)
    {
        LevelCard[] cards = [.. files.Select(file => LevelText.Read(file, System.IO.File.ReadAllText(file)))];
        List<LevelBalance> levels = [];
        GameOutcome[] races = crew.Play(Orders(files, games, _ => RaceMoves, isRace: true));
        for (int i = 0; i < files.Count; i++) levels.Add(new LevelBalance(files[i], cards[i], races[(i * games)..((i + 1) * games)]));

        List<LevelBalance> sound = levels.FindAll(level => level.Fault == "");
        GameOutcome[] outcomes = crew.Play(Orders([.. sound.Select(level => level.File)], games, i => sound[i].Moves, isRace: false));
        for (int i = 0; i < sound.Count; i++) sound[i].Take(outcomes[(i * games)..((i + 1) * games)]);
        return levels;
    }

    static List<GameOrder> Orders(IReadOnlyList<string> files, int games, Func<int, int> moves, bool isRace) =>
        [.. from i in Enumerable.Range(0, files.Count)
            from seed in Enumerable.Range(isRace ? 1 : games + 1, games)
            select new GameOrder(files[i], seed, moves(i), isRace)];

    float WinRateWith(int limit) => movesToWin.Count(moves => moves <= limit) / (float)movesToWin.Length;

    /// <summary>The limit whose win rate comes closest to the wanted one.</summary>
    int FindLimit(float wanted) => Enumerable.Range(1, RaceMoves).MinBy(limit => Math.Abs(WinRateWith(limit) - wanted));

    void Take(GameOutcome[] games)
    {
        Fault = games.FirstOrDefault(game => game.Fault != "").Fault ?? "";
        GameOutcome[] won = [.. games.Where(game => game.IsWon)];
        if (won.Length == 0)
        {
            Fault = "nobody wins it";
            return;
        }

        // Both rounds tell how often this limit is enough.
        WinRate = (WinRateWith(Moves) + won.Length / (float)games.Length) / 2;
        MovesLeft = Share([.. won.Select(game => Moves - game.Moves).Order()], 0.5f);
        int[] scores = [.. won.Select(game => game.Score).Order()];
        Score = Share(scores, 0.5f);

        // Easy levels give their stars away more easily too.
        float third = 0.9f - 0.6f * WinRate;
        Stars = [Round(Share(scores, 0.02f)), Round(Share(scores, third / 2)), Round(Share(scores, third))];
        for (int i = 1; i < Stars.Length; i++) Stars[i] = Math.Max(Stars[i], Stars[i - 1] + ScoreStep);
    }

    static int Round(int score) => Math.Max(ScoreStep, score / ScoreStep * ScoreStep);

    static int Share(int[] sorted, float share) => sorted[Math.Clamp((int)MathF.Ceiling(sorted.Length * share) - 1, 0, sorted.Length - 1)];
}
