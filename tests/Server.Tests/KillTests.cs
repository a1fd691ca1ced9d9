using System.Diagnostics;
using System.Text.Json.Nodes;
using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Servers that are killed while players save. HEDGEROW_KILLS asks for more of them than usual.</summary>
public sealed class KillTests
{
    const int Players = 6, UsualKills = 6, LongestLife = 150;

    [Fact]
    public async Task A_save_that_was_confirmed_outlives_a_killed_server()
    {
        int kills = int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_KILLS"), out int wanted) ? wanted : UsualKills;
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        int[] confirmed = new int[Players];
        for (int kill = 0; kill <= kills; kill++)
        {
            using Process server = Start(folder);
            string routerUrl = (await server.StandardOutput.ReadLineAsync())!.Split(' ')[^1];
            Task[] players = [.. Enumerable.Range(0, Players).Select(player => Play(player, new TestClient(routerUrl, $"machine {player}")))];
            // The first answers are slow.
            int[] before = [.. confirmed];
            while (confirmed.Zip(before).Any(pair => pair.First == pair.Second) && !players.Any(player => player.IsCompleted)) await Task.Delay(1);
            await Task.Delay(Random.Shared.Next(LongestLife));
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
                // The last one may have been kept without a word.
                Assert.InRange(found, confirmed[player], confirmed[player] + 1);
                for (int gold = found + 1; await machine.Upload($$"""{"Gold":{{gold}}}""") == 0; gold++) confirmed[player] = gold;
            }
            catch (HttpRequestException)
            {
                // The server is gone, or has enough of this player.
            }
        }
    }

    [Fact]
    public async Task A_server_ends_in_order_when_it_is_asked_to()
    {
        // Windows has no such question.
        if (OperatingSystem.IsWindows()) return;
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        using Process server = Start(folder);
        await server.StandardOutput.ReadLineAsync();
        // Small systems have no program of that name, but every shell knows the word.
        Process.Start("sh", ["-c", $"kill {server.Id}"]).Dispose();
        Task end = server.WaitForExitAsync();
        bool hasEnded = await Task.WhenAny(end, Task.Delay(TimeSpan.FromSeconds(20))) == end;
        if (!hasEnded) server.Kill();
        Assert.True(hasEnded);
        Assert.Equal(0, server.ExitCode);
        Assert.False(File.Exists(Path.Combine(folder, "players.db-wal")));
        Directory.Delete(folder, recursive: true);
    }

    static Process Start(string folder) =>
        Process.Start(new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "http://127.0.0.1:0", folder]) { RedirectStandardOutput = true })!;
}
