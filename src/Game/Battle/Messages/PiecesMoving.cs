using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>What the controls that move pieces share.</summary>
static class PiecesMoving
{
    /// <summary>The view of a block, ready to be moved: whatever still moved it has ended, and it has its own size again.</summary>
    public static Node? TakeView(BlockBase? block)
    {
        if (block is null || BattleManager.instance.GetElementObject(block.ObjUUID) is not { } view) return null;
        Settle(view);
        return view;
    }

    /// <summary>Ends what moves a view; an older move would else write last and leave it in a wrong cell.</summary>
    public static void Settle(Node view)
    {
        view.World.Tweens.KillAll(view);
        view.Scale = Vector2.One;
    }

    public static void SetOrder(Node? view, EBattleOrderInLayer order) => view?.Get<BattlePieces>()?.SetOrderInLayer((int)order);

    /// <summary>Grows or shrinks a view and brings it back, over the time of a move.</summary>
    public static void Pulse(Node? view, float size, float seconds)
    {
        if (view is null) return;
        new Sequence(view)
            .Append(view.ScaleTo(size, seconds / 2).Ease(Eases.Linear))
            .Append(view.ScaleTo(1, seconds / 2).Ease(Eases.Linear));
    }
}
