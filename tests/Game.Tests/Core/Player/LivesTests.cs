/*
 * Checks how lives and timed items are used up and restored while time passes, the game restarts
 * or the machine's clock is wrong. Tests are written as short steps such as "wait10" or
 * "clock-65", which Do splits into a word and a number of minutes. Time that really passes is
 * added to Clock.Now, and a wrong clock is simulated with Clock.Error. Restart replaces both game
 * and player, so tests must read these fields again and keep no copy across it.
 */
namespace Hedgerow.Tests;

public sealed class LivesTests : IDisposable
{
    const ERecordSundryType Lost = ERecordSundryType.体力消耗_战斗消耗体力, Given = ERecordSundryType.体力获得_邮件_领取好友赠送体力;

    readonly List<string> heard = [];
    /// <summary>
    /// Not read-only, because Restart puts a new game here, and Dispose then releases the latest
    /// one.
    /// </summary>
    TestGame game = new();
    UserDataManager player;

    public LivesTests() => player = game.StartPlayer();

    public void Dispose() => game.Dispose();

    /// <summary>Each step is followed by the expected lives, and by the minutes until the next one.</summary>
    [Theory]
    [InlineData("one comes back after the other", "lose 4 30, wait10 4 20, lose 3 20, wait20 4 30, wait30 5 0, wait600 5 0, lose 4 30")]
    [InlineData("the clock goes on while the game is closed", "lose 4 30, lose 3 30, close10 3 20, close20 4 30, close600 5 0, lose 4 30, close0 4 30")]
    [InlineData("a life that came back can be lost, also for the next start",
        "lose 4 30, lose 3 30, lose 2 30, lose 1 30, lose 0 30, lose 0 30, wait70 2 20, lose 1 20, close0 1 20, wait20 2 30")]
    [InlineData("a level that was closed in the middle costs its life", "leave 4 30, leave 3 30, close10 3 20, begin 3 20, close600 5 0")]
    [InlineData("unlimited lives also cover a level that has already started", "begin 5 0, unlimited 5 0, close0 5 0, wait70 5 0")]
    [InlineData("lives are given and filled",
        "lose 4 30, lose 3 30, lose 2 30, give 3 30, wait10 3 20, fill 5 0, close0 5 0, lose 4 30, give 5 0, give 5 0, lose 4 30")]
    [InlineData("a clock set back takes no life and stops none", "lose 4 30, lose 3 30, lose 2 30, wait70 4 20, clock-65 4 19, wait20 5 0")]
    [InlineData("nor while the game is closed", "lose 4 30, lose 3 30, lose 2 30, wait70 4 20, shut-65 4 20, lose 3 20, shut-65 3 20, close20 4 30")]
    [InlineData("nor does a small correction after a life came back", "lose 4 30, lose 3 30, wait30 4 30, clock-0.2 4 29, wait29 5 0")]
    [InlineData("a clock set forward and back again", "lose 4 30, lose 3 30, clock+300 3 29, lose 2 29, clock-300 2 28, wait30 3 28")]
    [InlineData("a clock that is wrong for a moment changes nothing", "lose 4 30, lose 3 30, blink+300 3 30, blink-300 3 30")]
    [InlineData("nor does one that is wrong for a moment after sleep", "lose 4 30, lose 3 30, wake+300 3 20, wake-300 3 10")]
    [InlineData("the season pass has room for eight", "lose 4 30, pass 8 0, lose 7 30, close10 7 20, nopass 5 0, lose 4 30")]
    [InlineData("room that becomes more fills from now on", "wait600 5 0, max 5 30, close10 5 20, wait20 6 30")]
    public void Lives_are_lost_and_restored(string rule, string steps)
    {
        // A step reads "lose 3 20": what to do, the lives after it, and the minutes to the next
        // one. Losing a second life doesn't restart the countdown: after "lose 4 30, wait10 4 20"
        // another loss leaves 20 minutes, not 30.
        foreach (string step in steps.Split(", "))
        {
            string[] parts = step.Split(' ');
            Do(parts[0]);
            game.Run(1);
            Assert.True(int.Parse(parts[1]) == player.GetEnergyCount(), $"{rule}: {player.GetEnergyCount()} lives after '{step}'");
            double minutes = EnergyDataManager.instance.GetNextEnergyRecoverNeedTime() / 60.0;
            // Half a minute of tolerance covers the seconds that the steps themselves take, such
            // as the one second above or the 5.1 in Restart.
            Assert.True(Math.Abs(int.Parse(parts[2]) - minutes) < 0.5, $"{rule}: {minutes} minutes after '{step}'");
        }
    }

