using MatchThree;

namespace Hedgerow;

/// <summary>A mushroom that grows out of the ground hit by hit; a whole group is pulled at once.</summary>
public sealed class ElementMushroomControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Mushroom;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        Play(view, $"click_{item.ItemLevel}", then: () => Breathe(view, item));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_Mushroom, EBattleOrderInLayer.Mushroom);
        Breathe(view, item);
        return view;
    }

    protected override void Clear(MsgItemMatch msg) => Step(msg.matchItem!, msg.matchItem!.ItemLevel);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MushroomWholeMatch) return;
        foreach (ItemMushroom mushroom in ((MsgMushroomWholeMatch)msg).itemMushroomList) Step(mushroom, 0);
    }

    static void Step(ItemBase item, int level)
    {
        Node? view = ViewOf(item);
        Sound(level > 0 ? "sfx_luobuappear" : "sfx_luobudisappear");
        if (level > 0) Play(view, $"in{level}", then: () => Breathe(view, item));
        else PlayOut(view, "out");
    }

    static void Breathe(Node? view, ItemBase item) => Play(view, $"in{item.ItemLevel}_breath");
}
