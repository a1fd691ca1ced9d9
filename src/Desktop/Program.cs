using Engine;
using Hedgerow;

using var window = new RaylibBackend("Hedgerow", 540, 960);
var world = new World(window);
Launch.Open(world);
GameLoop.Run(world, window, () => false);
