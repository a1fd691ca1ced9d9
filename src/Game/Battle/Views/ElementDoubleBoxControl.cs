/*
 * Draws a frame and its badge around a cell, and makes the badge jump when a piece that counts for
 * the goal is matched there. Matches arrive either as a single piece or as a list of chains, and
 * both end in Jump, which finds the box from the cell of the piece.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A frame in which every piece counts twice. Its badge jumps each time.</summary>
public sealed class ElementDoubleBoxControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_DoubleBox;

    protected override Node? DoCreate(ItemBase item)
    {
        if (Pool.SpawnGameObject((int)EBattleGameObjectType.DoubleBox) is not { } view) return null;
        BattleHelper.SetRendererSortingOrder(view.Find("Box")!, (int)EBattleOrderInLayer.IceBox_Down);
        BattleHelper.SetRendererSortingOrder(view.Find("Badge")!, (int)EBattleOrderInLayer.IceBox_Up);
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (msg is MsgPiecesMatch { matchedPieces: { } single }) Jump(single);
        if (msg is not MsgPiecesNormalMatch { normalMatchList: { } chains }) return;
        foreach (MatchChain chain in chains)
            foreach (Pieces pieces in chain.getPiecesList()) Jump(pieces);
    }

    static void Jump(Pieces pieces)
    {
        // Pieces that do not count for the goal leave the badge still.
        if (!pieces.MatchCompleteMission) return;
        // A cell without items or without a box gives null, and then nothing is played.
        ItemBase? box = GameDirector.getInstance().itemsAtColumnRow(pieces.Column, pieces.Row)?.getFixedTypeItem(Ele_DoubleBox);
        if (ViewOf(box) is { } view) Util.PlayAnimation(view, "count");
    }
}
