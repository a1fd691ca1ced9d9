using MatchThree;
using static Hedgerow.EBattleOrderInLayer;

namespace Hedgerow;

/// <summary>Lets the views follow falling pieces, frame by frame.</summary>
public sealed class MsgPiecesDropControl : BattleMsgControlBase
{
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
    }

    static bool Drop(Pieces pieces)
    {
        BattleManager battle = BattleManager.instance;
        MessageDispatcher.SendMessage(null, DispatcherName.PIECES_DROP, pieces.ObjUUID);
        Node? view = battle.GetElementObject(pieces.ObjUUID) ?? battle.CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, true);
        if (view?.Get<BattlePieces>() is not { } look) return false;

        look.FollowFall(pieces);
        if (pieces.DropState == DropState_None)
        {
            look.PlayCommonAnimation(pieces.LastMoveDirection, true);
            GameManager.instance.Audio.PlayAudio("sfx_drop");
            look.SetOrderInLayer((int)EBattleOrderInLayer.Pieces);
        }
        else
        {
            look.SetOrderInLayer((int)(pieces.isMoveStraight() ? MaskPieces : PiecesSlatMove));
            PiecesMoving.Settle(view);
            look.PlayCommonAnimation(pieces.MoveDirection, false);
        }
        if (battle.SelectedPiecesId == pieces.ObjUUID) battle.HideSelectedTag();
        return true;
    }
}
