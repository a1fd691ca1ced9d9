using System.Diagnostics;

namespace Hedgerow.Tests;

/// <summary>A machine for the game: without a screen, with a folder, a clock and a log of its own. It runs as fast as it can.</summary>
sealed class TestGame : IDisposable
{
    readonly Action<LogLevel, string> writer = Log.Writer;

    static TestGame()
    {
        // Tests play what players get, also those of a debug build.
        GameConfig.Current.EnableGoldenFinger = false;
        // The server that this clone plays with hears nothing of them.
        (GameConfig.Current.RouterUrl, GameConfig.Current.EnableNetwork) = ("", false);
        HttpTransport.Web = Others.Web;
        // Days of the game pass in seconds.
        Server.Clock.Haste = 1000;
        TestPrices.Use();
    }

    /// <summary>Starts on an empty machine, or on the one that another game has left.</summary>
    /// <param name="clock">That of another machine which is used by turns.</param>
    public TestGame(TestGame? before = null, TestClock? clock = null)
    {
        // Another name of the same folder, so that the game knows nothing but what lies in it.
        Folder = before is null ? Directory.CreateTempSubdirectory("hedgerow").FullName : Path.Combine(before.Folder, ".");
        Clock = before?.Clock ?? clock ?? new TestClock();
        Device.HomeFolder = Folder;
        Device.Clock = Clock;
        Device.Locale = ("", "");
        Device.Notify = (_, text) => Notices.Add(text);
        Log.Writer = (level, text) =>
        {
            lock (Lines) Lines.Add(text);
            if (level == LogLevel.Error)
                lock (Errors) Errors.Add(text);
        };
        ProtocolLog.Receiver = LogUtil.LogError;
        // A test that failed while it began has left its game running.
        World.Current?.Root.Destroy();
        World = new World(Machine);
        // Players have seen the greeting, unless a test is about it.
        if (before is null) MemoryHelper.SetAcceptPrivacyInfo();
    }

    public string Folder { get; }
    public TestClock Clock { get; }
    public HeadlessBackend Machine { get; } = new();
    public World World { get; }

    /// <summary>All that was logged.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>Called after every step.</summary>
    public Action? Stepped { get; set; }

    /// <summary>What was shown on the desktop.</summary>
    public List<string> Notices { get; } = [];

    /// <summary>Those lines that report errors.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Starts the game up to its resources: handlers, texts and sounds are there, no overlay, page or scene.</summary>
    public void BootResources(EResourceLoadType type = EResourceLoadType.AssetBundle)
    {
        GameManager manager = GameManager.Boot(World);
        RunUntil(() => manager.Initializer is not null);
        manager.Initializer.Remove();
        manager.ResourceLoadType = type;
        new Node("SpriteLoader").Add<SpriteLoader>();
        Routine ready = new Node("ResourceManager").Add<ResourceManager>().Run(ResourceManager.instance.Init());
        RunUntil(() => ready.IsDone);
    }

    /// <summary>The number of a level. 0 is the last one that there is, -1 the one before it.</summary>
    public static int Level(int number) => number > 0 ? number : ChapterHelper.MaxLevelId + number;

    /// <summary>Starts only what keeps and counts the player's belongings.</summary>
    public UserDataManager StartPlayer()
    {
        Node node = new("Player");
        node.Add<SDKManager>();
        node.Add<RecordManager>();
        node.Add<TimeManager>();
        return node.Add<UserDataManager>();
    }

