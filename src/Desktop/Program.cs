using Engine;
using Hedgerow;

if (!Device.TakeFiles())
{
    Console.Error.WriteLine("Hedgerow is running already.");
    return;
}
GameManager.Prepare();
using var window = new RaylibBackend("Hedgerow", 540, 960);
var world = new World(window);
GameManager game = GameManager.Boot(world);
GameLoop.Run(world, window, () => game.IsQuitting);
game.OnApplicationQuit();
