/*
 * Shows a fence on the side of a cell that its item names, with a picture chosen by that side and
 * a place half a tile from the centre. When cleared, it bursts and plays a break animation, and
 * only then is the view returned.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A fence on one side of a cell.</summary>
public sealed class ElementFenceControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Fence;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        CoordinateInt side = ((ItemFence)item).DirectionType;
        BattlePieces view = SpawnPicture(item, EBattleOrderInLayer.Fence, loadSprite: false);
        // Side (-1, 0) is a left or right edge, so it gets the upright picture, while (0, 1) gets
        // the lying one.
        view.LoadPiecesSprite(side.column != 0 ? "Item_Fence_Vertical" : "Item_Fence_Horizontal");
        view.Node.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + new Vector2(side.column, side.row) * Cof_TileWidth / 2;
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Sound("sfx_Fence_Clear");
        if (ViewOf(msg.matchItem) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_Fence);
        view.Get<BattlePieces>()!.PlayCommonAnimation("Ani_Item_Break", Return(view));
    }
}
