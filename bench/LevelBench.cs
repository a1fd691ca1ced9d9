using System.Runtime;

namespace Benchmarks;

/// <summary>Measures the CPU time of frames in a real level, without the graphics card. The moves follow the game's hints.</summary>
static class LevelBench
{
    const int Level = 12, Moves = 25, QuietFrames = 120;

    public static void Run()
    {
        using var player = new LevelPlayer(Level);
        Row first = new("level, first moves", "no stops"), quiet = new("level, idle frame", "1, no allocations"), busy = new("level, busy frame", "4");
        Row compiling = new("  compiling in a frame", "none");
        while (!LevelPlayer.IsResting) player.Frame(first);
        for (int move = 0; move < Moves; move++)
        {
            // The first moves include one-time costs such as compilation.
            Row row = move < 5 ? first : busy;
            if (!player.PlayHint()) break;
            while (!LevelPlayer.IsResting)
            {
                TimeSpan before = JitInfo.GetCompilationTime(currentThread: true);
                player.Frame(row);
                if (row == first) compiling.Add((JitInfo.GetCompilationTime(currentThread: true) - before).TotalMilliseconds, 0);
            }
            for (int i = 0; i < 90; i++) player.Frame(row);
            for (int i = 0; i < QuietFrames && move >= 5 && LevelPlayer.IsResting; i++) player.Frame(quiet);
        }
        foreach (Row row in (Row[])[first, compiling, quiet, busy]) row.Print();
    }
}
