namespace Hedgerow.Tests;

/// <summary>The warnings that a player sees, one press after the other, when leaving a level.</summary>
public sealed class LevelStakesTests : IDisposable
{
    static readonly Stake streak = new("icon_streak", 2, "fly_sure"), fish = new("icon_collect", 5, "collectactivity_007");
    static readonly ReachableAward pass = new("icon_pass", 10, new AwardBoxBaseData { award = "Gold=50" }, "seasonpass_027");

    readonly TestGame game = new();

    public LevelStakesTests() => game.BootResources();

    public void Dispose() => game.Dispose();

    /// <param name="stakes">s: a win streak, f: collected fish, p: an award of the season pass is near.</param>
    [Theory]
    [InlineData("")]
    [InlineData("s", "You'd lose your streak!")]
    [InlineData("f", "You'd lose goldfish!")]
    [InlineData("sf", "You'd lose your streak and goldfish!")]
    [InlineData("fsf", "You'd lose goldfish, your streak and goldfish!")]
    [InlineData("p", "Win, and your keys earn you this!")]
    [InlineData("sfp", "You'd lose your streak and goldfish!", "Win, and your keys earn you this!")]
    public void Every_reason_to_stay_is_shown_once(string stakes, params string[] told)
    {
        Node page = new("Page", RootCanvas.Create(game.World).Node);
        StakesPanel panel = game.World.Assets.Create("Stakes", page)!.Get<StakesPanel>()!;
        var atStake = new LevelStakes([.. stakes.Where(letter => letter != 'p').Select(letter => letter == 's' ? streak : fish)],
            stakes.Contains('p') ? pass : null);
        var heard = new List<string>();
        while (panel.ShowNext(atStake)) heard.Add(panel.Node.GetAll<Label>().First(text => text.Node.IsActiveInTree).Text);
        Assert.Equal(told, heard);
    }

    /// <summary>Starts the win streak event for a player who has already won some levels in it.</summary>
    internal static void BeginStreak(int wins)
    {
        MemoryHelper.SetContinuousVictoryCycle(1);
        MemoryHelper.SetContinuousVictoryTimes(wins, checkTriggerCityEvent: false);
        TimedEvents.instance.LoadActivityList([new Activity_ContinueVictory
        {
            event_id = (int)EActivityType.ContinueVictory,
            cycling = 1,
            end_ts = Device.UnixTime + 9000,
            buff = ["Prop_1=1", "Prop_1=1+Prop_3=1", "Prop_1=1+Prop_3=1+Prop_12=1"],
        }], fromServer: true);
    }
}
