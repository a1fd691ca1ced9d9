/*
 * Shows one end of a portal as a door on the edge of its cell, turned to suit the direction in
 * which pieces move there; a portal hidden on the board gets no view.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A portal: pieces leave through the edge of one cell and come out of the edge of another.</summary>
public sealed class ElementTransmitControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Transmit;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        var portal = (ItemTransmit)item;
        if (!portal.IsShowOnChessboard) return null;
        bool isEntrance = portal.TransmitType == TransmitType_In;
        if (Pool.SpawnAnimator(isEntrance ? EBattleAnimatorType.Ani_Transmit_In : EBattleAnimatorType.Ani_Transmit_Out) is not { } door) return null;
        CoordinateInt fall = GameDirector.getInstance().getMoveDiretionAtTile(item.Column, item.Row);
        // Half a step along the fall. With a fall of one column to the right, an entrance sits
        // half a tile right of the centre, an exit half a tile left.
        Vector2 edge = new Vector2(fall.column * Cof_TileWidth, fall.row * Cof_TileHeight) / 2;
        door.Name = "Door";
        door.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + (isEntrance ? edge : -edge);
        door.Rotation = BattleHelper.IsTop(fall) ? 180 : BattleHelper.IsLeft(fall) ? 90 : BattleHelper.IsRight(fall) ? -90 : 0;
        BattleHelper.SetRendererSortingOrder(door, (int)EBattleOrderInLayer.Door);
        return door;
    }
}
