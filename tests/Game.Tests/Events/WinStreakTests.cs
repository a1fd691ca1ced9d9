namespace Hedgerow.Tests;

public sealed class WinStreakTests : IDisposable
{
    readonly TestGame game = new();
    readonly EnterBattleData level = new();

    public WinStreakTests()
    {
        game.StartPlayer().UserData.MaxPassLevelId = 19;
        new Node("TimedEvents").Add<TimedEvents>();
    }

    static TimedEvents Events => TimedEvents.instance;

    public void Dispose() => game.Dispose();

    /// <param name="story">w: a level is won, l: lost, n: the next run starts, e: its time is up, t: the server
    /// withdraws it, r: the list of the first run is received again, c: only the cached list is loaded, x: the clock is wrong for a moment.</param>
    [Theory]
    [InlineData("", "")]
    [InlineData("w", "Prop_1")]
    [InlineData("ww", "Prop_1 Prop_3")]
    [InlineData("wwwww", "Prop_1 Prop_3 Prop_12")]
    [InlineData("wwrc", "Prop_1 Prop_3")]
    [InlineData("wwl", "")]
    [InlineData("wwlw", "Prop_1")]
    [InlineData("wwnw", "Prop_1")]
    [InlineData("wwnwr", "Prop_1 Prop_3")]
    [InlineData("wwe", "")]
    [InlineData("wwew", "")]
    [InlineData("wwt", "")]
    [InlineData("wwtwr", "Prop_1 Prop_3")]
    [InlineData("wwx", "Prop_1 Prop_3")]
    public void Consecutive_wins_add_helpers_to_the_next_level(string story, string helpers)
    {
        Send(1);
        foreach (char step in story)
        {
            switch (step)
            {
                case 'w': Events.LevelWon(level); break;
                case 'l': UserDataManager.instance.LoseLevel(); break;
                case 'r': Send(1); break;
                case 'c': Send(1, fromServer: false); break;
                case 'n': Send(2); break;
                case 't': Events.LoadActivityList([new OtherActivity()], fromServer: true); break;
                case 'x':
                    game.Clock.Error = TimeSpan.FromHours(3);
                    game.Run(2);
                    game.Clock.Error = default;
                    game.Run(2);
                    break;
                case 'e':
                    game.Clock.Now += TimeSpan.FromHours(2);
                    game.Run(2);
                    break;
            }
        }
        Assert.Equal(helpers, string.Join(' ', Events.WinStreak.GetContinuousVictoryAwardProp()));
    }

    [Fact]
    public void Wins_count_from_the_level_that_unlocks_the_streak()
    {
        UserDataManager.instance.UserData.MaxPassLevelId = 12;
        Send(1);
        Events.LevelWon(level);
        Assert.Empty(Events.WinStreak.GetContinuousVictoryAwardProp());
        UserDataManager.instance.UserData.MaxPassLevelId = 13;
        Events.LevelWon(level);
        Send(1);
        Assert.Equal(["Prop_1"], Events.WinStreak.GetContinuousVictoryAwardProp());
    }

    /// <summary>Loads the list as a server sends it: as text, not as objects.</summary>
    void Send(int cycling, bool fromServer = true)
    {
        long end = game.Clock.Now.ToUnixTimeSeconds() + 3600;
        string list =
            $$"""
            [{"event_id":99,"cycling":1},
             {"event_id":1,"cycling":{{cycling}},"end_ts":{{end}},"limit_level":14,"buff":["Prop_1=1","Prop_1=1+Prop_3=1","Prop_1=1+Prop_3=1+Prop_12=1"]}]
            """;
        Events.LoadActivityList(JsonHelper.DeserializeObject<List<ActivityInfo>>(list)!, fromServer);
    }
}
