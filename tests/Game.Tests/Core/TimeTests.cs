/*
 * Tests dates, time texts, the change of day, and the correction of a wrong device clock. In
 * TestGame's clock, Now is the true time and Error is how far the device is off, so a test can
 * move either one alone. Closing and reopening the game is played by Quit, a change of Now, and a
 * new TestGame built from the old one, which carries on with its data. The network test runs a
 * small time server on the same machine, and Answer serves its requests between the steps of the
 * game.
 */
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;

namespace Hedgerow.Tests;

public sealed class TimeTests : IDisposable
{
    /// <summary>
    /// Not readonly, because a restart replaces it. Dispose then disposes the game that is current
    /// at the end of the test.
    /// </summary>
    TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("2026-03-28T12:00:00Z", "2026-03-28 13:00")]
    [InlineData("2026-03-29T12:00:00Z", "2026-03-29 14:00")]
    [InlineData("2026-10-25T12:00:00Z", "2026-10-25 13:00")]
    public void A_date_follows_the_daylight_saving_time_of_its_own_day(string time, string local)
    {
        // Noon UTC is 13:00 on 28 March, 14:00 on 29 March when summer time has begun, and 13:00
        // again on 25 October. Using the present offset for each date would fail at least one of
        // the cases.
        game.Clock.Zone = SummerTime;
        long seconds = DateTimeOffset.Parse(time).ToUnixTimeSeconds();
        Assert.Equal(local, TimeHelper.ConvertTimestampToDateTime(seconds).ToString("yyyy-MM-dd HH:mm"));
        Assert.Equal(seconds, TimeHelper.ConvertDateTimeToTimestamp(DateTime.Parse(local)));
    }

    /// <summary>
    /// 3 March and 3 April share the day of the month but are different days, and 31 May to 1 June
    /// is one day although the month changes. A time of 23:59 doesn't make it another date.
    /// </summary>
    [Theory]
    [InlineData("2026-03-03", "2026-03-03T23:59", true, false)]
    [InlineData("2026-03-03", "2026-04-03", false, false)]
    [InlineData("2026-05-31", "2026-06-01", false, true)]
    public void Days_are_compared_as_whole_dates(string a, string b, bool same, bool next) =>
        Assert.Equal((same, next),
            (TimeHelper.CheckIsTheSameDay(DateTime.Parse(a), DateTime.Parse(b)), TimeHelper.IsAddOne(DateTime.Parse(a), DateTime.Parse(b))));

    /// <summary>The flags are: words, a leading 0, zeros.</summary>
    [Theory]
    [InlineData(3725, TimeFormat.HH_MM_SS, "yyy", ":", "01h:02m:05s")]
    [InlineData(3725, TimeFormat.MM_SS, "nyy", ":", "62:05")]
    [InlineData(65, TimeFormat.DD_HH_MM_SS, "nyn", ":", "01:05")]
    [InlineData(0, TimeFormat.MM_SS, "nyn", ":", "0")]
    [InlineData(90000, TimeFormat.DD_HH_MM, "nny", ":", "1:1:0")]
    [InlineData(172800, TimeFormat.DD_HH, "ynn", " ", "2d 0h")]
    [InlineData(7260, TimeFormat.HH_MM, "nyy", null, "0201")]
    public void A_time_is_shown_in_the_units_of_its_format(long time, TimeFormat format, string flags, string? interval, string expected)
    {
        // 3725 seconds are 1 h 2 m 5 s. A format without hours moves them into the minutes, so
        // MM_SS gives 62:05. Without the zeros flag only leading units are dropped: 65 seconds
        // lose their days and hours, but two full days keep "0h". If everything is zero, a single
        // "0" remains.
        TimeHelper.InitLocalization("d", "h", "m", "s");
        Assert.Equal(expected, TimeHelper.ConvertTimeToString(time, format, flags[0] == 'y', flags[1] == 'y', flags[2] == 'y', interval));
    }

    [Theory]
    [InlineData(-5, "00:00:00", "00:00")]
    [InlineData(86400, "24:00:00", "1440:00")]
    [InlineData(86401, "1d 0h", "1440:01")]
    [InlineData(100 * 86400 + 7200, "100d 2h", "144120:00")]
    public void A_countdown_of_more_than_a_day_shows_no_seconds(long seconds, string text, string minutes)
    {
        TimeHelper.InitLocalization("d", "h", "m", "s");
        // Exactly 86400 seconds still count as 24:00:00, and the days start one second later.
        // Negative values become zero. The form in minutes has no upper limit: 100 days and 2
        // hours are 144120 minutes.
        Assert.Equal((text, minutes), (CountdownText.Of(seconds), CountdownText.Minutes(seconds)));
    }

    /// <summary>The day on which daylight saving time starts has only 23 hours.</summary>
    [Theory]
    [InlineData("while the game runs", false)]
    [InlineData("while it is closed", true)]
    public void A_new_day_starts_at_local_midnight(string when, bool closed)
    {
        game.Clock.Zone = SummerTime;
        game.Clock.Now = DateTimeOffset.Parse("2026-03-29T21:30:00Z");
        game.StartPlayer();
        // 21:30 UTC is 23:30 in summer time, so 1800 seconds remain. Adding 24 hours to the start
        // of this 23-hour day would give 5400.
        Assert.Equal(1800, TimeManager.instance.GetTodayTimeRemaining());
        MemoryHelper.AddEnterBattleTimes();

        // 29 minutes lead to 23:59, where the counter must survive. Two more minutes cross
        // midnight and clear it.
        Pass(29);
        Assert.Equal(1, MemoryHelper.GetEnterBattleTimes());
        Pass(2);
        Assert.True(MemoryHelper.GetEnterBattleTimes() == 0, when);

        MemoryHelper.AddEnterBattleTimes();
        // Leads from 30 March 2026 to 30 March 2027. A comparison of day and month without the
        // year would take it for the same day and keep the counter.
        Pass(365 * 24 * 60);
        Assert.Equal(0, MemoryHelper.GetEnterBattleTimes());

        // Lets time pass in one of two ways. A closed game runs a step, quits, and is started
        // again after the clock has moved. A running game sees the clock jump and then gets a
        // little more than a second to notice it.
        void Pass(double minutes)
        {
            if (closed)
            {
                game.Run();
                game.Quit();
            }
            game.Clock.Now += TimeSpan.FromMinutes(minutes);
            if (closed)
            {
                game = new TestGame(game);
                game.StartPlayer();
            }
            else game.Run(1.1);
        }
    }

    [Fact]
    public void The_server_time_continues_by_itself_and_also_after_sleep()
    {
        game.StartPlayer();
        TimeManager.instance.SetServerTimestamp(1_000_000);
        game.Run(100.5);
        // The device clock jumps by 8 hours while the game runs. Ten seconds later the jump isn't
        // believed yet, and IsServerTimeNeeded asks for a fresh value. As none comes within the
        // next minute, the jump is accepted as time spent asleep.
        game.Clock.Error = TimeSpan.FromHours(8);
        game.Run(10);
        Assert.Equal((1_000_110, true), (TimeManager.instance.NowTimestamp, TimeManager.instance.IsServerTimeNeeded));
        game.Run(60);
        Assert.Equal(1_000_170 + 8 * 3600, TimeManager.instance.NowTimestamp);
        // A new server value replaces the guess entirely: counting goes on from 2,000,000 without
        // the 8 hours.
        TimeManager.instance.SetServerTimestamp(2_000_000);
        game.Run(100.5);
        Assert.Equal((2_000_100, false), (TimeManager.instance.NowTimestamp, TimeManager.instance.IsServerTimeNeeded));
    }

    [Theory]
    [InlineData(20)]
    [InlineData(-300)]
    public void Network_time_corrects_a_wrong_clock_without_loss(int error)
    {
        // Port 0 lets the system choose a free port, so the address has to be read back from the
        // socket afterwards.
        using var server = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        GameConfig.Current.EnableNetwork = true;
        GameConfig.Current.TimeServer = server.Client.LocalEndPoint!.ToString()!;
        game.Clock.Error = TimeSpan.FromMinutes(error);
        UserDataManager player = game.StartPlayer();
        player.ChangePropCount("InfiniteEnergy=1", ERecordSundryType.None, isBroadcastMessage: false);
        int answers = 0;
        long began = game.Clock.Now.ToUnixTimeSeconds();
        // Seconds of true time since the start, independent of the device's error. The limits
        // below move with it.
        long Passed() => game.Clock.Now.ToUnixTimeSeconds() - began;
        // The clock is still wrong when the game starts again.
        for (int run = 0; run < 2; run++)
        {
            game.RunUntil(() =>
            {
                // The first reply has no time, like that of a server that isn't synchronised itself.
                if (server.Available > 0) Answer(server, answers++ == 0 ? null : game.Clock.Now.UtcDateTime);
                return ServerTimeManager.instance.IsTimeAvailable;
            });
            // The first run needs two answers, as the first one has no time in it. The second run
            // needs one more, so the totals are 2 and 3.
            Assert.Equal(2 + run, answers);
            game.Run();
            Assert.InRange(ServerTimeManager.instance.CurrrentTimeStamp - began, 0, Passed());
            // One unit of the prop is an hour. The bounds are 3600 seconds, give or take a minute,
            // less the time passed, so an error of 20 or -300 minutes would show at once.
            Assert.InRange(player.GetInfiniteEnergyCountdown(), 3540 - Passed(), 3660 - Passed());
            game.Run(5.1);
            game.Quit();
            // The closed time is true time and must count: after the restart the countdown has to
            // be about 600 seconds lower.
            game.Clock.Now += TimeSpan.FromMinutes(10);
            game = new TestGame(game);
            player = game.StartPlayer();
        }
    }

    [Fact]
    public void A_clock_that_was_wrong_until_the_true_time_arrived_leaves_no_correction()
    {
        var clock = new SteadyClock();
        game.Clock.Error = TimeSpan.FromHours(5);
        // The value isn't needed, but the read is: the clock must have worked with the wrong time
        // before the true one arrives.
        _ = clock.Now;
        game.Clock.Now += TimeSpan.FromMinutes(2);
        clock.Set(game.Clock.Now);
        Assert.Equal(TimeSpan.Zero, clock.Corrected);
    }

    [Theory]
    [InlineData(48, 0x24, "1900-01-01T00:01:00.5")]
    [InlineData(47, 0x24, null)]
    [InlineData(48, 0x23, null)]
    public void A_reply_contains_the_seconds_since_1900(int length, int header, string? expected)
    {
        // The seconds are a big-endian number in bytes 40 to 43, so 60 in byte 43 is one minute.
        // The fraction follows, and 0x80 in its highest byte is one half. A reply one byte short,
        // or one that begins with 0x23 like a request, gives null.
        byte[] answer = new byte[length];
        answer[0] = (byte)header;
        answer[43] = 60;
        answer[44] = 0x80;
        DateTime? time = NTPDate.Decode(answer);
        Assert.Equal(expected is null, time is null);
        if (expected is not null) Assert.Equal(DateTime.Parse(expected), time!.Value, TimeSpan.FromMilliseconds(1));
    }

    /// <summary>
    /// Built by hand so that the results don't depend on the zone of the machine. Week 5 stands for
    /// the last Sunday of the month: 29 March and 25 October in 2026. Summer time adds an hour to
    /// the base offset of one.
    /// </summary>
    static TimeZoneInfo SummerTime => TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(1), null, null, null,
    [
        TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 2, 0, 0), 3, 5, DayOfWeek.Sunday),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 3, 0, 0), 10, 5, DayOfWeek.Sunday)),
    ]);

    /// <summary>
    /// Turns the request into its own reply by changing the first byte and, if a time is given, the
    /// seconds. With null those bytes go back as they came. Receive blocks while nothing has
    /// arrived, so callers check Available first.
    /// </summary>
    static void Answer(UdpClient server, DateTime? time)
    {
        IPEndPoint? asker = null;
        byte[] answer = server.Receive(ref asker);
        Assert.Equal((48, 0x23), (answer.Length, answer[0]));
        answer[0] = 0x24;
        if (time is { } known) BinaryPrimitives.WriteUInt32BigEndian(answer.AsSpan(40), (uint)(known - new DateTime(1900, 1, 1)).TotalSeconds);
        server.Send(answer, asker);
    }
}
