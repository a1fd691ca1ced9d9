using MatchThree;

namespace Hedgerow;

/// <summary>A mushroom that grows at the first hit; a whole group is pulled at once.</summary>
public sealed class ElementMushroomControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Mushroom;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        Play(view, item.ItemLevel == 2 ? "click_2" : "click_1", then: () => Breathe(view, item));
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
        switch (level)
        {
            case 0:
                Sound("sfx_luobudisappear");
                PlayOut(view, "out");
                break;
            case 1:
                Sound("sfx_luobuappear");
                Play(view, "in1", then: () => Breathe(view, item));
                break;
            default:
                LogUtil.LogError($"There is no mushroom of level {item.ItemLevel}");
                break;
        }
    }

    static void Breathe(Node? view, ItemBase item) => Play(view, item.ItemLevel == 2 ? "in2_breath" : "in1_breath");
}
