using System.Diagnostics;

namespace Hedgerow.Tests;

/// <summary>A machine for the game: without a screen, with a folder, a clock and a log of its own. It runs as fast as it can.</summary>
sealed class TestGame : IDisposable
{
    static readonly TimeSpan WorkerTime = TimeSpan.FromSeconds(10);

    readonly Action<LogLevel, string> writer = Log.Writer;

    /// <summary>Starts on an empty machine, or on the one that another game has left.</summary>
    public TestGame(TestGame? before = null)
    {
        Folder = before?.Folder ?? Directory.CreateTempSubdirectory("hedgerow").FullName;
        Clock = before?.Clock ?? new TestClock();
        Device.HomeFolder = Folder;
        Device.Clock = Clock;
        Log.Writer = (level, text) =>
        {
            lock (Lines) Lines.Add(text);
            if (level == LogLevel.Error)
                lock (Errors) Errors.Add(text);
        };
        World = new World(Machine);
    }

    public string Folder { get; }
    public TestClock Clock { get; }
    public HeadlessBackend Machine { get; } = new();
    public World World { get; }

    /// <summary>All that was logged.</summary>
    public List<string> Lines { get; } = [];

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

    /// <summary>Lets the game run for some seconds, or for one step.</summary>
    public void Run(double seconds = 0)
    {
        double left = seconds;
        do
        {
            Clock.Now += TimeSpan.FromSeconds(World.StepTime);
            World.Input.Gather();
            World.Step();
        }
        while ((left -= World.StepTime) > 0.0001);
    }

    /// <summary>Lets the game run until something holds. Workers need real time: they get some seconds, whatever the game's clock says.</summary>
    public void RunUntil(Func<bool> condition, double mostSeconds = 30)
    {
        long start = Stopwatch.GetTimestamp();
        for (double left = mostSeconds; !condition(); left -= World.StepTime)
        {
            Assert.True(left > 0 || Stopwatch.GetElapsedTime(start) < WorkerTime, $"Nothing came in {mostSeconds} s. The log ends with:\n{string.Join('\n', Lines.TakeLast(15))}");
            Run();
            Thread.Yield();
        }
    }

    /// <summary>Ends the game and leaves its files to the next.</summary>
    public void Quit()
    {
        if (GameManager.instance.Exists()) GameManager.instance.OnApplicationQuit();
        Preferences.Save();
        Close();
    }

    public void Dispose()
    {
        Close();
        if (!Directory.Exists(Folder)) return;
        // A worker may still be writing there.
        Preferences.Save();
        Directory.Delete(Folder, recursive: true);
    }

    void Close()
    {
        World.Root.Destroy();
        MessageDispatcher.ClearListeners();
        LogUtil.SetLogLevel(E_LogLevel.Info);
        Log.Writer = writer;
    }
}

/// <summary>A clock that a test sets.</summary>
sealed class TestClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2026, 5, 4, 9, 0, 0, TimeSpan.Zero);

    /// <summary>Hours that local time is ahead of UTC.</summary>
    public int Zone { get; set; }

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(Zone), null, null);

    public override DateTimeOffset GetUtcNow() => Now;
}
