using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>Players who tap, drag, go back and leave at random: there must be no errors, and the game must keep responding.
/// Every second player has a server with all its events. HEDGEROW_MONKEYS sets the number of players.</summary>
public sealed class MonkeyTests : EventTest
{
    const int Deeds = 400;

    /// <summary>The longest series of deeds on the same page. Even in a level, the hints and the random clicks lead on much sooner.</summary>
    const int MaxStay = 150;

    static readonly int[] PassedLevels = [0, 30, 6, 98];

    static readonly int Players = int.TryParse(Environment.GetEnvironmentVariable("HEDGEROW_MONKEYS"), out int wanted) ? wanted : 4;

    readonly List<string> places = [];

    static WindowHandler Window => GameManager.instance.Window;

    public static TheoryData<int> Seeds => [.. Enumerable.Range(0, Players)];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Random_taps_break_nothing(int seed)
    {
        if (seed % 2 == 0) HttpWrapper.StartOwnServer = null;
        var chance = new Random(seed);
        FileHelper.WriteStringToFile(PathTool.UserDataPath,
            JsonHelper.SerializeObject(new UserData { MaxPassLevelId = PassedLevels[seed % PassedLevels.Length], Gold = 3000 }));
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { LoadingState: ESceneLoadingState.Complete });
        for (int deed = 0; deed < Deeds && !GameManager.instance.IsQuitting; deed++)
        {
            // The other machine signs out again.
            if (Page == nameof(Page_AccountClash) && chance.Next(8) == 0) MessageDispatcher.SendMessage(DispatcherName.SOCKET_LOGIN_SUCCESS);
            Do(game, chance);
            places.Add($"{GameManager.instance.Scene.CurrentSceneType} {Window.CurrentWindow?.WindowName}");
            Assert.True(game.Errors.Count == 0, $"{string.Join('\n', game.Errors)}\nafter {string.Join(", ", places.TakeLast(12))}");
            // Background threads need real time.
            game.RunUntil(AcceptsInput);
            Assert.False(places.Count >= MaxStay && places.TakeLast(MaxStay).Distinct().Count() == 1, $"there is no way out of {places[^1]}");
        }
    }

    static bool IsPlaying => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running, IsMissionComplete: false };

    /// <summary>Whether the player can press buttons and, if nothing covers a board at rest, move its pieces.</summary>
    static bool AcceptsInput() => Window.IsInteractEnable()
        && (!IsPlaying || !LevelGame.Rules.isWaitingForSwap() || Window is not { IsBlockedByOverlay: false, CurrentWindow.WindowName: nameof(Page_Battle) }
            || Permanent_Guide.instance.IsGuiding || TouchManager.instance!.EnableTouch);

    static void Do(TestGame game, Random chance)
    {
        Renderer screen = game.World.Renderer;
        var place = new Vector2(chance.NextSingle() * screen.Viewport.Width, chance.NextSingle() * screen.Viewport.Height);
        // Every second press only considers buttons that would react.
        bool isSensible = chance.Next(2) == 0;
        MyButton[] buttons = [.. GameManager.instance.RootCanvas!.Node.GetAll<MyButton>()
            .Where(button => button.IsLive && (!isSensible || game.World.Ui.Reaches(button.Node)))];
        // Mostly press a button.
        if (chance.Next(3) > 0 && buttons.Length > 0) place = screen.ToPixel(buttons[chance.Next(buttons.Length)].Node.WorldPosition);
        game.Machine.MovePointer(place);
        switch (chance.Next(16))
        {
            case 0: game.Machine.Hit(Key.Escape); break;
            case 14 or 15: game.Machine.Hit(Key.Enter); break;
            case 11: game.Machine.Scroll(chance.Next(-9, 10)); break;
            case 12: game.Machine.WindowSize = new Vector2(chance.Next(200, 1600), chance.Next(300, 1200)); break;
            case 13:
                game.Machine.SetFocus(false);
                game.Machine.Minimize(true);
                game.Run(0.1);
                game.Clock.Now += TimeSpan.FromMinutes(chance.Next(90));
                game.Machine.Minimize(false);
                game.Machine.SetFocus(true);
                break;
            case 1:
                game.Machine.Press();
                game.Run(0.05);
                game.Machine.MovePointer(place + new Vector2(chance.Next(-80, 80), chance.Next(-80, 80)));
                game.Run(0.05);
                game.Machine.Release();
                break;
            case 2:
                game.Click();
                game.Click();
                break;
            case 3: Permanent_Tips.instance.Show("save_disk_full"); break;
            case 4: Surprise(game, chance); break;
            case 5 or 6 or 7 when IsPlaying: PictureTool.HintedMove.Play(); break;
            case 8 when IsPlaying:
                LevelGame.AlmostMeetGoals();
                PictureTool.HintedMove.Play();
                break;
            default: game.Click(); break;
        }
        game.Run(chance.Next(6) switch { 0 => 0, 1 => 0.05, 2 => 0.2, 3 => 0.5, 4 => 1, _ => 2.5 });
    }

    /// <summary>What the server and the clock can cause at any time, whatever the player is doing.</summary>
    static void Surprise(TestGame game, Random chance)
    {
        switch (chance.Next(6))
        {
            case 0: Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]); break;
            case 1: new GeneralAwardData([new Award(ItemId.Gold, 20), new Award(ItemId.Hammer, 1)]).Show(); break;
            case 2: Window.ShowWindow(nameof(Page_AccountClash)); break;
            case 3: WebSocketWrapper.instance.DispatchBroadcast(new Proto_KickRespPush()); break;
            case 4:
                GameManager.instance.Http.Transport = chance.Next(2) == 0 ? HttpTransport.Web : new LostAnswers("") { IsOffline = true };
                WebSocketWrapper.instance.CloseWebSocket();
                break;
            // Events end at midnight.
            case 5: game.Clock.Now = game.Clock.Now.Date.AddDays(1).AddSeconds(-1); break;
        }
    }
}
