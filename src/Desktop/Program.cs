using Engine;
using Hedgerow;

if (!Device.TakeFiles())
{
    Console.Error.WriteLine("Hedgerow is running already.");
    return 1;
}
try
{
    GameManager.Prepare();
    using var window = new RaylibBackend("Hedgerow", 540, 960);
    var world = new World(window);
    GameManager game = GameManager.Boot(world);
    GameLoop.Run(world, window, () => game.IsQuitting);
    game.OnApplicationQuit();
    return 0;
}
catch (Exception error) when (error is IOException or InvalidDataException)
{
    Console.Error.WriteLine($"Hedgerow has to end: {error.Message}");
    return 1;
}
