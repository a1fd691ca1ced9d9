/*
 * Draws white chocolate as a surface, with a separate picture on top for the second layer. Only
 * that upper picture is the item's view, so a cell with one layer has none. Growth and hits play a
 * motion over the cell and then add or remove the upper picture; spreading is passed to the
 * surface helpers.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>White chocolate, in one or two layers.</summary>
public sealed class ElementWhiteChocControl : ElementSurfaceControlBase
{
    const float GrowTime = 0.8f;

    public override ItemTypeEnum ItemType => ItemType_WhiteChoc;
    protected override string Prefix => "Item_WhiteChoc_";
    protected override string Block => "white_block";
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Chocolate_White;

    protected override Node? DoCreate(ItemBase item)
    {
        // The result is dropped on purpose: the call is needed for the lower layer, while the
        // returned view stands for the upper one.
        base.DoCreate(item);
        return item.ItemLevel == 2 ? SpawnPicture(item, EBattleOrderInLayer.Chocolate_White_Up).Node : null;
    }

    protected override bool Covers(int column, int row) => Has(Ele_WhiteChoc, column, row);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_ChocolateGrow && msg is MsgChocolateGrow { itemChocolate: { ItemType: ItemType_WhiteChoc } grown })
        {
            Sound("sfx_chocolate_spread");
            PlayOver(grown, "1to2");
            // The chocolate may have been hit again by then.
            After(GrowTime, () =>
            {
                // The view check keeps a cell that already has its upper picture from getting a
                // second one.
                if (grown.ItemLevel == 2 && ViewOf(grown) is null) Create(grown);
            });
        }
        else if (type == Msg_ChocolateSpread && msg is MsgChocolateSpread { newChocolate.ItemType: ItemType_WhiteChoc } spread)
        {
            Sound("sfx_chocolate_spread");
            Spread(spread, EBattleSpineType.Spine_Chocolate_White, EBattleOrderInLayer.Chocolate_White_Appear);
        }
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase item = msg.matchItem!;
        // The level is already lowered: 1 means the upper layer broke, 0 that the cell is bare.
        // Only the latter uncovers the cell and counts for the goal.
        bool isGone = item.ItemLevel <= 0;
        if (ViewOf(item) is { } upperLayer) Pool.DespawnGameObject(upperLayer, isElement: true);
        PlayOver(item, isGone ? "out" : "2to1");
        Battle.PlayParticles(BattleHelper.GetPos(item.Column, item.Row),
            isGone ? EBattleParticleType.Effect_Whitechocolate01 : EBattleParticleType.Effect_Whitechocolate02);
        Sound("sfx_whitechocolate");
        if (!isGone) return;
        Uncover(item.Column, item.Row);
        CountDown();
    }

    static void PlayOver(ItemBase cell, string motion) =>
        PlayOver(EBattleSpineType.Spine_Chocolate_White, EBattleOrderInLayer.Chocolate_White_Appear, cell, motion);
}
