using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>A season with the game's own server, whose calendar goes by the test's clock.</summary>
public sealed class SeasonPassTests : IAsyncLifetime
{
    readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    TestGame game = new();
    GameServer server = null!;

    static Hedgerow.SeasonPass Season => TimedEvents.instance.SeasonPass;

    static string? Page => GameManager.instance.Window.CurrentWindow?.WindowName;

    public async Task InitializeAsync()
    {
        Clock.Source = game.Clock;
        server = await GameServer.Start(folder);
        HttpWrapper.StartOwnServer = () => Task.FromResult(server.RouterUrl);
    }

    public async Task DisposeAsync()
    {
        HttpWrapper.StartOwnServer = null;
        Clock.Source = TimeProvider.System;
        game.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_season_opens_brings_keys_and_awards_ends_once_and_makes_room_for_the_next()
    {
        game.GoHome(passed: 20);
        game.RunUntil(() => Page == nameof(Page_BattlePassActivityOpen));
        game.Press("Btn_Goto");
        game.RunUntil(() => Page == nameof(Page_BattlePassActivity));
        int first = Season.Info!.cycling;
        game.Run(4);
        game.Press("Btn_Activate");
        game.Press("Btn_Activate");
        game.RunUntil(() => Page == nameof(Page_BattlePassBuyOver));
        game.Press("Btn_Continue");
        game.RunUntil(() => Page == nameof(Page_BattlePassActivityActivate));
        Assert.Equal(8, UserDataManager.instance.MaxEnergy);
        Win(ELevelType.Normal);
        Win(ELevelType.Difficult);
        Assert.Equal(4, Season.Progress.CurCount);

        Restart();
        Assert.True(Season.IsActivated);
        Assert.True(Season.Claim(Season.Road.Free[1], isFree: true));
        Assert.False(Season.Claim(Season.Road.Free[1], isFree: true));
        Assert.False(Season.Claim(Season.Road.Free[3], isFree: true));
        Award[] rest = [.. Season.Rest.Awards];
        Assert.NotEmpty(rest);

        // The end falls into a level, and the machine sleeps for a week.
        TimedEvents.instance.LevelStarted(new EnterBattleData());
        game.Clock.Now = DateTimeOffset.FromUnixTimeSeconds(Season.Info!.end_ts).AddDays(7);
        game.Run(3);
        TimedEvents.instance.LevelWon(new EnterBattleData());
        Assert.Equal(5, Season.Progress.CurCount);
        game.RunUntil(() => Page == nameof(Page_BattlePassActivityOpen));
        int gold = UserDataManager.instance.UserData.Gold.Value;
        game.Press("Btn_Goto");
        game.RunUntil(() => Page == nameof(Page_AwardGeneral));
        gold += rest.Where(award => award.Id == "Gold").Sum(award => (int)award.Count);
        Assert.Equal(gold, UserDataManager.instance.UserData.Gold.Value);

        game.RunUntil(() => Season.Info?.cycling == first + 1);
        Assert.Equal((0, false, EBattlePassActivityTimeState.NoJoin), (Season.Progress.CurCount, Season.IsActivated, Season.State));
        Restart();
        game.Run(3);
        Assert.Equal((first + 1, gold), (Season.Info!.cycling, UserDataManager.instance.UserData.Gold.Value));
        Assert.Empty(game.Errors);
    }

    static void Win(ELevelType type)
    {
        var level = new EnterBattleData { LevelType = type };
        TimedEvents.instance.LevelStarted(level);
        TimedEvents.instance.LevelWon(level);
    }

    void Restart()
    {
        game.Quit();
        game = new TestGame(game);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { IsLoadingScene: false, CurrentSceneType: ESceneType.CityScene } && HttpWrapper.instance.IsLogin && Season.Info is not null);
    }
}
