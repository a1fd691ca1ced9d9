using System.Numerics;
using MatchThree;
using static Hedgerow.EBattleOrderInLayer;

namespace Hedgerow;

/// <summary>Lets the views follow falling pieces, frame by frame.</summary>
public sealed class MsgPiecesDropControl : BattleMsgControlBase
{
    /// <summary>Who has sunk and is held back, by a blast for example, waits where it is seen, since nearly all fall on afterwards.
    /// Who doesn't returns in the end.</summary>
    const float ReturnDelay = 2.5f, ReturnTime = 0.2f;

    readonly List<Pieces> followers = [];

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
            if (!pieces.isDropStateNone()) DrawAlong(pieces);
    }

    static bool Drop(Pieces pieces)
    {
        BattleManager battle = BattleManager.instance;
        MessageDispatcher.SendMessage(null, DispatcherName.PIECES_DROP, pieces.ObjUUID);
        Node? view = battle.GetElementObject(pieces.ObjUUID) ?? battle.CreatePieces(pieces, (int)EBattleOrderInLayer.Pieces, setDefaultPos: true);
        if (view?.Get<BattlePieces>() is not { } look) return false;

        PiecesMoving.Settle(view);
        Pieces? ahead = GameDirector.getInstance().findLeader(pieces, out CoordinateInt end);
        bool hasLanded = pieces.DropState == DropState_None;
        if (look.Fall.Follow(pieces, view, BattleManager.ViewOf(ahead), BattleHelper.GetPos(end.column, end.row)))
        {
            look.PlayCommonAnimation(hasLanded ? pieces.LastMoveDirection : pieces.MoveDirection, isDropEnd: true);
            GameManager.instance.Audio.PlayAudio("sfx_drop");
        }
        if (!hasLanded) look.PlayCommonAnimation(pieces.MoveDirection, isDropEnd: false);
        else ReturnLater(view, pieces);
        look.SetOrderInLayer((int)(hasLanded ? EBattleOrderInLayer.Pieces : pieces.isMoveStraight() ? MaskPieces : PiecesSlatMove));
        if (battle.SelectedPiecesId == pieces.ObjUUID) battle.HideSelectedTag();
        return true;
    }

    /// <summary>What rests on a falling piece sinks with it, although the rules let it go a moment later.</summary>
    void DrawAlong(Pieces falling)
    {
        if (BattleManager.ViewOf(falling) is not { } ahead) return;
        GameDirector.getInstance().findFollowers(falling, followers);
        for (int i = 0; i < followers.Count; i++)
        {
            if (BattleManager.ViewOf(followers[i]) is not { } look) return;
            PiecesMoving.Settle(look.Node);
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
