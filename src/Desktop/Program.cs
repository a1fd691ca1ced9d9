using System.Runtime.InteropServices;
using Engine;
using Hedgerow;
using Hedgerow.Server;

// A window that was just closed no longer answers, and has the files until all is saved.
const int MostCalls = 40;
for (int calls = 0; !Device.TakeFiles(); calls++)
{
    if (FirstWindow.Call())
    {
        Console.WriteLine("Hedgerow is open already: its window comes to the front. Close it to start anew.");
        return 0;
    }
    if (calls == MostCalls) return Refuse("Hedgerow is running already.");
}
using var log = new LogFile(Device.HomeFolder);
Log.Writer += log.Write;
AppDomain.CurrentDomain.UnhandledException += (_, crash) => log.Write(LogLevel.Error, $"The game crashed: {crash.ExceptionObject}");
try
{
    GameManager.Prepare();
    HttpWrapper.StartOwnServer = static async () =>
    {
        // A day that a developer skips is over for both, and a wrong clock ends no event.
        Clock.Source = new SteadyTime();
        return (await GameServer.Start(Path.Combine(Device.HomeFolder, "server"))).RouterUrl;
    };
    using var window = new GameWindow("Hedgerow", last: MemoryHelper.GetWindowSize());
    using var first = new FirstWindow(window);
    // A machine that shuts down, or Ctrl+C, lets the game keep everything first.
    void End(PosixSignalContext signal)
    {
        signal.Cancel = true;
        // A busy game sees only some frames later that it ends. Until then it must not promise its window to another start.
        first.Dispose();
        window.Close();
    }
    using var asked = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
    var world = new World(window);
    GameManager game = GameManager.Boot(world);
    GameLoop.Run(world, window, () => game.IsQuitting || game.Initializer is { HasFailed: true });
    // Who starts the game from now on wants a new window.
    first.Dispose();
    MemoryHelper.SetWindowSize(window.OwnSize);
    game.OnApplicationQuit();
    return game.Initializer is { HasFailed: true } ? Refuse("Hedgerow can't start: its files are damaged. Install it again.") : 0;
}
catch (Exception error) when (error is IOException or InvalidDataException)
{
    return Refuse($"Hedgerow has to end: {error.Message}");
}

// Whoever starts the game by a click sees no console.
static int Refuse(string reason)
{
    Log.Error(reason);
    GameWindow.Tell("Hedgerow", reason);
    return 1;
}
