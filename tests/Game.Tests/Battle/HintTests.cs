/*
 * Checks with a running level that idle time makes the hint move pieces, and that clearing hints
 * or switching them off puts the pieces back at rest.
 */
using System.Numerics;

namespace Hedgerow.Tests;

public sealed class HintTests
{
    [Fact]
    public void A_hint_appears_after_five_seconds_until_the_board_changes()
    {
        using var game = new LevelGame(6);
        game.Run(1.3);
        Assert.Empty(Moved());
        game.Run(1.2);
        Assert.NotEmpty(Moved());

        MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
        Assert.Empty(Moved());
        // Clearing starts the wait again: nothing moves after 4.8 seconds, but the hint is back
        // after 4.8 + 0.6 = 5.4.
        game.Run(4.8);
        Assert.Empty(Moved());
        game.Run(0.6);
        Assert.NotEmpty(Moved());

        MemoryHelper.SetHintState(false);
        MsgSwapTipsInfoControl.instance.LoadHintOpenState();
        Assert.Empty(Moved());
        game.Run(12);
        Assert.Empty(Moved());
    }

    /// <summary>Pieces that are not at rest.</summary>
    static IEnumerable<BattlePieces> Moved() => LevelGame.Battle.ElementObjects.Values.Select(view => view.Get<BattlePieces>()).OfType<BattlePieces>()
        .Where(view => view.Pieces is { } pieces
            && (view.Node.Scale != Vector2.One || Vector2.Distance(view.Node.Position, BattleHelper.GetPos(pieces.Column, pieces.Row)) > 0.001f));
}
