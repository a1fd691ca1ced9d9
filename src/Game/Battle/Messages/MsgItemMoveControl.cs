using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleOrderInLayer;

namespace Hedgerow;

/// <summary>Keeps flies on the pieces that carry them, and creates the views of new items.</summary>
public sealed class MsgItemMoveControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ItemMove;

    protected override void HandleMsg(MsgBase msg)
    {
        foreach (ItemBase item in ((MsgItemMove)msg).needMoveItemList)
        {
            Node? view = BattleManager.instance.GetElementObject(item.ObjUUID) ?? BattleManager.instance.CreateElement(item);
            if (view is null || item is not ItemFly { AttachPieces: { } pieces }) continue;
            EBattleOrderInLayer order = pieces.DropState == DropState_None ? Fly : pieces.isMoveStraight() ? MaskItem : ItemSlatMove;
            BattleHelper.SetRendererSortingOrder(view, (int)order);
            // The view of a piece may be ahead of the rules.
            view.Position = BattleManager.instance.GetElementObject(pieces.ObjUUID)?.Position ?? new Vector2(pieces.CurrentPos.x, pieces.CurrentPos.y);
        }
    }
}
