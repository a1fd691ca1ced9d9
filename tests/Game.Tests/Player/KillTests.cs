using System.Diagnostics;

namespace Hedgerow.Tests;

/// <summary>Games that are killed while they save. HEDGEROW_KILLS asks for more of them than usual.</summary>
public sealed class KillTests
{
    const int Players = 8, UsualKills = 24;
    const int FirstChanges = 3, MostChanges = 10_000, LongestLife = 40, Levels = 20_000;

    [Fact]
    public async Task Whoever_is_killed_while_saving_finds_all_but_the_last_change()
    {
        int kills = int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_KILLS"), out int wanted) ? wanted : UsualKills;
        await Task.WhenAll(Enumerable.Range(0, Players).Select(_ => Task.Run(() => Play(kills / Players))));
    }

    /// <summary>The game that is killed: tells what it finds, then makes one change after the other and tells about each before it is made.</summary>
    internal static void Main(string[] args)
    {
        Device.HomeFolder = args[0];
        Log.Writer = static (_, _) => { };
        var world = new World(new HeadlessBackend());
        Node node = new("Player");
        node.Add<SDKManager>();
        node.Add<RecordManager>();
        UserDataManager player = node.Add<UserDataManager>();
        // A long save takes long to write.
        for (int id = 1; id <= Levels; id++) player.UserData.LevelDatas[id] = new LevelData { Id = id, StarCount = 3, Score = 50_000 };
        Console.WriteLine($"{player.UserData.Gold} {player.GetItemCount("Prop_5")}");
        for (int change = 0; change < MostChanges; change++)
        {
            Console.WriteLine(player.UserData.Gold + 1);
            player.ChangePropCount("Gold=1+Prop_5=1", ERecordSundryType.None, isBroadcastMessage: false);
            world.Step();
            FileHelper.FinishWriting();
        }
    }

    /// <summary>Kills one player again and again, and compares what each start finds with the last change that was told.</summary>
    static async Task Play(int kills)
    {
        string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
        int told = 0, difference = 0;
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
                else Assert.InRange(found[0], told - 1, told);
                Assert.Equal(difference, found[0] - found[1]);

                // The first changes are slow, and few of them save anything at a random moment.
                for (int change = 0; change < FirstChanges; change++) told = int.Parse(await game.StandardOutput.ReadLineAsync() ?? "");
                await Task.Delay(Random.Shared.Next(LongestLife));
                Assert.False(game.HasExited, "The game ended by itself");
            }
            finally
            {
                game.Kill();
            }
            string changes = await game.StandardOutput.ReadToEndAsync();
            if (changes.Length > 0) told = int.Parse(changes.Split('\n', StringSplitOptions.RemoveEmptyEntries)[^1]);
        }
        Assert.Empty(Directory.GetFiles(folder, "*.damaged*", SearchOption.AllDirectories));
        Directory.Delete(folder, recursive: true);
    }
}
