/*
 * Checks which lines pass the log level, how the log file is kept to a limited size, and how
 * stopwatches report. Tests read what was logged from `game.Lines`, or from the files in the
 * game's folder where LogFile is used directly. Each test creates its own TestGame before it logs.
 */
namespace Hedgerow.Tests;

public class LogTests
{
    /// <summary>
    /// A level lets through its own kind and the more serious ones. "Exception" therefore stops
    /// even errors, and an unknown name such as "loud" stops everything. A stored level wins over
    /// the build's, while an empty one leaves it as it is.
    /// </summary>
    [Theory]
    [InlineData("None", "", "")]
    [InlineData("Exception", "", "")]
    [InlineData("Error", "", "error")]
    [InlineData("Warning", "", "warning error")]
    [InlineData("Info", "", "info warning error")]
    [InlineData("loud", "", "")]
    [InlineData("Info", "Error", "error")]
    public void The_log_level_filters_lines_and_settings_override_the_build(string build, string stored, string lines)
    {
        using var game = new TestGame();
        Preferences.SetString("LogLevel", stored);
        LogUtil.SetLogLevel(build);
        game.Lines.Clear();

        LogUtil.Log("info");
        LogUtil.LogWarning("warning");
        LogUtil.LogError("error");

        Assert.Equal(lines, string.Join(' ', game.Lines));
    }

    [Fact]
    public void A_message_that_can_t_be_formatted_is_logged_as_it_is()
    {
        using var game = new TestGame();
        // Two placeholders but one argument make string.Format throw, and the logger must not pass
        // that on.
        LogUtil.LogFormat("{0} of {1}", 1);
        Assert.Equal("{0} of {1}", game.Lines[^1]);
    }

    [Fact]
    public void The_end_of_a_long_log_and_of_the_previous_one_are_kept()
    {
        using var game = new TestGame();
        // Disposed before the next log opens, as after the end of a game. Opening then moves the
        // old content to log.earlier.txt.
        using (var crashed = new LogFile(game.Folder)) crashed.Write(LogLevel.Error, "the crash");
        using var log = new LogFile(game.Folder);
        Assert.EndsWith("Error: the crash\n", Read("log.earlier.txt"));

        // Thirty lines of a good tenth of MaxSize come to about three times the limit, so the log
        // has to move on to a new file more than once.
        for (int i = 0; i < 30; i++) log.Write(LogLevel.Info, $"{i} {new string('.', LogFile.MaxSize / 10)}");
        log.Write(LogLevel.Info, "the end");

        Assert.EndsWith("the end\n", Read("log.txt"));
        Assert.InRange(Read("log.txt").Length + Read("log.earlier.txt").Length, LogFile.MaxSize, 1_200_000);

        string Read(string name)
        {
            // The log is still open for writing, so the reader has to allow that with
            // FileShare.ReadWrite.
            using var file = new StreamReader(new FileStream(Path.Combine(game.Folder, name), FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return file.ReadToEnd();
        }
    }

    [Fact]
    public void A_stopwatch_reports_once()
    {
        using var game = new TestGame();
        StopwatchHelper.StartStopwatch("work");

        Assert.True(StopwatchHelper.StopStopwatch("work") >= 0);
        Assert.Equal(0, StopwatchHelper.StopStopwatch("work"));
        Assert.Single(game.Lines, line => line.StartsWith("work took"));

        // With logging off there is nobody to report to, and stopping gives 0 as if the watch had
        // never started.
        LogUtil.SetLogLevel(E_LogLevel.None);
        StopwatchHelper.StartStopwatch("work");
        Assert.Equal(0, StopwatchHelper.StopStopwatch("work"));
    }
}
