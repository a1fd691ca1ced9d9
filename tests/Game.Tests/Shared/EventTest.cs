using Hedgerow.Server;

namespace Hedgerow.Tests;

/// <summary>Base class for tests with the game's own server, whose calendar follows the test's clock.</summary>
public abstract class EventTest : IAsyncLifetime
{
    private protected readonly string folder = Directory.CreateTempSubdirectory("hedgerow").FullName;
    private protected GameServer server = null!;

    private protected TestGame game = new();

    protected static string? Page => GameManager.instance.Window.CurrentWindow?.WindowName;

    private protected static UserDataManager User => UserDataManager.instance;

    public async Task InitializeAsync()
    {
        Clock.Source = game.Clock;
        server = await GameServer.Start(folder);
        HttpWrapper.StartOwnServer = () => Task.FromResult(server.RouterUrl);
    }

    public async Task DisposeAsync()
    {
        HttpWrapper.StartOwnServer = null;
        Clock.Source = new EveningClock();
        game.Dispose();
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Waits for a page, and closes those that other features open by themselves.</summary>
    protected void WaitFor(string page) => game.RunUntil(() =>
    {
        if (Page != page) CloseOther();
        return Page == page;
    });

    /// <summary>Closes pages until the home page opens nothing more by itself.</summary>
    protected void WaitForRest()
    {
        // Today's events may open pages.
        game.RunUntil(() => TimedEvents.instance.Running<Activity_Wheel>() is not null);
        const double rest = 1.5;
        double quiet = 0;
        game.RunUntil(() =>
        {
            CloseOther();
            quiet = GameManager.instance.Window.CurrentWindow?.TargetUIBase is Page_City { IsPlayingFlyAnimation: false } ? quiet + World.StepTime : 0;
            return quiet >= rest;
        });
    }

    /// <summary>Closes a page that has opened by itself. Lets the home page open the next one now instead of after the next level.</summary>
    protected static void CloseOther()
    {
        // A hand on the home page waits until the button that it points at is pressed.
        if (Page == nameof(Page_City)) Permanent_CustomGuide.instance.Target?.Get<MyButton>()!.Click();
        if (Page is null or nameof(Page_City)) return;
        GameManager.instance.Window.GetUIBase<Page_City>()?.HasOpenedPage = false;
        GameManager.instance.Window.CurrentWindow!.TargetUIBase?.OnCloseBtnClick();
    }

    /// <summary>Opens boxes and takes the awards in them until a condition is met.</summary>
    protected void TakeAwardsUntil(Func<bool> condition) => game.RunUntil(() =>
    {
        if (Page == nameof(Page_AwardBoxOpenNew) && game.Part("Tran_Continue").FindBelow("Btn_Continue") is { IsActiveInTree: true } next)
            game.Press(next, 0.2);
        return condition();
    });

    /// <summary>Restarts the game, and waits until it knows the current events.</summary>
    protected void Restart()
    {
        game.Quit();
        game = new TestGame(game);
        game.GoHome();
        game.RunUntil(() => HttpWrapper.instance.IsLogin && TimedEvents.instance.SeasonPass.Info is not null);
    }

    /// <summary>Sends a request whose reply arrives only when the test says so.</summary>
    private protected LostReplies Hold(string request, Action send, bool reachesServer = true)
    {
        var late = new LostReplies(request, reachesServer);
        GameManager.instance.Http.Transport = late;
        send();
        game.RunUntil(() => late.HasRequest);
        GameManager.instance.Http.Transport = HttpTransport.Web;
        return late;
    }

    protected static void Win(ELevelType type = ELevelType.Normal)
    {
        var level = new EnterBattleData { LevelType = type };
        TimedEvents.instance.LevelStarted(level);
        TimedEvents.instance.LevelWon(level);
    }
}
