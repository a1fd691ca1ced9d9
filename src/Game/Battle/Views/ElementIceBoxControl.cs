using MatchThree;

namespace Hedgerow;

/// <summary>A box of ice around a piece. It hangs on the piece's view and falls with it.</summary>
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
        int left = msg.matchItem!.ItemLevel;
        if (left is not (0 or 1)) return;
        Sound(left == 1 ? "sfx_IceBox_Clear2" : "sfx_IceBox_Clear1");
        Node? box = ShowHit(msg.matchItem);
        if (box is not null) Hang(box, (ItemIceBox)msg.matchItem);
        Burst(box, EBattleParticleType.Effect_IceBox_0);
    }

    static void Hang(Node box, ItemIceBox item)
    {
        if (item.AttachPieces is not { } pieces || Battle.GetElementObject(pieces.ObjUUID)?.Get<BattlePieces>() is not { } view) return;
        box.SetParent(view.CommonObj, keepPlace: false);
        box.Position = default;
        box.Depth = -5;
    }
}
