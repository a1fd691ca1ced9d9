using System.Diagnostics;

namespace Levels.Balance;

/// <summary>Plays many games at once. The rules keep one board a process, so every player is a process of its own.</summary>
sealed class GameCrew : IDisposable
{
    readonly Process[] workers = [.. Enumerable.Range(0, Environment.ProcessorCount).Select(_ => Hire())];

    /// <summary>The outcomes stand in the order of the games.</summary>
    public GameOutcome[] Play(IReadOnlyList<GameOrder> orders)
    {
        GameOutcome[] outcomes = new GameOutcome[orders.Count];
        int next = -1;
        Thread[] threads = [.. workers.Select(worker => new Thread(() =>
        {
            for (int i; (i = Interlocked.Increment(ref next)) < orders.Count;) outcomes[i] = Play(worker, orders[i]);
        }))];
        foreach (Thread thread in threads) thread.Start();
        foreach (Thread thread in threads) thread.Join();
        return outcomes;
    }

    public void Dispose()
    {
        foreach (Process worker in workers)
        {
            worker.StandardInput.Close();
            worker.WaitForExit();
            worker.Dispose();
        }
    }

    static GameOutcome Play(Process worker, GameOrder order)
    {
        worker.StandardInput.WriteLine(order.Line);
        return worker.StandardOutput.ReadLine() is { } line
            ? GameOutcome.Parse(line)
            : new GameOutcome(false, 0, 0, $"the player of game {order.Seed} has crashed");
    }

    static Process Hire() => Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Levels"), "work")
    {
        RedirectStandardInput = true,
        RedirectStandardOutput = true,
    })!;
}
