namespace Engine;

/// <summary>Converts the elapsed time to fixed steps of the world.</summary>
public sealed class FixedTimeStep
{
    /// <summary>The maximum number of steps at once. After a long pause the game continues where it was instead of catching up.</summary>
    const int MaxSteps = 3;
    const double Tolerance = 0.003;

    double owed = World.StepTime;

    /// <summary>Returns how many steps are due, given the seconds since the last call.</summary>
    public int StepsAfter(double seconds)
    {
        // Frame times are never exact. Rounding them to whole steps if they are close keeps movement even.
        double whole = Math.Round(seconds / World.StepTime) * World.StepTime;
        owed += whole > 0 && Math.Abs(seconds - whole) < Tolerance ? whole : seconds;
        int steps = (int)(owed / World.StepTime + 0.0001);
        owed = steps > MaxSteps ? 0 : owed - steps * World.StepTime;
        return Math.Min(steps, MaxSteps);
    }
}
