using System.Diagnostics;
using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>Runs the game headlessly and at full speed, with its own folder, clock and log.</summary>
sealed class TestGame : IDisposable
{
    readonly Action<LogLevel, string> writer = Log.Writer;

    static TestGame()
    {
        // Days of game time pass in seconds, so the server must allow more requests.
        Server.Clock.RateLimitFactor = 1000;
        TestPrices.Use();
    }

    /// <summary>Starts with an empty folder, or with the files of an earlier game.</summary>
    /// <param name="clock">The clock of another machine that the same player uses.</param>
    public TestGame(TestGame? before = null, TestClock? clock = null)
    {
        // A different path to the same folder, so that the game can only know what is stored in it.
        Folder = before is null ? Directory.CreateTempSubdirectory("hedgerow").FullName : Path.Combine(before.Folder, ".");
        Clock = before?.Clock ?? clock ?? new TestClock();
        Device.HomeFolder = Folder;
        Device.Clock = Clock;
        Device.Locale = ("", "");
        Device.PictureFolder = Folder;
        Device.Notify = (_, text) =>
        {
            Notices.Add(text);
            return () => Notices.Remove(text);
        };
        Device.Browse = page => OpenedPages.Add(page.AbsoluteUri);
        Log.Writer = (level, text) =>
        {
            lock (Lines) Lines.Add(text);
            if (level == LogLevel.Error)
                lock (Errors) Errors.Add(text);
        };
        ProtocolLog.Receiver = LogUtil.LogError;
        // A test that failed during its setup has left its game running.
        World.Current?.Root.Destroy();
        if (before is null) RestoreSettings();
        World = new World(Machine);
        // The player has confirmed the welcome page, unless a test is about it.
        if (before is null) MemoryHelper.SetAcceptPrivacyInfo();
    }

    public string Folder { get; }
    public TestClock Clock { get; }
    public HeadlessBackend Machine { get; } = new();
    public World World { get; }

    /// <summary>All logged lines.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>Called after every step.</summary>
    public Action? Stepped { get; set; }

    /// <summary>The desktop notifications that were shown.</summary>
    public List<string> Notices { get; } = [];

    /// <summary>The logged errors.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>The web pages opened in the browser.</summary>
    public List<string> OpenedPages { get; } = [];

    /// <summary>Starts the game only up to its resources: with handlers, texts and sounds, but without overlays, pages or scenes.</summary>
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

    /// <summary>Returns the number of a level. 0 is the last existing level, -1 the one before it.</summary>
    public static int Level(int number) => number > 0 ? number : ChapterHelper.MaxLevelId + number;

    /// <summary>Starts only the components that store and count the player's belongings.</summary>
    public UserDataManager StartPlayer()
    {
        Node node = new("Player");
        node.Add<SDKManager>();
        node.Add<RecordManager>();
        node.Add<TimeManager>();
        return node.Add<UserDataManager>();
    }

    /// <summary>Starts the game with the files that are in its folder, and waits for the home page.</summary>
    public void GoHome()
    {
        GameManager.Boot(World);
        WaitForHome();
    }

