namespace Engine.Tests;

public class FixedTimeStepTests
{
    /// <summary>The durations of frames in milliseconds, and how many steps the world should make after each.</summary>
    [Theory]
    [InlineData("16.2 17.1 16.7 15 18.2 16.6 16.7", "1 1 1 1 1 1 1")]
    [InlineData("33.4 33.2 33.4 33.3", "2 2 2 2")]
    [InlineData("1 1 1 1 13 1", "0 0 0 0 1 0")]
    [InlineData("16.7 60000 16.7 16.7", "1 3 1 1")]
    public void Steps_follow_real_time_but_skip_long_pauses(string frames, string expected)
    {
        var timeStep = new FixedTimeStep();
        Assert.Equal(1, timeStep.StepsAfter(0));
        Assert.Equal(expected, string.Join(' ', frames.Split(' ').Select(time => timeStep.StepsAfter(double.Parse(time) / 1000))));
    }
}
