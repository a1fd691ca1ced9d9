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

    /// <summary>The share of games by which a measured win rate may miss the wanted one.</summary>
    const float MostMiss = 0.035f;

    const int FewestTries = 150;
    const float TriesTolerance = 0.016f;

    /// <summary>Who follows all hints wins nearly always, and fewer games are enough to show it.</summary>
    const int FewestHinted = 60;
    const float HintedTolerance = 0.02f;

    readonly LevelCard card;
    readonly int mostGames;
    readonly GameSeries race;

    /// <summary>Real games, by the limit that they had.</summary>
    readonly Dictionary<int, GameSeries> tries = [];

    LevelBalance(string file, int mostGames)
    {
        File = file;
        this.mostGames = mostGames;
        card = LevelText.Read(file, System.IO.File.ReadAllText(file));
        race = new GameSeries(new GameOrder(card, RaceMoves, Seed: 1, IsRace: true, IsCareless: true), FewestTries, TriesTolerance);
    }

    public string File { get; }

    /// <summary>Why the level cannot ship; empty when it can.</summary>
    public string Fault { get; private set; } = "";

    /// <summary>The move limit with which a careless player wins the level as often as it asks for.</summary>
    public int Moves { get; private set; }

    public int[] Stars { get; private set; } = [];

    /// <summary>How often players win with that limit: one who follows only every fourth hint, and one who follows all.</summary>
    public float WinRate { get; private set; }
    public float HintedWinRate { get; private set; }

    /// <summary>The share of the careless player's turns that offered few matches.</summary>
    public float NarrowTurns { get; private set; }

    /// <summary>Moves left over and score in the middle of all won games.</summary>
    public int MovesLeft { get; private set; }
    public int Score { get; private set; }

    /// <summary>How often the limit that stands in the file lets a careless player win.</summary>
    public float WinRateInFile => tries[card.Moves].WinRate;

    public int MovesInFile => card.Moves;
    public int WinsWanted => card.Wins;
    public bool IsHard => card.IsHard;

    bool IsFair => card.Moves >= FewestMoves && MissOf(WinRateInFile) <= MostMiss;

    /// <summary>
    /// Tries the limits that stand in the files. For those that don't play as wanted, games without a limit tell how much a move more or
    /// less brings; but players who see the end coming play otherwise, so what this suggests is tried as well.
    /// </summary>
    public static List<LevelBalance> Measure(IEnumerable<string> files, int mostGames)
    {
        List<LevelBalance> levels = [.. files.Select(file => new LevelBalance(file, mostGames))];
        Try(levels, static level => level.card.Moves);

        List<LevelBalance> open = levels.FindAll(level => level.Fault == "" && !level.IsFair);
        GameCrew.Play([.. open.Select(level => level.race)], mostGames);
        foreach (LevelBalance level in open) level.TakeRace();
        while ((open = open.FindAll(level => level.Fault == "" && !level.tries.ContainsKey(level.FindLimit()))).Count > 0)
            Try(open, static level => level.FindLimit());

        List<LevelBalance> sound = levels.FindAll(level => level.Fault == "");
        foreach (LevelBalance level in sound) level.Moves = level.IsFair ? level.card.Moves : level.BestTried();
        List<GameSeries> hinted = [.. sound.Select(level => level.Series(level.Moves, isCareless: false))];
        GameCrew.Play(hinted, mostGames);
        for (int i = 0; i < sound.Count; i++) sound[i].Take(sound[i].tries[sound[i].Moves], hinted[i]);
        return levels;
    }

    static void Try(List<LevelBalance> levels, Func<LevelBalance, int> limitOf)
    {
        foreach (LevelBalance level in levels)
        {
            int limit = limitOf(level);
            level.tries[limit] = level.Series(limit, isCareless: true);
        }

        GameCrew.Play([.. levels.SelectMany(level => level.tries.Values)], levels[0].mostGames);
        foreach (LevelBalance level in levels) level.Fault = level.tries.Values.Select(series => series.Fault).FirstOrDefault(fault => fault != "", "");
    }

    /// <summary>The luck is the same for every limit, so that they differ by nothing else.</summary>
    GameSeries Series(int limit, bool isCareless) => new(
        new GameOrder(card, limit, Seed: 1, IsRace: !isCareless, isCareless),
        isCareless ? FewestTries : FewestHinted,
        isCareless ? TriesTolerance : HintedTolerance);

    float MissOf(float rate) => Math.Abs(rate - card.Wins / 100f);

    int BestTried() => tries.Keys.Where(limit => limit >= FewestMoves).Order().MinBy(limit => MissOf(tries[limit].WinRate));

    void TakeRace()
    {
        Fault = race.Fault;
        if (Fault == "" && race.WinRate == 0) Fault = $"nobody wins it in {RaceMoves} moves";
    }

    /// <summary>
    /// The limit to try next: between those that were too short and too long, the one that should come closest. When there is none, the
    /// best one so far.
    /// </summary>
    int FindLimit()
    {
        int best = tries.Keys.MinBy(limit => MissOf(tries[limit].WinRate));
        int tooShort = tries.Keys.Where(limit => tries[limit].WinRate * 100 < card.Wins).Append(FewestMoves - 1).Max();
        int tooLong = tries.Keys.Where(limit => tries[limit].WinRate * 100 >= card.Wins).Append(RaceMoves).Min();
        if (tooLong - tooShort <= 1 || (best >= FewestMoves && MissOf(tries[best].WinRate) <= MostMiss)) return best;

        float ahead = tries[best].WinRate - race.WinRateWith(best);
        return Enumerable.Range(tooShort + 1, tooLong - tooShort - 1).MinBy(limit => MissOf(race.WinRateWith(limit) + ahead));
    }

    void Take(GameSeries tried, GameSeries hinted)
    {
        Fault = hinted.Fault;
        GameOutcome[] won = [.. tried.Outcomes.Where(game => game.IsWon)];
        if (won.Length == 0 && Fault == "") Fault = "nobody wins it";
        if (Fault != "") return;

        WinRate = tried.WinRate;
        HintedWinRate = hinted.WinRate;
        NarrowTurns = GameOutcome.NarrowShare(tried.Outcomes);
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
