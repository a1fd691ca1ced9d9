using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Helpers for the controls that move pieces.</summary>
static class PieceViewMovement
{
    /// <summary>Gets the view of a block, ready to be moved: its previous movement is stopped and its scale is reset.</summary>
    public static Node? TakeView(BlockBase? block)
    {
        if (block is null || BattleManager.instance.GetElementObject(block.ObjUUID) is not { } view) return null;
        Settle(view);
        return view;
    }

    /// <summary>Stops the movement of a view. Otherwise, an older movement could finish last and leave the view in the wrong cell.</summary>
    public static void Settle(Node view)
    {
        view.World.Tweens.KillAll(view);
        view.Scale = Vector2.One;
    }

    public static void SetOrder(Node? view, EBattleOrderInLayer order) => view?.Get<BattlePieces>()?.SetOrderInLayer((int)order);

    /// <summary>Scales a view up or down and back again, within the duration of a move.</summary>
    public static void Pulse(Node? view, float size, float seconds)
    {
        if (view is null) return;
        new Sequence(view)
            .Append(view.ScaleTo(size, seconds / 2).Ease(Eases.Linear))
            .Append(view.ScaleTo(1, seconds / 2).Ease(Eases.Linear));
    }
}
