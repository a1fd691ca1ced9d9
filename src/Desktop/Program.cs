using System.Runtime.InteropServices;
using Engine;
using Hedgerow;
using Hedgerow.Server;

// Retry, because a window that was just closed no longer replies but keeps the files locked until everything is saved.
const int MaxCalls = 40;
for (int calls = 0; !Device.TryLockFiles(); calls++)
{
    if (SingleInstance.Call())
    {
        Console.WriteLine("Hedgerow is already running: its window is now in front. Close it before restarting.");
        return 0;
    }
    if (calls == MaxCalls) return Refuse("Hedgerow is already running.");
}
using var log = new LogFile(Device.HomeFolder);
Log.Writer += log.Write;
AppDomain.CurrentDomain.UnhandledException += (_, crash) => log.Write(LogLevel.Error, $"The game crashed: {crash.ExceptionObject}");
try
{
    GameManager.Prepare();
    HttpWrapper.StartOwnServer = static async () =>
    {
        // The server uses the game's clock: a day that a developer skips passes there too, and a wrong system clock does not end events.
        Clock.Source = new SteadyTimeProvider();
        return (await GameServer.Start(Path.Combine(Device.HomeFolder, "server"))).RouterUrl;
    };
    using var window = new GameWindow("Hedgerow", last: MemoryHelper.GetWindowSize()) { IsMaximized = MemoryHelper.IsMaximized() };
    using var first = new SingleInstance(window);
    // On shutdown, on Ctrl+C, or when the terminal is closed, let the game save everything first.
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        // A busy game takes some frames to notice that it has to end. Stop replying to other starts now, because this window is closing.
        first.Dispose();
        window.Close();
    }
    using var asked = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
    var world = new World(window);
    GameManager game = GameManager.Boot(world);
    GameLoop.Run(world, window, () => game.IsQuitting || game.Initializer is { HasFailed: true });
    // From now on, another start of the game needs a new window.
    first.Dispose();
    MemoryHelper.SetWindowSize(window.OwnSize);
    MemoryHelper.SetMaximized(window.IsMaximized);
    game.OnApplicationQuit();
    return game.Initializer is { HasFailed: true } ? Refuse("Hedgerow can't start: its files are damaged. Install it again.") : 0;
}
catch (Exception error) when (error is IOException or InvalidDataException)
{
    return Refuse($"Hedgerow must close: {error.Message}");
}

// Shows a message box too, because players who start the game with a click see no console.
static int Refuse(string reason)
{
    Log.Error(reason);
    GameWindow.ShowMessageBox("Hedgerow", reason);
    return 1;
}
