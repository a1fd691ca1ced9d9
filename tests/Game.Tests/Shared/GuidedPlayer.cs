/*
 * Plays through the guide by turning each step's configuration into pointer input on the headless
 * machine. Follow loops over the steps, Do chooses one action for each, and Drag and PointAt
 * convert board cells to pixels.
 */
using MatchThree;

namespace Hedgerow.Tests;

/// <summary>A new player who follows the guide with the pointer.</summary>
static class GuidedPlayer
{
    /// <summary>Completes all steps of the current guide, if there is one.</summary>
    public static void Follow(TestGame game)
    {
        Permanent_Guide guide = Permanent_Guide.instance;
        while (guide.CurrentGuideConfig is { } step)
        {
            game.Run(0.6);
            Do(game, step);
            // Waiting for the step to change keeps the loop from acting twice on one step; if it
            // never changes, the test fails here.
            game.RunUntil(() => guide.CurrentGuideConfig != step, 60);
        }
    }

    /// <summary>Swaps two cells.</summary>
    public static void Drag(TestGame game, CoordinateInt from, CoordinateInt to)
    {
        PointAt(game, from);
        game.Machine.Press();
        // Input is gathered once per game step, so press, move and release each need their own.
        game.Run();
        PointAt(game, to);
        game.Run();
        game.Machine.Release();
        game.Run();
    }

    /// <summary>Performs the action that a step asks for.</summary>
    public static void Do(TestGame game, ConfigGuide step)
    {
        List<CoordinateInt> swap = GuideCells.Of(step.SwapPos), taps = GuideCells.Of(step.DoubleClickPos), uses = GuideCells.Of(step.PropUsePos);
        if (step.ShowOkBtn == 1) game.Press(Permanent_Guide.instance.Node.FindBelow("Btn_OK")!, 0);
        else if (step.SelectedGameObject.Length > 0)
            game.Press(GameManager.instance.Window.CurrentWindow!.TargetUIBase!.GetGameObject(step.SelectedGameObject)!, 0);
        else if (swap.Count > 0) Drag(game, swap[0], swap[1]);
        else
        {
            // Throws if the step names no cell at all.
            PointAt(game, taps.Concat(uses).First());
            // The array only sets the number of clicks: two for a double-click cell, one for a
            // prop.
            foreach (CoordinateInt _ in taps.Count > 0 ? new CoordinateInt[2] : new CoordinateInt[1]) game.Click(0.1);
        }
    }

    static void PointAt(TestGame game, CoordinateInt cell) => game.Machine.MovePointer(game.World.Renderer.ToPixel(BattleHelper.GetPos(cell.column, cell.row)));
}
