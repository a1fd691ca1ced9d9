using Levels.Check;
using Levels.Text;

namespace Levels.Balance;

/// <summary>Measures a level over many games: how many moves it needs, and which scores earn its stars.</summary>
sealed class LevelBalance
{
    /// <summary>A move limit that is enough for every level that can be won at all.</summary>
    public const int RaceMoves = 200;

    /// <summary>Games with fewer moves would feel too short.</summary>
    const int MinMoves = 15;

    /// <summary>Star scores are rounded to multiples of this.</summary>
    const int ScoreStep = 500;

    /// <summary>How far a measured win rate may be from the target.</summary>
    const float MaxDeviation = 0.035f;

    const int MinTries = 150;
    const float TriesTolerance = 0.016f;

    /// <summary>A player who follows all hints nearly always wins, so fewer games are enough to measure it.</summary>
    const int MinHinted = 60;
    const float HintedTolerance = 0.02f;

    readonly LevelInfo info;
    readonly int mostGames;
    readonly GameSeries race;

    /// <summary>Games with a realistic move limit, by that limit.</summary>
    readonly Dictionary<int, GameSeries> tries = [];

    LevelBalance(string file, int mostGames)
    {
        File = file;
        this.mostGames = mostGames;
        info = LevelCheck.Read(file);
        race = new GameSeries(new GameParameters(info, RaceMoves, Seed: 1, IsRace: true, IsCareless: true), MinTries, TriesTolerance);
    }

    public string File { get; }

    /// <summary>Why the level can't ship, or an empty string.</summary>
    public string Fault { get; private set; } = "";

    /// <summary>The move limit with which a careless player wins at the target rate.</summary>
    public int Moves { get; private set; }

    public int[] Stars { get; private set; } = [];

    /// <summary>The win rates with that limit: of a player who follows only every fourth hint, and of one who follows all.</summary>
    public float WinRate { get; private set; }
    public float HintedWinRate { get; private set; }

    /// <summary>The share of the careless player's turns that offered few matches.</summary>
    public float NarrowTurns { get; private set; }

    /// <summary>The medians of the moves left and the score, over all won games.</summary>
    public int MovesLeft { get; private set; }
    public int Score { get; private set; }

    /// <summary>The careless player's win rate with the move limit in the level file.</summary>
    public float WinRateInFile => tries[info.Moves].WinRate;

    public int MovesInFile => info.Moves;
    public int WinsWanted => info.Wins;
    public bool IsHard => info.IsHard;

    bool IsFair => info.Moves >= MinMoves && MissOf(WinRateInFile) <= MaxDeviation;

    /// <summary>
    /// Tests the limits in the level files first. For levels that miss their target, games without a limit show how much each move changes
    /// the win rate. That is only an estimate, because players play differently near the end, so each suggested limit is tested as well.
    /// </summary>
    public static List<LevelBalance> Measure(IEnumerable<string> files, int mostGames)
    {
        List<LevelBalance> levels = [.. files.Select(file => new LevelBalance(file, mostGames))];
        Try(levels, static level => level.info.Moves);

        List<LevelBalance> open = levels.FindAll(level => level.Fault == "" && !level.IsFair);
        ParallelGames.Play([.. open.Select(level => level.race)], mostGames);
        foreach (LevelBalance level in open) level.TakeRace();
        while ((open = open.FindAll(level => level.Fault == "" && !level.tries.ContainsKey(level.FindLimit()))).Count > 0)
            Try(open, static level => level.FindLimit());

        List<LevelBalance> sound = levels.FindAll(level => level.Fault == "");
        foreach (LevelBalance level in sound) level.Moves = level.IsFair ? level.info.Moves : level.BestTried();
        List<GameSeries> hinted = [.. sound.Select(level => level.Series(level.Moves, isCareless: false))];
        ParallelGames.Play(hinted, mostGames);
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

        ParallelGames.Play([.. levels.SelectMany(level => level.tries.Values)], levels[0].mostGames);
        foreach (LevelBalance level in levels) level.Fault = level.tries.Values.Select(series => series.Fault).FirstOrDefault(fault => fault != "", "");
    }

    /// <summary>Creates a series of games. All limits use the same seeds, so that they differ in nothing else.</summary>
    GameSeries Series(int limit, bool isCareless) => new(
        new GameParameters(info, limit, Seed: 1, IsRace: !isCareless, isCareless),
        isCareless ? MinTries : MinHinted,
        isCareless ? TriesTolerance : HintedTolerance);

    float MissOf(float rate) => Math.Abs(rate - info.Wins / 100f);

    int BestTried() => tries.Keys.Where(limit => limit >= MinMoves).Order().MinBy(limit => MissOf(tries[limit].WinRate));

    void TakeRace()
    {
        Fault = race.Fault;
        if (Fault == "" && race.WinRate == 0) Fault = $"no game was won in {RaceMoves} moves";
    }

    /// <summary>
    /// Returns the limit to try next: of those between the too short and the too long ones, the one with the best estimate. If there is
    /// none left, returns the best limit so far.
    /// </summary>
    int FindLimit()
    {
        int best = tries.Keys.MinBy(limit => MissOf(tries[limit].WinRate));
        int tooShort = tries.Keys.Where(limit => tries[limit].WinRate * 100 < info.Wins).Append(MinMoves - 1).Max();
        int tooLong = tries.Keys.Where(limit => tries[limit].WinRate * 100 >= info.Wins).Append(RaceMoves).Min();
        if (tooLong - tooShort <= 1 || (best >= MinMoves && MissOf(tries[best].WinRate) <= MaxDeviation)) return best;

        float ahead = tries[best].WinRate - race.WinRateWith(best);
        return Enumerable.Range(tooShort + 1, tooLong - tooShort - 1).MinBy(limit => MissOf(race.WinRateWith(limit) + ahead));
    }

    void Take(GameSeries tried, GameSeries hinted)
    {
        Fault = hinted.Fault;
        GameOutcome[] won = [.. tried.Outcomes.Where(game => game.IsWon)];
        if (won.Length == 0 && Fault == "") Fault = "no game was won";
        if (Fault != "") return;

        WinRate = tried.WinRate;
        HintedWinRate = hinted.WinRate;
        NarrowTurns = GameOutcome.NarrowShare(tried.Outcomes);
        MovesLeft = Share([.. won.Select(game => Moves - game.Moves).Order()], 0.5f);
        int[] scores = [.. won.Select(game => game.Score).Order()];
        Score = Share(scores, 0.5f);

        // Any win earns one star, the third requires a good game, and the scores must always differ.
        int best = Round(Share(scores, 0.75f));
        Stars = [Round(best * 0.4f), Round(best * 0.7f), best];
        for (int i = 1; i < Stars.Length; i++) Stars[i] = Math.Max(Stars[i], Stars[i - 1] + ScoreStep);
    }

    static int Round(float score) => Math.Max(1, (int)MathF.Round(score / ScoreStep)) * ScoreStep;

    static int Share(int[] sorted, float share) => sorted[Math.Clamp((int)MathF.Ceiling(sorted.Length * share) - 1, 0, sorted.Length - 1)];
}
