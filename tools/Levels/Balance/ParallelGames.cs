namespace Levels.Balance;

/// <summary>Plays many games in parallel, one thread and board per processor.</summary>
static class ParallelGames
{
    /// <summary>The number of games in a series between two checks of whether its win rate is accurate enough.</summary>
    const int RoundSize = 30;

    /// <summary>Plays each series until its win rate is accurate enough, or until it reaches the maximum number of games.</summary>
    public static void Play(IReadOnlyList<GameSeries> series, int mostGames)
    {
        while (true)
        {
            List<(GameSeries Series, GameParameters Game)> round =
                [.. from one in series where !one.IsKnown(mostGames)
                    from game in one.Next(Math.Min(RoundSize, mostGames - one.Outcomes.Count)) select (one, game)];
            if (round.Count == 0) return;

            GameOutcome[] outcomes = Play([.. round.Select(one => one.Game)]);
            for (int i = 0; i < outcomes.Length; i++) round[i].Series.Outcomes.Add(outcomes[i]);
        }
    }

    /// <summary>Plays games and returns their outcomes in the same order.</summary>
    static GameOutcome[] Play(GameParameters[] games)
    {
        GameOutcome[] outcomes = new GameOutcome[games.Length];
        int next = -1;
        Thread[] players = [.. Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(() =>
        {
            RulesContext.UseSeparateContext();
            for (int i; (i = Interlocked.Increment(ref next)) < games.Length;) outcomes[i] = PlayOne(games[i]);
        }))];
        foreach (Thread player in players) player.Start();
        foreach (Thread player in players) player.Join();
        return outcomes;
    }

    static GameOutcome PlayOne(GameParameters game)
    {
        try
        {
            return game.Play();
        }
        catch (Exception error)
        {
            return new GameOutcome(false, 0, 0, 0, 0, $"game {game.Seed} crashed: {error.Message}");
        }
    }
}
