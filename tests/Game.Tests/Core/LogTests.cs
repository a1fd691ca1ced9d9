namespace Hedgerow.Tests;

public class LogTests
{
    [Theory]
    [InlineData("None", "", "", false)]
    [InlineData("Exception", "", "", true)]
    [InlineData("Error", "", "error", true)]
    [InlineData("Warning", "", "warning error", true)]
    [InlineData("Info", "", "info warning error", true)]
    [InlineData("loud", "", "", false)]
    [InlineData("Info", "Error", "error", true)]
    public void A_level_lets_its_lines_through_and_the_settings_win_over_the_build(string build, string stored, string lines, bool canShow)
    {
        using var game = new TestGame();
        Preferences.SetString("LogLevel", stored);
        LogUtil.SetLogLevel(build);
        game.Lines.Clear();

        LogUtil.LogFormat("{0}", "info");
        LogUtil.LogWarning("warning");
        LogUtil.LogError("error");

        Assert.Equal(lines, string.Join(' ', game.Lines));
        Assert.Equal(canShow, LogUtil.CanShowLog());
    }

    [Fact]
    public void Stray_braces_in_authored_texts_do_no_harm() => Assert.Equal("{0} of {", GString.Format("{0} of {", 3));

    [Fact]
    public void A_stretch_is_reported_once()
    {
        using var game = new TestGame();
        StopwatchHelper.StartStopwatch("work");

        Assert.True(StopwatchHelper.StopStopwatch("work") >= 0);
        Assert.Equal(0, StopwatchHelper.StopStopwatch("work"));
        Assert.Single(game.Lines, line => line.StartsWith("work耗费时长:"));
    }
}
