using System.Diagnostics;
using System.Text.Json.Nodes;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Kills servers while players are saving. HEDGEROW_KILLS sets how often.</summary>
public sealed class KillTests
{
    const int Players = 6, DefaultKills = 6, MaxSteps = 150;

    [Fact]
    public async Task A_confirmed_save_survives_a_killed_server()
    {
        int kills = int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_KILLS"), out int wanted) ? wanted : DefaultKills;
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        int[] confirmed = new int[Players];
        for (int kill = 0; kill <= kills; kill++)
        {
            using Process server = Start(folder);
            string routerUrl = (await server.StandardOutput.ReadLineAsync())!.Split(' ')[^1];
            Task[] players = [.. Enumerable.Range(0, Players).Select(player => Play(player, new TestClient(routerUrl, $"machine {player}")))];
            // Wait for the first replies, which are slow.
            int[] before = [.. confirmed];
            while (confirmed.Zip(before).Any(pair => pair.First == pair.Second) && !players.Any(player => player.IsCompleted)) await Task.Delay(1);
            await Task.Delay(Random.Shared.Next(MaxSteps));
            server.Kill();
            await Task.WhenAll(players);
        }
        Assert.All(confirmed, count => Assert.True(count > kills));
        Directory.Delete(folder, recursive: true);

        async Task Play(int player, TestClient machine)
        {
            try
            {
                string archive = (await machine.Login()).archive!;
                int found = archive.Length == 0 ? 0 : (int)JsonNode.Parse(archive)!["Gold"]!;
                // The last save may have been stored without a confirmation.
                Assert.InRange(found, confirmed[player], confirmed[player] + 1);
                for (int gold = found + 1; await machine.Upload($$"""{"Gold":{{gold}}}""") == 0; gold++) confirmed[player] = gold;
            }
            catch (HttpRequestException)
            {
                // The server was killed, or rejects this player for sending too many requests.
            }
        }
    }

    [Fact]
    public async Task A_server_shuts_down_cleanly_on_request()
    {
        // Windows has no such signal.
        if (OperatingSystem.IsWindows()) return;
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        using Process server = Start(folder);
        await server.StandardOutput.ReadLineAsync();
        // Minimal systems may lack the program, but every shell has the command built in.
        Process.Start("sh", ["-c", $"kill {server.Id}"]).Dispose();
        Task end = server.WaitForExitAsync();
        bool hasEnded = await Task.WhenAny(end, Task.Delay(TestClient.MaxWaiting)) == end;
        if (!hasEnded) server.Kill();
        Assert.True(hasEnded);
        Assert.Equal(0, server.ExitCode);
        Assert.False(File.Exists(Path.Combine(folder, "players.db-wal")));
        Directory.Delete(folder, recursive: true);
    }

    static Process Start(string folder) =>
        Process.Start(new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "http://127.0.0.1:0", folder]) { RedirectStandardOutput = true })!;
}
