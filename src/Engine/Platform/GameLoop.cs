using System.Diagnostics;

namespace Engine;

/// <summary>Runs a world in a window, in fixed time steps at any refresh rate.</summary>
public static class GameLoop
{
    /// <summary>Seconds without input or fast movement after which only every second frame is drawn,
    /// and those after which only every third is.</summary>
    const double Rest = 2, LongRest = 15;

    /// <summary>Runs until the window is closed or the game asks to quit.</summary>
    public static void Run(World world, GameWindow window, Func<bool> isQuitRequested)
    {
        var timeStep = new FixedTimeStep();
        long last = Stopwatch.GetTimestamp();
        double drawn = 0;
        while (!window.IsCloseRequested && !isQuitRequested())
        {
            long now = Stopwatch.GetTimestamp();
            int steps = timeStep.StepsAfter(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            if (steps == 0)
            {
                // Nothing moves between two steps. On a fast screen, or in a hidden window without vertical sync, sleep to save processor time.
                Thread.Sleep(1);
                continue;
            }
            window.TakesText = world.Ui.Focus is not null;
            world.Input.Gather();
            for (int i = 0; i < steps; i++) world.Step();
            double idleTime = world.RealTime - Math.Max(world.Input.LastUse, world.Renderer.LastFastMovement);
            int stepsPerFrame = idleTime > LongRest ? 3 : idleTime > Rest ? 2 : 1;
            if (world.RealTime - drawn > World.StepTime * (stepsPerFrame - 0.5))
            {
                world.Draw();
                drawn = world.RealTime;
            }
            // The game has noticed in this step that the window is minimised. Pause until it is restored.
            if (world.Input.Now.IsMinimized) window.WaitWhileMinimized(world.Rest);
        }
    }
}
