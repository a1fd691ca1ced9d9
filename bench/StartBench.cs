using System.Diagnostics;
using Engine;
using Hedgerow;
using MatchThree;
using PictureTool;

namespace Benchmarks;

/// <summary>Measures how long a new player waits for the launch picture, for the first level and for the first move.</summary>
static class StartBench
{
    public const string Child = "--start";
    const int Starts = 7;

    public static void Run()
    {
        Row launch = new("start to the launch picture", "700"), level = new("start to the first level", "2000"), move = new("  its curtain and goals shown");
        for (int i = 0; i < Starts; i++)
        {
            // A cold start through the dotnet command, as for a real player.
            var start = new ProcessStartInfo("dotnet", [typeof(StartBench).Assembly.Location, Child, DateTime.UtcNow.Ticks.ToString()])
            {
                RedirectStandardOutput = true,
            };
            using Process game = Process.Start(start)!;
            string[] lines = game.StandardOutput.ReadToEnd().Split('\n');
            game.WaitForExit();
            foreach ((string name, Row row) in ((string, Row)[])[("launch", launch), ("level", level), ("move", move)])
                if (lines.FirstOrDefault(line => line.StartsWith(name)) is { } found) row.Add(double.Parse(found.Split(' ')[1]), 0);
        }
        foreach (Row row in (Row[])[launch, level, move]) row.Print();
    }

    /// <summary>Starts the game in its window and runs it until the first piece can be moved.</summary>
    public static int PlayToFirstMove(long started)
    {
        GameManager.Prepare();
        using var window = new GameWindow("Hedgerow", (540, 960));
        Log.Writer = static (_, _) => { };
        var world = new World(window);
        Player.Boot(world);
        MemoryHelper.SetAcceptPrivacyInfo();
        var moments = new Queue<(string Name, Func<bool> IsReached)>(
        [
            ("launch", () => GameManager.instance.Initializer is MyGameInitializer { LaunchBg: not null }),
            ("level", () => GameManager.instance.Scene.LoadingState >= ESceneLoadingState.HideLoading),
            ("move", () => BattleManager.instance.BattleStatus == EBattleStatus.BattleStatus_Running
                && GameDirector.getInstance().MatchState == GameState_WaitSwap),
        ]);
        // Checked after each drawn frame.
        GameLoop.Run(world, window, () =>
        {
            while (moments.Count > 0 && moments.Peek().IsReached())
                Console.WriteLine($"{moments.Dequeue().Name} {(DateTime.UtcNow.Ticks - started) / TimeSpan.TicksPerMillisecond}");
            return moments.Count == 0;
        });
        return 0;
    }
}