    [Fact]
    public void Pages_show_the_time_until_the_next_life_and_until_all_are_restored()
    {
        EnergyDataManager lives = EnergyDataManager.instance;
        lives.AddListenerToExistTimer("ENERGY_RECOVERY_TIMER", "early", _ => Assert.Fail("nothing runs yet"));
        MessageDispatcher.AddListener(DispatcherName.ENERGE_CHANGE, message => heard.Add($"{message.Data ?? "begins"}"));
        player.ChangeEnergy(-3, Lost, isBroadcastMessage: true);
        player.ChangeEnergy(-1, Lost, isBroadcastMessage: true);
        // A change of -3 takes one life, like the change of -1, so each is heard as -1. Two lives
        // are then missing, which gives the 3600 seconds below.
        Assert.Equal(["begins", "-1", "-1"], heard);
        Assert.Equal(1800 + 1800, lives.GetMaxEnergyRecoverNeedTime());

        heard.Clear();
        // Registered ahead of the page's listener, so that its exception would come first. The
        // page must be told the time nevertheless.
        lives.AddListenerToExistTimer("ENERGY_RECOVERY_TIMER", "broken", _ => throw new InvalidOperationException());
        lives.AddListenerToExistTimer("ENERGY_RECOVERY_TIMER", "page", left => heard.Add($"{left}"));
        Wait(100 / 60.0);
        // The listener is called once on joining, with the full 1800 seconds, and again after the
        // 100 seconds of the wait.
        Assert.Equal(["1800", "1700"], heard);
    }

    [Fact]
    public void Unlimited_lives_refill_count_down_and_end_even_after_restarts()
    {
        player.ChangeEnergy(-1, Lost, isBroadcastMessage: true);
        // The amount is in hours and adds up: twice 0.5 gives 3600 seconds. The lost life is
        // refilled as well.
        player.ChangePropCount("InfiniteEnergy=0.5", Given, isBroadcastMessage: true);
        player.ChangePropCount("InfiniteEnergy=0.5", Given, isBroadcastMessage: true);
        Assert.Equal((5, 3600L), (player.GetEnergyCount(), player.GetInfiniteEnergyCountdown()));

        Wait(20);
        Restart();
        // 3600 less 20 minutes leaves 2400 seconds, and the restart takes a little over 5 more.
        Assert.InRange(player.GetInfiniteEnergyCountdown(), 2393, 2400);
        // Some 55 seconds remain after these 39 minutes, so one further minute ends the effect.
        Wait(39);
        Assert.True(player.IsDuringInfiniteEnergy());
        Wait(1);
        Assert.False(player.IsDuringInfiniteEnergy());
        Restart();
        Assert.False(player.IsDuringInfiniteEnergy());
    }

    [Theory]
    [InlineData("blink+120")]
    [InlineData("blink-120")]
    [InlineData("clock-120")]
    [InlineData("clock+120 close")]
    [InlineData("shut-120")]
    [InlineData("clock+120 clock-120")]
    [InlineData("shut+120 clock-120")]
    public void Timed_items_last_as_long_as_promised_whatever_the_clock_does(string steps)
    {
        player.UserData.MaxPassLevelId = 20;
        player.ChangePropCount("InfiniteEnergy=1+InfiniteProp_4=1+InfiniteDoubleBuff=1", Given, isBroadcastMessage: true);
        // One hour less ten minutes leaves 50. The lower limit of 45 leaves room for the time that
        // the steps run, but not for an error of 120 minutes.
        Wait(10);
        foreach (string step in steps.Split(' ')) Do(step);
        game.Run(1);
        Assert.InRange(player.GetInfiniteEnergyCountdown(), 45 * 60, 50 * 60);
        Assert.InRange(EnergyDataManager.instance.GetInfiniteItemLeftTime("InfiniteProp_4"), 45 * 60, 50 * 60);
        Assert.InRange(player.GetInfiniteDoubleBuffCountdown(), 45 * 60, 50 * 60);
    }

