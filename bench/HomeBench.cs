using System.Diagnostics;
using Engine;
using Hedgerow;

namespace Benchmarks;

/// <summary>The game's side of a frame on the home page while nobody touches it: everything but the graphics card.</summary>
static class HomeBench
{
    const int Level = 12;
    const int Warmup = 3000, Frames = 6000;

    public static void Run()
    {
        Device.HomeFolder = Directory.CreateTempSubdirectory("hedgerow-bench").FullName;
        Log.Writer = (_, _) => { };
        var machine = new HeadlessBackend();
        var world = new World(machine);
        MemoryHelper.SetAcceptPrivacyInfo();
        File.WriteAllText(PathTool.UserDataPath, JsonHelper.SerializeObject(new UserData { MaxPassLevelId = Level - 1, Energy = 5 }));
        GameManager.Boot(world);
        while (GameManager.instance.Scene is not { CurrentSceneType: ESceneType.CityScene, IsLoadingScene: false })
        {
            world.Step();
            Thread.Sleep(1);
        }

        var times = new List<double>(Frames);
        long allBytes = 0;
        int quiet = 0;
        for (int i = 0; i < Warmup + Frames; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            long start = Stopwatch.GetTimestamp();
            world.Step();
            world.Draw();
            double time = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            if (i < Warmup) continue;
            times.Add(time);
            allBytes += bytes;
            if (bytes == 0) quiet++;
        }
        times.Sort();
        Console.WriteLine($"home page      median {times[Frames / 2]:0} µs, 99 % {times[Frames * 99 / 100]:0} µs; {quiet * 100.0 / Frames:0.0} % of frames allocate nothing, {allBytes / Frames} bytes on average; {world.Renderer.Load.Quads} quads, {world.Renderer.Load.Calls} calls");
        Directory.Delete(Device.HomeFolder, recursive: true);
    }
}
