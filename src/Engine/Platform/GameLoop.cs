using System.Diagnostics;

namespace Engine;

/// <summary>Runs a world in a window: steady steps, whatever pace the screen has.</summary>
public static class GameLoop
{
    /// <summary>Seconds after which every second picture is left out, and those after which only every third is drawn,
    /// when the player does nothing and nothing moves fast.</summary>
    const double Rest = 2, LongRest = 15;

    /// <summary>Runs until the window is closed or the game asks to quit.</summary>
    public static void Run(World world, GameWindow window, Func<bool> wantsToQuit)
    {
        var pace = new Pace();
        long last = Stopwatch.GetTimestamp();
        double drawn = 0;
        while (!window.WantsToClose && !wantsToQuit())
        {
            long now = Stopwatch.GetTimestamp();
            int steps = pace.StepsAfter(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            if (steps == 0)
            {
                // Nothing moves between two steps. A fast screen, or a hidden window that waits for none, leaves the processor in peace.
                Thread.Sleep(1);
                continue;
            }
            window.TakesText = world.Ui.Focus is not null;
            world.Input.Gather();
            for (int i = 0; i < steps; i++) world.Step();
            double calm = world.RealTime - Math.Max(world.Input.LastUse, world.Renderer.LastRush);
            int stepsOfAPicture = calm > LongRest ? 3 : calm > Rest ? 2 : 1;
            if (world.RealTime - drawn > World.StepTime * (stepsOfAPicture - 0.5))
            {
                world.Draw();
                drawn = world.RealTime;
            }
            // The game has heard in this step that it is put away, and stands still until it is wanted again.
            if (world.Input.Now.IsMinimized) window.WaitWhileAway(world.Rest);
        }
    }
}