    [Theory]
    [InlineData("close60 clock-300")]
    [InlineData("wait60 shut-300")]
    [InlineData("wait60 clock-300")]
    public void What_has_ended_does_not_return_for_hours_when_the_clock_is_set_back(string steps)
    {
        player.ChangePropCount("InfiniteEnergy=0.5", Given, isBroadcastMessage: true);
        player.StartCooldown("film", 600);
        // Both times are over after the 60 minutes. Setting the clock back by five hours may bring
        // back at most the 1800 seconds once granted, and nothing of the cooldown.
        foreach (string step in steps.Split(' ')) Do(step);
        Assert.InRange(player.GetInfiniteEnergyCountdown(), 0, 1800);
        Assert.Equal(0, EnergyDataManager.instance.GetInfiniteItemLeftTime("film"));
    }

    [Fact]
    public void Another_record_has_its_own_times()
    {
        player.ChangePropCount("InfiniteEnergy=1", Given, isBroadcastMessage: true);
        // The hour belongs to the first record, so the new one starts without it. It then gets its
        // own, which must refill its lost life and outlast a restart.
        player.CreateNewUserData("other");
        Assert.False(player.IsDuringInfiniteEnergy());

        player.ChangeEnergy(-1, Lost, isBroadcastMessage: true);
        player.ChangePropCount("InfiniteEnergy=1", Given, isBroadcastMessage: true);
        Assert.Equal(5, player.GetEnergyCount());
        Restart();
        Assert.True(player.IsDuringInfiniteEnergy());
    }

    void Do(string step)
    {
        // Without its letters, "clock-65" leaves -65, and "lose" leaves nothing, which counts as
        // 0. The switch below removes the number instead and keeps the word.
        double minutes = double.TryParse(step.TrimStart("abcdefghijklmnopqrstuvwxyz".ToCharArray()), out double number) ? number : 0;
        switch (step.TrimEnd("+-.0123456789".ToCharArray()))
        {
            case "lose": player.ChangeEnergy(-1, Lost, isBroadcastMessage: true); break;
            case "begin": MemoryHelper.SetBattleEnergyFlag(true); break;
            // The flag is still set when the game closes, and the next start takes the life for
            // it.
            case "leave": MemoryHelper.SetBattleEnergyFlag(true); Restart(); break;
            case "give": player.ChangeEnergy(1, Given, isBroadcastMessage: true); break;
            case "fill": player.FillEnergy(Given, isBroadcastMessage: true); break;
            case "unlimited": player.ChangePropCount("InfiniteEnergy=1", Given, isBroadcastMessage: true); break;
            case "pass": player.SetBattlePassActivityPassState(true); break;
            case "nopass": player.SetBattlePassActivityPassState(false); break;
            // Raises the limit without filling the lives, unlike "pass": 5 of 8 are left and a
            // countdown of 30 minutes begins, where "pass" gives 8 at once.
            case "max": EnergyDataManager.instance.SetEnergyRecoverMax(8); player.GetBattlePassActivityData(0).is_pass = true; break;
            // The game runs for 62 seconds with the new clock, which is why the expected minutes
            // drop by one, as from 20 to 19.
            case "clock": SetClock(minutes, seconds: 62); break;
            // The error is taken back after two seconds, so the clock is right again when the step
            // ends.
            case "blink": SetClock(minutes, seconds: 2); SetClock(-minutes, seconds: 2); break;
            case "wake":
                // The ten minutes pass without the game running, so the first thing it sees after
                // them is the wrong clock.
                game.Clock.Now += TimeSpan.FromMinutes(10);
                goto case "blink";
            case "shut": Restart(0, minutes); break;
            case "wait": Wait(minutes); break;
            case "close": Restart(minutes); break;
            default: throw new ArgumentException(step);
        }
    }

    /// <summary>
    /// The time jumps in one go, and the game runs only after the jump.
    /// </summary>
    void Wait(double minutes)
    {
        game.Clock.Now += TimeSpan.FromMinutes(minutes);
        game.Run();
    }

    /// <summary>Shifts the machine's clock, and runs the game for some seconds.</summary>
    void SetClock(double minutes, double seconds)
    {
        game.Clock.Error += TimeSpan.FromMinutes(minutes);
        game.Run(seconds);
    }

    void Restart(double minutes = 0, double clockError = 0)
    {
        // The old game runs on for 5.1 seconds before it quits. The clock is changed only between
        // the two games, so neither of them sees the jump while running.
        game.Run(5.1);
        game.Quit();
        game.Clock.Now += TimeSpan.FromMinutes(minutes);
        game.Clock.Error += TimeSpan.FromMinutes(clockError);
        game = new TestGame(game);
        player = game.StartPlayer();
    }
}
