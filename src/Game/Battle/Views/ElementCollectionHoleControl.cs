using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>The arrow at the edge of the board that marks the exit for collected pieces.</summary>
public sealed class ElementCollectionHoleControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_CollectionHole;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        // The arrow points out of the board, so it is drawn above the cover that hides everything outside.
        if (SpawnFigure(EBattleSpineType.Spine_Chess_CollectionHole, EBattleOrderInLayer.Door) is not { } view) return null;
        CoordinateInt fall = GameDirector.getInstance().getMoveDiretionAtTile(item.Column, item.Row);
        view.WorldPosition = BattleHelper.GetPos(item.Column, item.Row) + new Vector2(fall.column, fall.row) * Cof_TileHeight / 2;
        view.Rotation = BattleHelper.IsTop(fall) ? 180 : BattleHelper.IsLeft(fall) ? -90 : BattleHelper.IsRight(fall) ? 90 : 0;
        Play(view, "breath", loop: true);
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type == Msg_DropCollectOccur) Sound("sfx_collecta");
    }
}
