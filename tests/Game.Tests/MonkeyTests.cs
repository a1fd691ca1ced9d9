using System.Numerics;

namespace Hedgerow.Tests;

/// <summary>Somebody who taps, drags and goes back at random, for minutes: nothing may fail, and the game must go on answering.</summary>
public sealed class MonkeyTests
{
    const int Deeds = 400;

    readonly List<string> places = [];

    static WindowHandler Window => GameManager.instance.Window;

    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(8)]
    public void Random_taps_break_nothing(int seed)
    {
        using var game = new TestGame();
        var chance = new Random(seed);
        GameManager.Boot(game.World);
        game.RunUntil(() => GameManager.instance.Scene is { LoadingState: ESceneLoadingState.Complete });
        for (int deed = 0; deed < Deeds && !GameManager.instance.IsQuitting; deed++)
        {
            Do(game, chance);
            places.Add($"{GameManager.instance.Scene.CurrentSceneType} {Window.CurrentWindow?.WindowName}");
            Assert.True(game.Errors.Count == 0, $"{string.Join('\n', game.Errors)}\nafter {string.Join(", ", places.TakeLast(12))}");
            // Workers need real time.
            game.RunUntil(() => Window.IsInteractEnable());
        }
    }

    static void Do(TestGame game, Random chance)
    {
        Renderer screen = game.World.Renderer;
        var place = new Vector2(chance.NextSingle() * screen.Viewport.Width, chance.NextSingle() * screen.Viewport.Height);
        MyButton[] buttons = [.. GameManager.instance.RootCanvas!.Node.GetAll<MyButton>().Where(button => button.IsLive)];
        // Mostly somewhere that answers.
        if (chance.Next(3) > 0 && buttons.Length > 0) place = screen.ToPixel(buttons[chance.Next(buttons.Length)].Node.WorldPosition);
        game.Machine.MovePointer(place);
        switch (chance.Next(12))
        {
            case 0: game.Machine.Hit(Key.Escape); break;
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
            default: game.Click(); break;
        }
        game.Run(chance.Next(6) switch { 0 => 0, 1 => 0.05, 2 => 0.2, 3 => 0.5, 4 => 1, _ => 2.5 });
    }
}
