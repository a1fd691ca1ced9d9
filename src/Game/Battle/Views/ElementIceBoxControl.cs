using MatchThree;

namespace Hedgerow;

/// <summary>A box of ice around a piece. It is attached to the view of the piece and falls with it.</summary>
public sealed class ElementIceBoxControl : ElementPictureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_IceBox;
    protected override bool IsSetDefaultPos => false;
    protected override bool IsSetDefaultParent => false;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.IceBox_Up;

    protected override Node? DoCreate(ItemBase item)
    {
        Node box = base.DoCreate(item)!;
        Hang(box, (ItemIceBox)item);
        return box;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        var item = (ItemIceBox)msg.matchItem!;
        if (item.ItemLevel is not (0 or 1)) return;
        Sound(item.ItemLevel == 1 ? "sfx_IceBox_Clear2" : "sfx_IceBox_Clear1");
        Node? box = ShowHit(item);
        if (box is not null && item.ItemLevel > 0) Hang(box, item);
        // A melting box stays where it is: its piece is free now, and may disappear at any moment.
        else box?.SetParent(Battle.ElementRootObject);
        Burst(box, EBattleParticleType.Effect_IceBox_0);
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_ItemMove) return;
        foreach (ItemBase item in ((MsgItemMove)msg).needMoveItemList)
            if (item is ItemIceBox box && box.isMatchStateNone() && ViewOf(box) is { } view && view.Parent != (CarrierOf(box) ?? Battle.ElementRootObject))
                Hang(view, box);
    }

    /// <summary>Attaches a box to the view of its piece. A box that has lost its piece waits in its cell for the next one.</summary>
    static void Hang(Node box, ItemIceBox item)
    {
        Node? carrier = CarrierOf(item);
        box.SetParent(carrier ?? Battle.ElementRootObject, keepPlace: false);
        box.Position = carrier is null ? BattleHelper.GetPos(item.Column, item.Row) : default;
        box.Depth = -5;
    }

    static Node? CarrierOf(ItemIceBox item) => BattleManager.ViewOf(item.AttachPieces)?.CommonObj;
}
