using System.Diagnostics;

namespace Hedgerow.Tests;

/// <summary>Kills games while they are saving. HEDGEROW_KILLS sets how often.</summary>
public sealed class KillTests
{
    const int Players = 8, DefaultKills = 24;
    const int FirstChanges = 3, MaxChanges = 10_000, MaxSteps = 40, Levels = 20_000;

    [Fact]
    public async Task Killing_the_game_while_it_saves_loses_at_most_the_last_change()
    {
        int kills = int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_KILLS"), out int wanted) ? wanted : DefaultKills;
        await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => Task.Run(() => Play(kills / Players))));
    }

    /// <summary>The game to be killed. Prints what it has loaded, then makes one change after the other, and prints each before making it.</summary>
    internal static void Main(string[] args)
    {
        Device.HomeFolder = args[0];
        Log.Writer = static (_, _) => { };
        var world = new World(new HeadlessBackend());
        Node node = new("Player");
        node.Add<SDKManager>();
        node.Add<RecordManager>();
        UserDataManager player = node.Add<UserDataManager>();
        // A large save takes longer to write.
        for (int id = 1; id <= Levels; id++) player.UserData.LevelDatas[id] = new LevelData { Id = id, StarCount = 3, Score = 50_000 };
        Console.WriteLine($"{player.UserData.Gold} {player.GetItemCount("Prop_5")}");
        for (int change = 0; change < MaxChanges; change++)
        {
            Console.WriteLine(player.UserData.Gold + 1);
            player.ChangePropCount("Gold=1+Prop_5=1", ERecordSundryType.None, isBroadcastMessage: false);
            world.Step();
            FileHelper.FlushWrites();
        }
    }

    /// <summary>Kills the game of one player repeatedly, and compares what each start loads with the last change that was printed.</summary>
    static async Task Play(int kills)
    {
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        int reported = 0, difference = 0;
        for (int kill = 0; kill <= kills; kill++)
        {
            using Process game = Process.Start(new ProcessStartInfo("dotnet", [typeof(KillTests).Assembly.Location, folder])
            {
                RedirectStandardOutput = true,
            })!;
            try
            {
                int[] found = [.. (await game.StandardOutput.ReadLineAsync() ?? "").Split(' ').Select(int.Parse)];
                if (kill == 0) difference = found[0] - found[1];
                else Assert.InRange(found[0], reported - 1, reported);
                Assert.Equal(difference, found[0] - found[1]);

                // The first changes are slow, so a random moment would seldom fall into a save.
                for (int change = 0; change < FirstChanges; change++) reported = int.Parse(await game.StandardOutput.ReadLineAsync() ?? "");
                await Task.Delay(Random.Shared.Next(MaxSteps));
                Assert.False(game.HasExited, "The game ended by itself");
            }
            finally
            {
                game.Kill();
            }
            string changes = await game.StandardOutput.ReadToEndAsync();
            if (changes.Length > 0) reported = int.Parse(changes.Split('\n', StringSplitOptions.RemoveEmptyEntries)[^1]);
        }
        Assert.Empty(Directory.GetFiles(folder, "*.damaged*", SearchOption.AllDirectories));
        Directory.Delete(folder, recursive: true);
    }
}
