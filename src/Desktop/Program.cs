using Engine;
using Hedgerow;
using Hedgerow.Server;

if (!Device.TakeFiles())
{
    Console.Error.WriteLine("Hedgerow is running already.");
    return 1;
}
using var log = new LogFile(Device.HomeFolder);
Log.Writer += log.Write;
AppDomain.CurrentDomain.UnhandledException += (_, crash) => log.Write(LogLevel.Error, $"The game crashed: {crash.ExceptionObject}");
try
{
    GameManager.Prepare();
    HttpWrapper.StartOwnServer = static async () => (await GameServer.Start(Path.Combine(Device.HomeFolder, "server"))).RouterUrl;
    using var window = new RaylibBackend("Hedgerow", 540, 960);
    var world = new World(window);
    GameManager game = GameManager.Boot(world);
    GameLoop.Run(world, window, () => game.IsQuitting);
    game.OnApplicationQuit();
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException)
{
    Log.Error($"Hedgerow has to end: {error.Message}");
    return 1;
}