    /// <summary>Starts the game for a player who has passed some levels, and waits for the home page.</summary>
    /// <param name="beforeHome">Changes the player's record just before the home page opens.</param>
    public void GoHome(int passed, Action? beforeHome = null)
    {
        FileHelper.WriteStringToFile(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = passed, Gold = 2450, Energy = 5 }));
        GameManager.Boot(World);
        RunUntil(() => UserDataManager.instance.Exists());
        UserDataManager.instance.UserData.Guide.Guides = [.. ConfigUtil.ConfigGuideData.Keys];
        beforeHome?.Invoke();
        WaitForHome();
        Errors.Clear();
    }

    public void WaitForHome() => RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene });

    /// <summary>Starts the game for a player who then returns from a level just won, and has already seen everything else that is new.</summary>
    public void ComeHomeFrom(int level)
    {
        GoHome(passed: level - 1);
        UserDataManager.instance.UpdateLevelData(level, 1000, 3, ELevelType.Normal);
        SceneLoader.instance.ChangeScene2City();
        RunUntil(() => GameManager.instance.Scene.IsLoadingScene);
        RunUntil(() => !GameManager.instance.Scene.IsLoadingScene);
    }

    /// <summary>Finds a part of the visible page by its name.</summary>
    public Node Part(string name)
    {
        UIBase page = GameManager.instance.Window.CurrentWindow!.TargetUIBase!;
        return page.Node.FindBelow(name) ?? throw new InvalidOperationException($"{page.Node.Name} has no {name}");
    }

    /// <summary>Presses a button of the visible page with the pointer.</summary>
    public void Press(string button)
    {
        Run(0.5);
        Node node = Part(button);
        Assert.True(node.IsActiveInTree, $"{button} is not shown");
        Press(node, 0.5);
    }

    /// <summary>Presses any node, and then runs the game for some seconds.</summary>
    public void Press(Node node, double seconds)
    {
        Machine.MovePointer(World.Renderer.ToPixel(node.WorldPosition));
        Click(seconds);
    }

    /// <summary>Drags a node with the pointer, and then runs the game for some seconds.</summary>
    /// <param name="to">The position in the window, in pixels.</param>
    public void Drag(Node node, Vector2 to, double seconds)
    {
        Vector2 from = World.Renderer.ToPixel(node.WorldPosition);
        Machine.MovePointer(from);
        Machine.Press();
        for (int i = 0; i <= 5; i++)
        {
            Machine.MovePointer(Vector2.Lerp(from, to, i / 5f));
            Run();
        }
        Machine.Release();
        Run(seconds);
    }

    /// <summary>Runs the game for some seconds, or for one step. Game time stops while background threads and servers work for it.</summary>
    public void Run(double seconds = 0)
    {
        double left = seconds;
        do
        {
            Clock.Now += TimeSpan.FromSeconds(World.StepTime);
            World.Input.Gather();
            World.Step();
            BackgroundWork.Finish();
            Stepped?.Invoke();
        }
        while ((left -= World.StepTime) > 0.0001);
    }

    /// <summary>Clicks at the pointer's position, and then runs the game for some seconds.</summary>
    public void Click(double seconds = 0)
    {
        Machine.Press();
        Run();
        Machine.Release();
        Run(seconds);
    }

    /// <summary>Runs the game until a condition is met. Background threads need real time, so they get a minute whatever the game's clock says.</summary>
    public void RunUntil(Func<bool> condition, double mostSeconds = 30)
    {
        long start = Stopwatch.GetTimestamp();
        for (double left = mostSeconds; !condition(); left -= World.StepTime)
        {
            if (left <= 0 && Stopwatch.GetElapsedTime(start) >= TestClient.MaxWaiting)
            {
                string page = (GameManager.instance.Exists() ? GameManager.instance.Window?.CurrentWindow?.WindowName : null) ?? "no page";
                string[] errors = [.. Errors];
                Assert.Fail($"Timed out after {mostSeconds} s on {page}.{string.Concat(errors.Select(error => $"\nError: {error}"))}"
                    + $"\nLast lines of the log:\n{string.Join('\n', Lines.TakeLast(15))}");
            }
            Run();
            // Messages that weren't requested, such as news of other players, arrive in real time.
            if (left <= 0) Thread.Sleep(TimeSpan.FromSeconds(World.StepTime));
        }
    }

    /// <summary>Quits the game, and leaves its files for the next one.</summary>
    public void Quit()
    {
        if (GameManager.instance.Exists()) GameManager.instance.OnApplicationQuit();
        FinishWriting();
        Close();
    }

    /// <summary>Ends the game as if its process had been killed: pending writes still reach the disk, but nothing else is saved.</summary>
    public void Kill()
    {
        FileHelper.FlushWrites();
        Close();
    }

    public void Dispose()
    {
        Close();
        if (!Directory.Exists(Folder)) return;
        FinishWriting();
        Directory.Delete(Folder, recursive: true);
    }

    /// <summary>Restores the static settings that an earlier test may have changed.</summary>
    static void RestoreSettings()
    {
        // Test what players get, even in a debug build.
        GameConfig config = GameConfig.Read(GameManager.BuiltIn.Load<DataAsset>(PathTool.GameConfigNameWithoutExtension)!.Text, over: null)!;
        config.EnableGoldenFinger = false;
        // Keep tests away from the server that is configured in this working copy.
        (config.RouterUrl, config.EnableNetwork) = ("", false);
        GameConfig.Current = config;
        ChannelSettings.Instance = null!;
        ASAuthenticationContext.CreateManager = null;
        HttpTransport.Web = BackgroundWork.Web;
        Util.Random = new Random();
    }

    /// <summary>Waits for background threads that may still be writing to the folder.</summary>
    static void FinishWriting()
    {
        FileHelper.FlushWrites();
        Preferences.Save();
    }

    void Close()
    {
        // The next game would find a level that is still running.
        if (GameManager.instance.Exists()) BattleManager.instance?.QuitGame();
        World.Root.Destroy();
        MessageDispatcher.ClearListeners();
        // Discard levels that the test has changed or added.
        BattleHelper.levelRuntimeDatas.Clear();
        LogUtil.SetLogLevel(E_LogLevel.Info);
        Log.Writer = writer;
    }
}

/// <summary>A clock that is controlled by a test.</summary>
sealed class TestClock : TimeProvider
{
    /// <summary>The true time.</summary>
    public DateTimeOffset Now { get; set; } = new(2026, 5, 4, 9, 0, 0, TimeSpan.Zero);

    /// <summary>How far the machine's clock is ahead of the true time.</summary>
    public TimeSpan Error { get; set; }

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;

    public override TimeZoneInfo LocalTimeZone => Zone;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => Now + Error;

    public override long GetTimestamp() => Now.Ticks;
}
