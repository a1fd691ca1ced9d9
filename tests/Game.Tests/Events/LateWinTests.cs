using System.Numerics;
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>The way from a win to the next level, late in the game: wins bring items for several events, and some of them fill a box.</summary>
public sealed class LateWinTests : EventTest
{
    const int Wins = 8, ItemsPerLevel = 12;

    /// <summary>Seconds from the last goal to the next move that three out of four wins may take.</summary>
    const double MostTime = 5;

    /// <summary>Seconds between two presses.</summary>
    const double Gap = 0.3;

    /// <summary>The buttons that lead to the next level.</summary>
    static readonly string[] NextButtons = ["Btn_SkipStep", "Btn_Continue", "Btn_StartGame", "Btn_Level"];

    /// <summary>The position of the level button at rest. Players press there even while it is still moving in.</summary>
    Vector2 levelButton;

    static bool CanMove => Page == nameof(Page_Battle)
        && BattleManager.instance is { BattleStatus: EBattleStatus.BattleStatus_Running, IsMissionComplete: false }
        && LevelGame.Rules.isWaitingForSwap() && TouchManager.instance!.EnableTouch && GameManager.instance.Window.IsInteractEnable();

    [Fact]
    public void The_next_move_is_possible_soon_after_a_win_even_with_rewards()
    {
        // A day on which goldfish, gems and keys can be collected.
        game.Clock.Now = new DateTimeOffset(2026, 5, 12, 18, 0, 0, TimeSpan.Zero);
        MatchDataPool.ResetRandom(7);
        game.GoHome(passed: 47);
        WaitForRest();
        levelButton = PlaceOf(game.Part("Btn_Level"));
        User.SetInfiniteDoubleBuffLeftTime(3600);
        TimedEvents.instance.Collection!.ChangeCollectionAddCount(ItemsPerLevel);
        PressOn();
        List<double> times = [];
        while (times.Count < Wins)
        {
            LevelGame.AlmostMeetGoals();
            while (!BattleManager.instance.IsMissionComplete)
            {
                Assert.True(PictureTool.HintedMove.Play());
                game.RunUntil(() => CanMove || BattleManager.instance.IsMissionComplete);
            }
            game.RunUntil(() => Page == nameof(Page_BattleMissionComplete));
            times.Add(PressOn());
        }
        Assert.True(times.Order().ElementAt(Wins * 3 / 4 - 1) <= MostTime, string.Join(", ", times.Select(time => $"{time:0.0} s")));
        Assert.Empty(game.Errors);
    }

    /// <summary>Presses whatever leads to the next level, at once and then again and again. Returns the seconds until the player can make a move.</summary>
    double PressOn()
    {
        DateTimeOffset start = game.Clock.Now, pressed = start;
        Node? last = null;
        game.RunUntil(() =>
        {
            Node? page = GameManager.instance.Window.CurrentWindow?.WindowObj;
            Node? next = NextButtons.Select(name => page?.FindBelow(name)).FirstOrDefault(static node => node is { IsActiveInTree: true }) ?? page;
            if (CanMove || next is null || (next == last && (game.Clock.Now - pressed).TotalSeconds < Gap)) return CanMove;
            (last, pressed) = (next, game.Clock.Now);
            // Elsewhere, press beside the board.
            game.Machine.MovePointer(next == page ? new Vector2(levelButton.X, 3) : next.Name == "Btn_Level" ? levelButton : PlaceOf(next));
            game.Click();
            return CanMove;
        });
        return (game.Clock.Now - start).TotalSeconds;
    }

    Vector2 PlaceOf(Node node) => game.World.Renderer.ToPixel(node.WorldPosition);
}
