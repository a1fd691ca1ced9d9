using System.Collections.Concurrent;
using System.Diagnostics;
using Hedgerow;
using Hedgerow.Server;

namespace Benchmarks;

/// <summary>What the game's server holds: ten thousand players at once, half of them in teams that talk.
/// On 8 cores, of which they kept one busy, 99 of 100 answers came within 21 ms, and each player took 32 KB of memory.
/// Server and players need 20,000 open lines each (<c>ulimit -n</c>).</summary>
static class ServerBench
{
    /// <summary>A team has fifty members: five animals of the garden come to each.</summary>
    const int Players = 10_000, Members = 45, SignInsAtOnce = 20, Seconds = 30, Levels = 60;

    /// <summary>Starts this program as the server: together they would have too many lines open for one.</summary>
    public const string Child = "--server";

    public static void Run()
    {
        // A save asks the running game what belongs to it.
        _ = new Engine.World(new Engine.HeadlessBackend());
        Play().GetAwaiter().GetResult();
    }

    /// <summary>Tells its address, and serves until nobody writes to it any more.</summary>
    public static int Serve()
    {
        // All players come from one address within a minute.
        Clock.Haste = 1000;
        ServerLog.Receiver = Console.Error.WriteLine;
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        GameServer server = GameServer.Start(folder).GetAwaiter().GetResult();
        Console.WriteLine(server.RouterUrl);
        Console.In.ReadToEnd();
        server.DisposeAsync().AsTask().Wait();
        Directory.Delete(folder, recursive: true);
        return 0;
    }

    static async Task Play()
    {
        using Process server = Process.Start(new ProcessStartInfo("dotnet", [typeof(ServerBench).Assembly.Location, Child])
        {
            RedirectStandardInput = true, RedirectStandardOutput = true,
        })!;
        string address = (await server.StandardOutput.ReadLineAsync())!;
        string archive = JsonHelper.SerializeObject(new UserData
        {
            MaxPassLevelId = Levels,
            LevelDatas = Enumerable.Range(1, Levels).ToDictionary(id => id, id => new LevelData { Id = id, StarCount = 3, Score = 50_000 }),
        });
        OnlinePlayer[] players = [.. Enumerable.Range(0, Players).Select(number => new OnlinePlayer(address, number, archive))];
        // The first ones wake the server up.
        await SignIn(players.Take(SignInsAtOnce));
        long memory = MemoryOf(server);
        await SignIn(players.Skip(SignInsAtOnce));
        await Task.WhenAll(players.Take(Players / 2).Chunk(Members).Select(static async team =>
        {
            string id = await team[0].Found();
            foreach (OnlinePlayer member in team.Skip(1)) await member.Join(id);
        }));

        TimeSpan work = server.TotalProcessorTime;
        var answers = new ConcurrentBag<double>();
        var lines = new ConcurrentBag<double>();
        using (var end = new CancellationTokenSource(TimeSpan.FromSeconds(Seconds)))
            await Task.WhenAll(players.Select(player => player.Play(answers, lines, end.Token)));
        Print($"server, {Players} players: an answer", answers);
        Print("  a line until the team hears it", lines);
        server.Refresh();
        Console.WriteLine($"  a player online takes {(MemoryOf(server) - memory) / 1000 / Players} KB; the budget is 100");
        double busy = (server.TotalProcessorTime - work) / TimeSpan.FromSeconds(Seconds);
        Console.WriteLine($"  {answers.Count / Seconds} answers a second keep {busy:P0} of a processor busy");
        foreach (OnlinePlayer player in players) player.Dispose();
        server.StandardInput.Close();
        await server.WaitForExitAsync();
    }

    static Task SignIn(IEnumerable<OnlinePlayer> players) =>
        Parallel.ForEachAsync(players, new ParallelOptions { MaxDegreeOfParallelism = SignInsAtOnce }, static async (player, _) =>
        {
            await player.SignIn();
            // The server lets one address ask a thousand times a second.
            await Task.Delay(100, CancellationToken.None);
        });

    static long MemoryOf(Process server)
    {
        server.Refresh();
        return server.WorkingSet64;
    }

    static void Print(string name, IEnumerable<double> times)
    {
        var row = new Row(name, "50");
        foreach (double time in times) row.Add(time, 0);
        row.Print();
    }
}
