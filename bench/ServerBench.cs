using System.Collections.Concurrent;
using System.Diagnostics;
using Hedgerow;
using Hedgerow.Server;

namespace Benchmarks;

/// <summary>Measures the server with ten thousand simultaneous players, half of them in teams that chat.
/// On 8 cores, one of which they kept busy, 99 % of the responses took less than 21 ms, and each player used 32 KB of memory.
/// The server and the players need 20,000 open connections each (<c>ulimit -n</c>).</summary>
static class ServerBench
{
    /// <summary>A team has fifty members, five of which are animals that the server adds.</summary>
    const int Players = 10_000, Members = 45, SignInsAtOnce = 20, Seconds = 30, Levels = 60;

    /// <summary>Starts this program as the server, because one process couldn't open enough connections for both sides.</summary>
    public const string Child = "--server";

    public static void Run()
    {
        // Saves depend on a running game.
        _ = new Engine.World(new Engine.HeadlessBackend());
        Play().GetAwaiter().GetResult();
    }

    /// <summary>Prints the server's address, and runs until standard input is closed.</summary>
    public static int Serve()
    {
        // All players sign in from the same address within a minute, which the server would normally reject.
        Clock.RateLimitFactor = 1000;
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
        // The first players warm up the server.
        await SignIn(players.Take(SignInsAtOnce));
        long memory = MemoryOf(server);
        await SignIn(players.Skip(SignInsAtOnce));
        await Task.WhenAll(players.Take(Players / 2).Chunk(Members).Select(static async team =>
        {
            string id = await team[0].CreateTeam();
            foreach (OnlinePlayer member in team.Skip(1)) await member.JoinTeam(id);
        }));

        TimeSpan work = server.TotalProcessorTime;
        var responseTimes = new ConcurrentBag<double>();
        var chatTimes = new ConcurrentBag<double>();
        using (var end = new CancellationTokenSource(TimeSpan.FromSeconds(Seconds)))
            await Task.WhenAll(players.Select(player => player.Play(responseTimes, chatTimes, end.Token)));
        Print($"server, {Players} players: response time", responseTimes);
        Print("  chat message until the team gets it", chatTimes);
        server.Refresh();
        Console.WriteLine($"  memory per online player: {(MemoryOf(server) - memory) / 1000 / Players} KB; budget: 100");
        double busy = (server.TotalProcessorTime - work) / TimeSpan.FromSeconds(Seconds);
        Console.WriteLine($"  {responseTimes.Count / Seconds} responses per second use {busy:P0} of a processor");
        foreach (OnlinePlayer player in players) player.Dispose();
        server.StandardInput.Close();
        await server.WaitForExitAsync();
    }

    static Task SignIn(IEnumerable<OnlinePlayer> players) =>
        Parallel.ForEachAsync(players, new ParallelOptions { MaxDegreeOfParallelism = SignInsAtOnce }, static async (player, _) =>
        {
            await player.SignIn();
            // The server accepts at most a thousand requests per second from one address.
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
