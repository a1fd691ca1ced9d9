using System.Diagnostics;

namespace Engine;

/// <summary>Runs a world in a window: steady steps, whatever pace the screen has.</summary>
public static class GameLoop
{
    const int MaxStepsPerFrame = 3;

    /// <summary>Runs until the window is closed or the game asks to quit.</summary>
    public static void Run(World world, RaylibBackend backend, Func<bool> wantsToQuit)
    {
        long last = Stopwatch.GetTimestamp();
        double owed = World.StepTime;
        while (!backend.WantsToClose && !wantsToQuit())
        {
            world.Input.Gather();
            for (int steps = 0; owed >= World.StepTime && steps < MaxStepsPerFrame; steps++, owed -= World.StepTime) world.Step();
            if (owed > World.StepTime) owed = 0;
            world.Draw();

            long now = Stopwatch.GetTimestamp();
            double passed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            last = now;
            // A 60 Hz screen never ticks exactly: taking its frames for whole steps keeps movement even.
            owed += Math.Abs(passed - World.StepTime) < 0.003 ? World.StepTime : passed;
        }
    }
}
