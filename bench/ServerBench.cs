using System.Collections.Concurrent;
using System.Diagnostics;
using Hedgerow;
using Hedgerow.Server;

namespace Benchmarks;

/// <summary>Measures the server with ten thousand simultaneous players, half of them in teams that chat.
/// On 8 cores, 99 % of the responses took less than 15 ms. The server kept one and a half processors busy, and each player used 50 KB of its memory.
/// The server and the players need 20,000 open connections each (<c>ulimit -n</c>).</summary>
static class ServerBench
{
    /// <summary>A team has fifty members, five of which are animals that the server adds.</summary>
    const int Players = 10_000, Members = 45, SignInsAtOnce = 20, Seconds = 30, Levels = 60;

    /// <summary>The memory that the players use during the measurement, in bytes.</summary>
    const long PlayingMemory = 2L << 30;

    /// <summary>Starts this program again, to play and measure.</summary>
    public const string Child = "--players";

    static readonly string Server = typeof(GameServer).Assembly.Location;

    /// <summary>Runs the players with the runtime settings of the server. With those of the game, they would collect garbage
    /// fifteen times per second, and measure their own pauses.</summary>
    public static void Run()
    {
        string settings = Path.ChangeExtension(Server, "runtimeconfig.json");
        using Process players = Process.Start("dotnet", ["exec", "--runtimeconfig", settings, typeof(ServerBench).Assembly.Location, Child]);
        players.WaitForExit();
        if (players.ExitCode != 0) throw new InvalidOperationException("The players couldn't finish the measurement");
    }

    public static async Task<int> Play()
    {
        // Saves depend on a running game.
        _ = new Engine.World(new Engine.HeadlessBackend());
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        // Through a proxy, each player can have a different address, as in a real crowd. One address may not send that much.
        using Process server = Process.Start(new ProcessStartInfo("dotnet", [Server, "http://127.0.0.1:0", folder, "--proxy", "127.0.0.1"])
        {
            RedirectStandardOutput = true,
        })!;
        try
        {
            await Measure(server, (await server.StandardOutput.ReadLineAsync())!.Split(' ')[^1]);
        }
        finally
        {
            server.Kill();
            await server.WaitForExitAsync();
            Directory.Delete(folder, recursive: true);
        }
        return 0;
    }

    static async Task Measure(Process server, string address)
    {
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

        // The players' own garbage collections would look like slow replies.
        if (!GC.TryStartNoGCRegion(PlayingMemory)) throw new InvalidOperationException("The players need two gigabytes of free memory");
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
    }

    static Task SignIn(IEnumerable<OnlinePlayer> players) =>
        Parallel.ForEachAsync(players, new ParallelOptions { MaxDegreeOfParallelism = SignInsAtOnce }, static async (player, _) => await player.SignIn());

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
