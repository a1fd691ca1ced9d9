/*
 * Tests the countdowns of CustomTimer: over a restart, with a clock that jumps, after a pause, and
 * with listeners that fail or set timers again. A test sets a timer, moves the clock or runs the
 * game, and compares the time left. game.Run lets the timers tick, while a change of Clock.Now
 * alone plays a sleeping device or a wrong clock. CustomTimer.instance is fetched anew after a
 * restart, because the new TestGame takes over from the one that has quit.
 */
namespace Hedgerow.Tests;

public sealed class TimerTests : IDisposable
{
    readonly TestGame game = new();
    readonly List<string> heard = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_countdown_continues_while_the_game_is_closed()
    {
        CustomTimer.instance.SetTimerListener("ads", 300);
        CustomTimer.instance.SetTimerListener("short", 60);
        game.Run(10);
        game.Quit();
        game.Clock.Now += TimeSpan.FromSeconds(100);

        using var next = new TestGame(game);

        // 300 seconds less 10 in the game and 100 while closed are 190. The timer of 60 seconds
        // ran out in the meantime and must be gone, not left with a negative value.
        Assert.Equal(190, CustomTimer.instance.GetLeftTime("ads"), 2.0);
        Assert.False(CustomTimer.instance.ExistTimer("short"));
        Assert.Equal(next.Clock.Now.ToUnixTimeSeconds() - 100, CustomTimer.instance.LastCloseGameLocalTime, 6.0);
    }

    [Fact]
    public void Time_lost_to_a_fast_clock_is_returned_when_it_is_corrected()
    {
        CustomTimer.instance.SetTimerListener("double", 3600);
        CustomTimer.instance.SetTimerListener("pack", 86400);
        game.Run(1);
        game.Quit();
        game.Clock.Now += TimeSpan.FromHours(5);

        using var next = new TestGame(game);
        // With the clock five hours ahead, the timer of one hour is over and the timer of one day
        // has lost 18000 seconds.
        Assert.False(CustomTimer.instance.ExistTimer("double"));
        next.Run(5);
        next.Clock.Now -= TimeSpan.FromHours(5);
        next.Run(70);

        // About 76 seconds really passed, so both timers return to nearly their full length. The
        // one that had already ended has to come back too.
        Assert.Equal(3525, CustomTimer.instance.GetLeftTime("double"), 10.0);
        Assert.Equal(86325, CustomTimer.instance.GetLeftTime("pack"), 10.0);
    }

    /// <summary>After the game was minimised, replies of the server can arrive before the first tick.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_countdown_set_after_a_pause_does_not_lose_the_time_of_the_pause(bool isServerKnown)
    {
        CustomTimer timer = CustomTimer.instance;
        if (isServerKnown) timer.SetServerTimestamp(() => game.Clock.Now.ToUnixTimeSeconds());
        timer.SetTimerListener("event", 1000);
        game.Run(1.1);
        // The clock moves without a step of the game, so the next tick finds 600 seconds to
        // account for. The timers set below are newer than that gap: taking it from their 400
        // seconds would end them at once, for the existing "event" as well as for the new "pack".
        game.Clock.Now += TimeSpan.FromSeconds(600);
        timer.SetTimerListener("event", 400);
        timer.SetTimerListener("pack", 400);
        game.Run(1.1);
        Assert.Equal((399, 399), (timer.GetLeftTime("event"), timer.GetLeftTime("pack")));
    }

    [Fact]
    public void Of_two_timers_that_end_together_the_newer_one_completes_first()
    {
        CustomTimer timer = CustomTimer.instance;
        timer.SetTimerListener("old", 2, () =>
        {
            heard.Add("old");
            // Sets the timer again from within its own completion. The removal of the ended timer
            // must not take the new one of 50 seconds with it.
            timer.SetTimerListener("old", 50);
        });
        timer.SetTimerListener("new", 2, () => heard.Add("new"));
        game.Run(4);
        Assert.Equal(["new", "old"], heard);
        Assert.True(timer.GetLeftTime("old") > 40);
    }

    [Fact]
    public void A_failing_listener_is_removed_and_the_others_continue()
    {
        CustomTimer timer = CustomTimer.instance;
        timer.SetTimerListener("pack", 100);
        timer.AddListenerToExistTimer("pack", "broken", _ => throw new InvalidOperationException("page is gone"));
        timer.AddListenerToExistTimer("pack", "page", left => heard.Add($"{left}"), () => heard.Add("over"));
        game.Run(2.5);
        Assert.True(heard.Count > 2, string.Join(' ', heard));
        // The game runs for more than two seconds, but the exception is logged once: the listener
        // is removed after its first failure, and "page" goes on receiving values.
        Assert.Single(game.Lines, line => line.Contains("page is gone"));

        heard.Clear();
        timer.RemoveTimer("pack", invokeComplete: true);
        // Ending a timer early still gives the listener a last value of 0 before its completion,
        // so a page shows zero rather than the old time.
        Assert.Equal(["0", "over"], heard);
    }

    [Fact]
    public void The_server_clock_counts_from_the_moment_it_is_known()
    {
        long server = 5000;
        CustomTimer timer = CustomTimer.instance;
        timer.SetTimerListener("event", 100);
        // From here on the timers follow this source. Its first value, 5000, is just the starting
        // point, and the three hours on the device clock take nothing away. The 30 seconds added
        // later leave 70.
        timer.SetServerTimestamp(() => server);
        game.Clock.Now += TimeSpan.FromHours(3);
        game.Run(1.1);
        Assert.Equal(100, timer.GetLeftTime("event"));
        server += 30;
        game.Run(1.1);
        Assert.Equal(70, timer.GetLeftTime("event"));
    }

    [Theory]
    [InlineData(-3, "00:00:00", "00:00")]
    [InlineData(3725, "01:02:05", "62:05")]
    [InlineData(86400, "24:00:00", "1440:00")]
    [InlineData(90000, "1d 1h", "1500:00")]
    public void Countdowns_are_formatted_in_days_hours_or_seconds(long left, string text, string minutes)
    {
        game.BootResources();
        GameManager.instance.LanguageType = ELanguageType.English;
        // The letters for days and hours come from the game's texts here, so the resources must be
        // loaded and the language chosen before this call.
        GameManager.instance.Localize.InitCustomTimerLocalization();
        Assert.Equal((text, minutes), (CountdownText.Of(left), CountdownText.Minutes(left)));
    }
}
