namespace Engine;

/// <summary>A fixed time step: turns the time that passes into steps of the world.</summary>
public sealed class Pace
{
    /// <summary>After a long stop the game goes on where it stood, rather than catching up.</summary>
    const int MostSteps = 3;
    const double Tolerance = 0.003;

    double owed = World.StepTime;

    /// <summary>How many steps are due when some seconds have passed since the last question.</summary>
    public int StepsAfter(double seconds)
    {
        // A screen never ticks exactly: taking frames for whole steps, where they nearly are, keeps movement even.
        double whole = Math.Round(seconds / World.StepTime) * World.StepTime;
        owed += whole > 0 && Math.Abs(seconds - whole) < Tolerance ? whole : seconds;
        int steps = (int)(owed / World.StepTime + 0.0001);
        owed = steps > MostSteps ? 0 : owed - steps * World.StepTime;
        return Math.Min(steps, MostSteps);
    }
}
