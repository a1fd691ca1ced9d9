using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>All mixed pieces glide to their new cells at once.</summary>
public sealed class MsgShuffleControl : BattleMsgControlBase
{
    const float GlideTime = 1;
    const float Lifted = 1.05f;

    /// <summary>Cells from which on the swing at both ends of the way grows no more: who has far to go would leave the board with it.</summary>
    const float FullSwing = 1.2f;

    public override MsgDispatchType MsgType => Msg_Shuffle;

    protected override void HandleMsg(MsgBase msg)
    {
        GameManager.instance.Audio.PlayAudio("sfx_prop_shuffle");
        foreach (Pieces pieces in ((MsgShuffle)msg).shuffleList)
        {
            var target = new Vector2(pieces.CurrentPos.x, pieces.CurrentPos.y);
            if (BattleManager.instance.GetElementObject(pieces.ObjUUID) is not { } view || view.Position == target) continue;
            PiecesMoving.Settle(view);
            PiecesMoving.SetOrder(view, EBattleOrderInLayer.PiecesShuffle);
            view.Scale = new Vector2(Lifted);
            float swing = MathF.Min(1, FullSwing * Cof_TileWidth / Vector2.Distance(view.Position, target));
            view.MoveTo(target, GlideTime).Ease(share => float.Lerp(Eases.InOutSine(share), Eases.InOutBack(share), swing)).OnDone(() =>
            {
                PiecesMoving.SetOrder(view, EBattleOrderInLayer.Pieces);
                view.Scale = Vector2.One;
            });
        }
        BattlePropUseControl.instance.OnShuffleComplete();
    }
}
