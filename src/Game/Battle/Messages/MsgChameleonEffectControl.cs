/*
 * Cross-fades a chameleon between two sprites. A pooled copy with the old sprite fades out at the
 * position of the real view, which gets its new sprite and fades in over the same time. Pieces
 * without a view are skipped.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Fades chameleons from one colour into the next.</summary>
public sealed class MsgChameleonEffectControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ChameleonEffect;

    protected override void HandleMsg(MsgBase msg)
    {
        foreach (Pieces pieces in ((MsgChameleonEffect)msg).chameleonList)
            if (BattleManager.instance.GetElementObject(pieces.ObjUUID) is { } view) Recolour(view, pieces);
    }

    static void Recolour(Node view, Pieces pieces)
    {
        BattlePieces look = view.Get<BattlePieces>()!, old = BattlePoolManager.instance.SpawnBattlePieces();
        // Must run before UpdatePiecesSprite below, or the copy would show the new sprite too.
        old.PiecesSprite.Sprite = look.PiecesSprite.Sprite;
        old.ShowPiecesSprite();
        old.SetOrderInLayer((int)EBattleOrderInLayer.Pieces);
        old.Node.WorldPosition = view.WorldPosition;
        Action leave = BattlePoolManager.instance.CreateReturnAction(old.Node);
        old.PiecesSprite.Node.Alpha = 1;
        old.PiecesSprite.Node.FadeTo(0, Cof_Time_PiecesChangeColor).OnDone(() =>
        {
            // The node is reused, so its sprite must not go back to the pool with alpha 0.
            old.PiecesSprite.Node.Alpha = 1;
            leave();
        });

        BattleManager.instance.UpdatePiecesSprite(view, pieces);
        look.PiecesSprite.Node.Alpha = 0;
        look.PiecesSprite.Node.FadeTo(1, Cof_Time_PiecesChangeColor);
        BattleManager.instance.PlayParticles(view.WorldPosition, EBattleParticleType.Effect_ChameleonUpdate);
    }
}
