/*
 * Chooses a mushroom's motions by its level. A hit that leaves a level plays the growth to it,
 * while level 0 or a message about a whole group leads to Pull, which plays the figure out.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A mushroom that grows with every hit. A whole group is pulled out at once.</summary>
public sealed class ElementMushroomControl : ElementFigureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Mushroom;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Mushroom;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Chess_Mushroom;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"in{item.ItemLevel}_breath");

    protected override string ClickMotion(ItemBase item) => $"click_{item.ItemLevel}";

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase mushroom = msg.matchItem!;
        if (mushroom.ItemLevel > 0)
        {
            Sound("sfx_luobuappear");
            // The level is the one after the hit: at level 2 the mushroom plays "in2", then idles
            // in "in2_breath".
            PlayThenIdle(mushroom, $"in{mushroom.ItemLevel}");
        }
        else Pull(mushroom);
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MushroomWholeMatch) return;
        // The group arrives in one message, and its mushrooms are pulled whatever their level.
        foreach (ItemMushroom mushroom in ((MsgMushroomWholeMatch)msg).itemMushroomList) Pull(mushroom);
    }

    static void Pull(ItemBase mushroom)
    {
        Sound("sfx_luobudisappear");
        PlayOut(ViewOf(mushroom), "out");
    }
}
