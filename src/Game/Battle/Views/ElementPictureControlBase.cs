using MatchThree;

namespace Hedgerow;

/// <summary>An obstacle that is one picture for each of its levels.</summary>
public abstract class ElementPictureControlBase : ElementViewControlBase
{
    protected abstract EBattleOrderInLayer Order { get; }

    protected override Node? DoCreate(ItemBase item) => SpawnPicture(item, Order).Node;

    /// <summary>Shows what a hit has left of it; what is broken leaves with a flash.</summary>
    /// <returns>Its view, or none when it has none.</returns>
    protected Node? ShowHit(ItemBase item)
    {
        if (ViewOf(item)?.Get<BattlePieces>() is not { } view) return null;
        if (item.ItemLevel > 0)
        {
            view.LoadItemInfo(item, (int)Order, true, true);
            view.PlayCommonAnimation("Ani_Item_Hit", null);
        }
        else view.PlayCommonAnimation("Ani_Item_Break", Return(view.Node));
        return view.Node;
    }
}

/// <summary>Ice under a piece.</summary>
public sealed class ElementIceCakeControl : ElementPictureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_IceCake;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.IceCake;

    protected override void Clear(MsgItemMatch msg)
    {
        bool breaks = msg.matchItem!.ItemLevel <= 0;
        Burst(ShowHit(msg.matchItem), breaks ? EBattleParticleType.Effect_Icecake01 : EBattleParticleType.Effect_Icecake02);
        PlayAudio();
        if (breaks) CountDown();
    }
}

/// <summary>A wall of snow, as high as its level.</summary>
public sealed class ElementSnowControl : ElementPictureControlBase
{
    const int Levels = 5;

    public override ItemTypeEnum ItemType => ItemType_Snow;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Snow;

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        bool isUsual = left is >= 0 and < Levels;
        Burst(ShowHit(msg.matchItem), EBattleParticleType.Effect_Snow_1 + (isUsual ? left : 0));
        Sound(isUsual ? $"sfx_snowmatch_{left + 1}_{left}" : "");
        if (left <= 0) CountDown();
    }
}

/// <summary>A frame of ice that locks its piece.</summary>
public sealed class ElementIceBrickControl : ElementPictureControlBase
{
    const int Levels = 5;

    public override ItemTypeEnum ItemType => ItemType_IceBrick;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.IceBrick;

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        int effect = left is >= 1 and <= Levels + 1 ? Math.Min(left, Levels) : 1;
        Burst(ShowHit(msg.matchItem), EBattleParticleType.Effect_Icebrick_01 + (effect - 1));
    }
}

/// <summary>A stone that only effects break.</summary>
public sealed class ElementHardStoneControl : ElementPictureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_HardStone;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override void Clear(MsgItemMatch msg)
    {
        Burst(ShowHit(msg.matchItem!), EBattleParticleType.Effect_HardStone_Last);
        if (msg.matchItem!.ItemLevel == 0) FlyPicture(msg.matchItem, "Item_HardStone_1", FlightScale);
        Sound("sfx_clear_hardstone");
    }
}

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
