using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleOrderInLayer;

namespace Hedgerow;

/// <summary>Moves the views of falling pieces, frame by frame.</summary>
public sealed class MsgPiecesDropControl : BattleMsgControlBase
{
    /// <summary>A view may sink before its piece falls. If the piece is then held back, for example by an explosion, the view waits where it is, since nearly
    /// all pieces fall soon after. Otherwise it returns after this delay.</summary>
    const float ReturnDelay = 2.5f, ReturnTime = 0.2f;

    readonly List<Pieces> followers = [];

    public override MsgDispatchType MsgType => Msg_PiecesDrop;

    protected override void HandleMsg(MsgBase msg)
    {
        List<Pieces> falling = ((MsgPiecesDrop)msg).piecesDropList ?? [];
        foreach (Pieces pieces in falling)
        {
            if (Drop(pieces)) continue;
            LogUtil.LogError($"The falling piece {pieces.ObjUUID} has no view: it and the pieces after it are not animated");
            return;
        }
        foreach (Pieces pieces in falling)
            if (!pieces.isDropStateNone()) DrawAlong(pieces);
    }

    static bool Drop(Pieces pieces)
    {
        BattleManager battle = BattleManager.instance;
        MessageDispatcher.SendMessage(null, DispatcherName.PIECES_DROP, pieces.ObjUUID);
        Node? view = battle.GetElementObject(pieces.ObjUUID) ?? battle.CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, setDefaultPos: true);
        if (view?.Get<BattlePieces>() is not { } look) return false;

        PieceViewMovement.Settle(view);
        Pieces? ahead = GameDirector.getInstance().findLeader(pieces, out CoordinateInt end);
        bool hasLanded = pieces.DropState == DropState_None;
        if (look.Fall.Follow(pieces, view, BattleManager.ViewOf(ahead), BattleHelper.GetPos(end.column, end.row)))
        {
            battle.PlayPiecesAnimation(view, hasLanded ? pieces.LastMoveDirection : pieces.MoveDirection, isDropEnd: true);
            GameManager.instance.Audio.PlayAudio("sfx_drop");
        }
        if (hasLanded) ReturnLater(view, pieces);
        // The view may have landed before its piece.
        else if (look.Fall.IsMoving) battle.PlayPiecesAnimation(view, pieces.MoveDirection, isDropEnd: false);
        look.SetOrderInLayer((int)(hasLanded ? EBattleOrderInLayer.Pieces : pieces.isMoveStraight() ? MaskPieces : PiecesSlatMove));
        if (battle.SelectedPiecesId == pieces.ObjUUID) battle.HideSelectedTag();
        return true;
    }

    /// <summary>Makes the pieces that rest on a falling piece sink with it, although the rules release them a moment later.</summary>
    void DrawAlong(Pieces falling)
    {
        if (BattleManager.ViewOf(falling) is not { } ahead) return;
        GameDirector.getInstance().findFollowers(falling, followers);
        for (int i = 0; i < followers.Count; i++)
        {
            if (BattleManager.ViewOf(followers[i]) is not { } look) return;
            PieceViewMovement.Settle(look.Node);
            look.Fall.Sink(look.Node, HomeOf(followers[i]), falling.MoveDirection, ahead, followers.Count - 1 - i);
            ReturnLater(look.Node, followers[i]);
            ahead = look;
        }
    }

    static void ReturnLater(Node view, Pieces pieces)
    {
        if (view.Position != HomeOf(pieces)) view.MoveTo(HomeOf(pieces), ReturnTime).After(ReturnDelay);
    }

    static Vector2 HomeOf(Pieces pieces) => BattleHelper.GetPos(pieces.Column, pieces.Row);
}