    /// <summary>Starts the game of somebody who has passed some levels, and waits for the home page.</summary>
    /// <param name="beforeHome">What happens to the player's record just before.</param>
    public void GoHome(int passed, Action? beforeHome = null)
    {
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = passed, Gold = 2450, Energy = 5 }));
        GameManager.Boot(World);
        RunUntil(() => UserDataManager.instance.Exists());
        UserDataManager.instance.UserData.Guide.Guides = [.. ConfigUtil.ConfigGuideData.Keys];
        beforeHome?.Invoke();
        RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });
        Errors.Clear();
    }

    /// <summary>The same for somebody who comes from a level that was just won, and has seen before what waits at home.</summary>
    public void ComeHomeFrom(int level)
    {
        GoHome(passed: level - 1);
        UserDataManager.instance.UpdateLevelData(level, 1000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        RunUntil(() => GameManager.instance.Scene.IsLoadingScene);
        RunUntil(() => !GameManager.instance.Scene.IsLoadingScene);
    }

    /// <summary>A part of the page that the player sees, by its name.</summary>
    public Node Part(string name)
    {
        UIBase page = GameManager.instance.Window.CurrentWindow!.TargetUIBase!;
        return page.Node.FindBelow(name) ?? throw new InvalidOperationException($"{page.Node.Name} has no {name}");
    }

    /// <summary>Presses a button of the page that the player sees, with the pointer.</summary>
    public void Press(string button)
    {
        Run(0.5);
        Node node = Part(button);
        Assert.True(node.IsActiveInTree, $"{button} is not shown");
        Press(node, 0.5);
    }

    /// <summary>Presses a thing, wherever it belongs, and lets the game run for some seconds afterwards.</summary>
    public void Press(Node node, double seconds)
    {
        Machine.MovePointer(World.Renderer.ToPixel(node.WorldPosition));
        Click(seconds);
    }

    /// <summary>Lets the game run for some seconds, or for one step. Its time stands still while workers and servers do what it has asked them for.</summary>
    public void Run(double seconds = 0)
    {
        double left = seconds;
        do
        {
            Clock.Now += TimeSpan.FromSeconds(World.StepTime);
            World.Input.Gather();
            World.Step();
            Others.Finish();
            Stepped?.Invoke();
        }
        while ((left -= World.StepTime) > 0.0001);
    }

    /// <summary>Clicks where the pointer is, and lets the game run for some seconds afterwards.</summary>
    public void Click(double seconds = 0)
    {
        Machine.Press();
        Run();
        Machine.Release();
        Run(seconds);
    }

    /// <summary>Lets the game run until something holds. Workers need real time: they get a minute, whatever the game's clock says.</summary>
    public void RunUntil(Func<bool> condition, double mostSeconds = 30)
    {
        long start = Stopwatch.GetTimestamp();
        for (double left = mostSeconds; !condition(); left -= World.StepTime)
        {
            if (left <= 0 && Stopwatch.GetElapsedTime(start) >= TestClient.MostWaiting)
            {
                string page = (GameManager.instance.Exists() ? GameManager.instance.Window?.CurrentWindow?.WindowName : null) ?? "no page";
                Assert.Fail($"Nothing came in {mostSeconds} s, and {page} is open. The log ends with:\n{string.Join('\n', Lines.TakeLast(15))}");
            }
            Run();
            // What nobody was asked for, like news of other players, comes in real time.
            if (left <= 0) Thread.Sleep(TimeSpan.FromSeconds(World.StepTime));
        }
    }

    /// <summary>Ends the game and leaves its files to the next.</summary>
    public void Quit()
    {
        if (GameManager.instance.Exists()) GameManager.instance.OnApplicationQuit();
        FinishWriting();
        Close();
    }

    /// <summary>Ends the game as if its process had died: what it has given to its workers still reaches the disk, and nothing else.</summary>
    public void Kill()
    {
        FileHelper.FinishWriting();
        Close();
    }

    public void Dispose()
    {
        Close();
        if (!Directory.Exists(Folder)) return;
        FinishWriting();
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>Workers may still be writing in the folder.</summary>
    static void FinishWriting()
    {
        FileHelper.FinishWriting();
        Preferences.Save();
    }

    void Close()
    {
        // A level that is left running would be found by the next game.
        if (GameManager.instance.Exists()) BattleManager.instance?.QuitGame();
        World.Root.Destroy();
        MessageDispatcher.ClearListeners();
        // A test may have changed some levels, or drawn its own.
        BattleHelper.levelRuntimeDatas.Clear();
        LogUtil.SetLogLevel(E_LogLevel.Info);
        Log.Writer = writer;
    }
}

/// <summary>A clock that a test sets.</summary>
sealed class TestClock : TimeProvider
{
    /// <summary>The true time.</summary>
    public DateTimeOffset Now { get; set; } = new(2026, 5, 4, 9, 0, 0, TimeSpan.Zero);

    /// <summary>How far the machine's clock is ahead of it.</summary>
    public TimeSpan Error { get; set; }

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override TimeZoneInfo LocalTimeZone => Zone;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => Now + Error;

    public override long GetTimestamp() => Now.Ticks;
}
