using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>All mixed pieces glide to their new cells at once.</summary>
public sealed class MsgShuffleControl : BattleMsgControlBase
{
    const float GlideTime = 1;
    const float Lifted = 1.05f;

    public override MsgDispatchType MsgType => Msg_Shuffle;

    protected override void HandleMsg(MsgBase msg)
    {
        foreach (Pieces pieces in ((MsgShuffle)msg).shuffleList)
        {
            var target = new Vector2(pieces.CurrentPos.x, pieces.CurrentPos.y);
            if (BattleManager.instance.GetElementObject(pieces.ObjUUID) is not { } view || view.Position == target) continue;
            PiecesMoving.Settle(view);
            PiecesMoving.SetOrder(view, EBattleOrderInLayer.PiecesShuffle);
            view.Scale = new Vector2(Lifted);
            view.MoveTo(target, GlideTime).Ease(Eases.InOutBack).OnDone(() =>
            {
                PiecesMoving.SetOrder(view, EBattleOrderInLayer.Pieces);
                view.Scale = Vector2.One;
            });
        }
        BattlePropUseControl.instance.OnShuffleComplete();
    }
}
