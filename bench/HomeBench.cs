using Engine;
using PictureTool;

namespace Benchmarks;

/// <summary>Measures the CPU time of a frame on the idle home page, without the graphics card.</summary>
static class HomeBench
{
    const int Level = 12;
    const int Warmup = 3000, Frames = 6000;

    public static void Run()
    {
        Log.Writer = (_, _) => { };
        var world = new World(new HeadlessBackend());
        Player.GoHome(world, Level);
        var quiet = new Row("home page, idle frame", "1, no allocations");
        for (int i = -Warmup; i < Frames; i++)
        {
            if (i == 0) quiet.Clear();
            quiet.Begin();
            world.Step();
            world.Draw();
            quiet.End();
        }
        quiet.Print();
        world.Root.Destroy();
    }
}
