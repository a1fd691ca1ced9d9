using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>Moves all shuffled pieces to their new cells at the same time.</summary>
public sealed class MsgShuffleControl : BattleMsgControlBase
{
    const float GlideTime = 1;
    const float Lifted = 1.05f;

    /// <summary>Distance in cells beyond which the overshoot at both ends of the path stops growing, so that no piece leaves the board.</summary>
    const float FullSwing = 1.2f;

    public override MsgDispatchType MsgType => Msg_Shuffle;

    protected override void HandleMsg(MsgBase msg)
    {
        GameManager.instance.Audio.PlayAudio("sfx_prop_shuffle");
        foreach (Pieces pieces in ((MsgShuffle)msg).shuffleList)
        {
            var target = new Vector2(pieces.CurrentPos.x, pieces.CurrentPos.y);
            if (BattleManager.instance.GetElementObject(pieces.ObjUUID) is not { } view || view.Position == target) continue;
            PieceViewMovement.Settle(view);
            PieceViewMovement.SetOrder(view, EBattleOrderInLayer.PiecesShuffle);
            view.Scale = new Vector2(Lifted);
            float swing = MathF.Min(1, FullSwing * Cof_TileWidth / Vector2.Distance(view.Position, target));
            view.MoveTo(target, GlideTime).Ease(share => float.Lerp(Eases.InOutSine(share), Eases.InOutBack(share), swing)).OnDone(() =>
            {
                PieceViewMovement.SetOrder(view, EBattleOrderInLayer.Pieces);
                view.Scale = Vector2.One;
            });
        }
        BattlePropUseControl.instance.OnShuffleComplete();
    }
}
