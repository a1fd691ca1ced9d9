namespace Engine.Tests;

public class PaceTests
{
    /// <summary>Frames of some milliseconds each, and the steps that the world makes in each of the last ones.</summary>
    [Theory]
    [InlineData("16.2 17.1 16.7 15 18.2 16.6 16.7", "1 1 1 1 1 1 1")]
    [InlineData("33.4 33.2 33.4 33.3", "2 2 2 2")]
    [InlineData("1 1 1 1 13 1", "0 0 0 0 1 0")]
    [InlineData("16.7 60000 16.7 16.7", "1 3 1 1")]
    public void Steps_follow_the_time_but_never_make_up_for_a_long_stop(string frames, string expected)
    {
        var pace = new Pace();
        Assert.Equal(1, pace.StepsAfter(0));
        Assert.Equal(expected, string.Join(' ', frames.Split(' ').Select(time => pace.StepsAfter(double.Parse(time) / 1000))));
    }
}
