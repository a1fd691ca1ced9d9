using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>Players who tap, drag, go back and leave at random: there must be no errors, and the game must keep responding.
/// Every second player has a server with all its events. HEDGEROW_MONKEYS sets the number of players.</summary>
public sealed class MonkeyTests : EventTest
{
    const int Deeds = 400;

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
            Do(game, chance);
            places.Add($"{GameManager.instance.Scene.CurrentSceneType} {Window.CurrentWindow?.WindowName}");
            Assert.True(game.Errors.Count == 0, $"{string.Join('\n', game.Errors)}\nafter {string.Join(", ", places.TakeLast(12))}");
            // Background threads need real time.
            game.RunUntil(() => Window.IsInteractEnable());
        }
    }

    static bool IsPlaying => BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running, IsMissionComplete: false };

    static void Do(TestGame game, Random chance)
    {
        Renderer screen = game.World.Renderer;
        var place = new Vector2(chance.NextSingle() * screen.Viewport.Width, chance.NextSingle() * screen.Viewport.Height);
        MyButton[] buttons = [.. GameManager.instance.RootCanvas!.Node.GetAll<MyButton>().Where(button => button.IsLive)];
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
            // Messages and replies to purchases can arrive at any time.
            case 3: Permanent_Tips.instance.Show("save_disk_full"); break;
            case 4 when chance.Next(3) == 0: Window.ShowWindow(nameof(Page_PurchaseScucess), [new PurchaseScucessData([], false, false)]); break;
            case 5 or 6 or 7 when IsPlaying: PictureTool.HintedMove.Play(); break;
            case 8 when IsPlaying:
                LevelGame.AlmostMeetGoals();
                PictureTool.HintedMove.Play();
                break;
            default: game.Click(); break;
        }
        game.Run(chance.Next(6) switch { 0 => 0, 1 => 0.05, 2 => 0.2, 3 => 0.5, 4 => 1, _ => 2.5 });
    }
}
