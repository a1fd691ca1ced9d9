namespace Levels.Balance;

/// <summary>Plays many games at once, each player on a thread and a board of its own.</summary>
static class GameCrew
{
    /// <summary>Between two rounds, every series of games looks whether it knows enough.</summary>
    const int RoundSize = 30;

    /// <summary>Plays every series until its win rate is known well enough, or until it has the most games that it may take.</summary>
    public static void Play(IReadOnlyList<GameSeries> series, int mostGames)
    {
        while (true)
        {
            List<(GameSeries Series, GameOrder Order)> round =
                [.. from one in series where !one.IsKnown(mostGames)
                    from order in one.Next(Math.Min(RoundSize, mostGames - one.Outcomes.Count)) select (one, order)];
            if (round.Count == 0) return;

            GameOutcome[] outcomes = Play([.. round.Select(game => game.Order)]);
            for (int i = 0; i < outcomes.Length; i++) round[i].Series.Outcomes.Add(outcomes[i]);
        }
    }

    /// <summary>The outcomes stand in the order of the games.</summary>
    static GameOutcome[] Play(GameOrder[] orders)
    {
        GameOutcome[] outcomes = new GameOutcome[orders.Length];
        int next = -1;
        Thread[] players = [.. Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(() =>
        {
            RulesContext.UseOwn();
            for (int i; (i = Interlocked.Increment(ref next)) < orders.Length;) outcomes[i] = PlayOne(orders[i]);
        }))];
        foreach (Thread player in players) player.Start();
        foreach (Thread player in players) player.Join();
        return outcomes;
    }

    static GameOutcome PlayOne(GameOrder order)
    {
        try
        {
            return order.Play();
        }
        catch (Exception error)
        {
            return new GameOutcome(false, 0, 0, 0, 0, $"game {order.Seed} has crashed: {error.Message}");
        }
    }
}
