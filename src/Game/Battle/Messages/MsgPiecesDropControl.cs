using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleOrderInLayer;

namespace Hedgerow;

/// <summary>Lets the views follow falling pieces, frame by frame.</summary>
public sealed class MsgPiecesDropControl : BattleMsgControlBase
{
    const float ReturnTime = 0.05f;

    public override MsgDispatchType MsgType => Msg_PiecesDrop;

    protected override void HandleMsg(MsgBase msg)
    {
        List<Pieces> falling = ((MsgPiecesDrop)msg).piecesDropList ?? [];
        foreach (Pieces pieces in falling)
        {
            if (Drop(pieces)) continue;
            LogUtil.LogError($"The piece {pieces.ObjUUID} falls but is not seen: nor are those that fall after it");
            return;
        }
        foreach (Pieces pieces in falling)
            if (!pieces.isDropStateNone()) DrawAlong(pieces, pieces.MoveDirection);
    }

    static bool Drop(Pieces pieces)
    {
        BattleManager battle = BattleManager.instance;
        MessageDispatcher.SendMessage(null, DispatcherName.PIECES_DROP, pieces.ObjUUID);
        Node? view = battle.GetElementObject(pieces.ObjUUID) ?? battle.CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, true);
        if (view?.Get<BattlePieces>() is not { } look) return false;

        if (pieces.DropState == DropState_None)
        {
            Follow(pieces, look, pieces.LastMoveDirection);
            look.SetOrderInLayer((int)EBattleOrderInLayer.Pieces);
        }
        else
        {
            Follow(pieces, look, pieces.MoveDirection);
            look.SetOrderInLayer((int)(pieces.isMoveStraight() ? MaskPieces : PiecesSlatMove));
            look.PlayCommonAnimation(pieces.MoveDirection, false);
        }
        if (battle.SelectedPiecesId == pieces.ObjUUID) battle.HideSelectedTag();
        return true;
    }

    /// <summary>What rests on a falling piece goes with it, although the rules let it go a moment later.</summary>
    static void DrawAlong(Pieces falling, CoordinateInt direction)
    {
        for (Pieces? next = FallingColumn.Behind(falling, direction); next is not null; next = FallingColumn.Behind(next, direction))
            if (ViewOf(next) is { } look) Follow(next, look, direction);
    }

    static void Follow(Pieces pieces, BattlePieces look, CoordinateInt direction)
    {
        PiecesMoving.Settle(look.Node);
        if (look.FollowFall(pieces, direction, ViewOf(FallingColumn.Ahead(pieces, direction))))
        {
            look.PlayCommonAnimation(direction, true);
            GameManager.instance.Audio.PlayAudio("sfx_drop");
        }
        // What the rules hold back after all returns, unless it is drawn on in the next step.
        Vector2 home = BattleHelper.GetPos(pieces.Column, pieces.Row);
        if (pieces.isDropStateNone() && look.Node.Position != home) look.Node.MoveTo(home, ReturnTime).After(ReturnTime);
    }

    static BattlePieces? ViewOf(Pieces? pieces) => pieces is null ? null : BattleManager.instance.GetElementObject(pieces.ObjUUID)?.Get<BattlePieces>();
}
