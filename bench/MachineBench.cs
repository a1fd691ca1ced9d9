using System.Diagnostics;
using Engine;
using Hedgerow;
using MatchThree;
using PictureTool;

namespace Benchmarks;

/// <summary>Measures what the game costs a machine: memory, processor time, disk space and waiting time.
/// Each result is printed with its budget.</summary>
static class MachineBench
{
    public const string Child = "--machine";

    const string Layout = "{0,-46} {1,8} {2,-4} {3}";
    const int Level = 12, LevelsOfAnHour = 15, MovesOfALevel = 8, StepsOfAPage = 30;

    /// <summary>Seconds until everything is loaded and compiled, until the game notices that the player is idle, and of the measurement itself.</summary>
    const double Loading = 5, UntilIdle = 18, Measured = 5;

    static readonly string root = FindRoot();

    public static void Run()
    {
        Console.WriteLine();
        Console.WriteLine(Layout, "", "now", "", "budget");
        Dictionary<string, double> level = Play("level"), home = Play("home"), hour = Play("hour");
        Print("memory in a level", level["memory"], "MB", 300);
        Print("memory at home", home["memory"], "MB", 280);
        Print($"memory after {LevelsOfAnHour} levels and all pages", hour["memory"], "MB", 330);
        Print("CPU in a level, waiting for a move", level["playing"], "%", 100);
        Print("  without input", level["resting"], "%", 50);
        Print("CPU at home", home["playing"], "%", 65);
        Print("  without input", home["resting"], "%", 33);
        // On other systems, the game would use the files of this machine's own player.
        if (OperatingSystem.IsLinux()) Print("dotnet run until the window opens, built", SecondsToWindow(), "s", 2.5);
        Print("balancer, all levels", SecondsToBalance(), "s", 25);
        if (!OperatingSystem.IsWindows()) Print("disk space of the folder with built tests", MegabytesOnDisk(), "MB", 600);
    }

    /// <summary>Runs in a separate process, in a real window.</summary>
    public static int PlayIn(string place)
    {
        using var window = new GameWindow("Hedgerow", (540, 960));
        Log.Writer = static (_, _) => { };
        var player = new ActivePlayerWindow(window);
        var world = new World(player);
        if (place == "level") Player.EnterLevel(world, Level);
        else Player.GoHome(world, Level);
        if (place == "hour") PlayLevels(world);
        Wait(world, window, Loading);
        Console.WriteLine($"playing {Wait(world, window, Measured):0}");
        player.IsPresent = false;
        Wait(world, window, UntilIdle);
        Console.WriteLine($"resting {Wait(world, window, Measured):0}");
        Console.WriteLine($"memory {Environment.WorkingSet / 1e6:0}");
        return 0;
    }

    /// <summary>Runs the game for some seconds and returns its CPU usage as a percentage of one processor.</summary>
    static double Wait(World world, GameWindow window, double seconds)
    {
        TimeSpan before = Environment.CpuUsage.TotalTime;
        long start = Stopwatch.GetTimestamp();
        GameLoop.Run(world, window, () => Stopwatch.GetElapsedTime(start).TotalSeconds > seconds);
        return (Environment.CpuUsage.TotalTime - before).TotalSeconds / seconds * 100;
    }

    /// <summary>Enters one level after the other and plays a part of each, much faster than a player. In between, some pages are opened.</summary>
    static void PlayLevels(World world)
    {
        List<string> pages = ResourceManager.instance.GetAssetNameList(static name => name.StartsWith("Page_", StringComparison.Ordinal));
        int pagesBetween = pages.Count / LevelsOfAnHour + 1;
        for (int level = 1; level <= LevelsOfAnHour; level++)
        {
            SceneLoader.instance.ChangeScene2Battle([new EnterBattleData { LevelId = level * 3 }]);
            Until(() => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running } && GameDirector.getInstance().isWaitingForSwap());
            for (int move = 0; move < MovesOfALevel && HintedMove.Play(); move++) Until(() => LevelPlayer.IsResting);
            SceneLoader.instance.ChangeScene2City();
            Until(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
            foreach (string page in pages.Skip((level - 1) * pagesBetween).Take(pagesBetween)) ShowPage(page);
        }

        // Shows only the page's template, which accounts for its memory.
        void ShowPage(string page)
        {
            Node shown = ResourceManager.instance.LoadGameObject(page, groupName: page)!;
            shown.SetParent(GameManager.instance.RootCanvas!.Node, keepPlace: false);
            for (int step = 0; step < StepsOfAPage; step++) world.Step();
            world.Draw();
            shown.Destroy();
            ResourceManager.instance.ReleaseAssetWithGroupName(page);
        }

        void Until(Func<bool> condition)
        {
            for (int step = 0; step < 3000 && !condition(); step++)
            {
                world.Step();
                if (step % 8 == 0) world.Draw();
            }
        }
    }

    static Dictionary<string, double> Play(string place)
    {
        using Process game = Process.Start(new ProcessStartInfo("dotnet", [typeof(MachineBench).Assembly.Location, Child, place])
        {
            RedirectStandardOutput = true,
        })!;
        string[] lines = game.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        game.WaitForExit();
        return lines.Select(static line => line.Split(' ')).ToDictionary(static words => words[0], static words => double.Parse(words[1]));
    }

    /// <summary>Starts the game as a developer does, with an empty save.</summary>
    static double SecondsToWindow()
    {
        DirectoryInfo home = Directory.CreateTempSubdirectory("hedgerow-bench");
        long start = Stopwatch.GetTimestamp();
        var run = new ProcessStartInfo("dotnet", ["run", "--project", Path.Combine(root, "src", "Desktop"), "-c", "Release"]);
        run.Environment["XDG_DATA_HOME"] = home.FullName;
        using Process game = Process.Start(run)!;
        Device.HomeFolder = Path.Combine(home.FullName, "Hedgerow");
        while (!SingleInstance.Call()) Thread.Sleep(5);
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        game.Kill(entireProcessTree: true);
        game.WaitForExit();
        home.Delete(recursive: true);
        return seconds;
    }

    static double SecondsToBalance()
    {
        long start = Stopwatch.GetTimestamp();
        string[] order = [typeof(Levels.Text.LevelText).Assembly.Location, "balance", Path.Combine(root, "content", "levels")];
        using Process balancer = Process.Start(new ProcessStartInfo("dotnet", order) { RedirectStandardOutput = true })!;
        balancer.StandardOutput.ReadToEnd();
        balancer.WaitForExit();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>Asks the system for the disk usage, because hard-linked copies of the content count only once.</summary>
    static double MegabytesOnDisk()
    {
        using Process measure = Process.Start(new ProcessStartInfo("du", ["-sk", root]) { RedirectStandardOutput = true })!;
        return double.Parse(measure.StandardOutput.ReadToEnd().Split('\t')[0]) / 1000;
    }

    static string FindRoot()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Hedgerow.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    static void Print(string what, double now, string unit, double budget) => Console.WriteLine(Layout, what, $"{now:0.#}", unit, budget);

    /// <summary>Simulates a player who is present but only thinks, by pressing a key without a function.</summary>
    sealed class ActivePlayerWindow(GameWindow window) : WindowBackend(window)
    {
        public bool IsPresent { get; set; } = true;

        public override void ReadInput(InputFrame into)
        {
            base.ReadInput(into);
            if (IsPresent) into.Keys.Add(Key.F9);
        }
    }
}
