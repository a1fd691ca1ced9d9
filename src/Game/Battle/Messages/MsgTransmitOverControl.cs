using MatchThree;

namespace Hedgerow;

/// <summary>Removes the copy that was shown at the other end of a portal while a piece passed through it.</summary>
public sealed class MsgTransmitOverControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_TransmitOver;

    protected override void HandleMsg(MsgBase msg)
    {
        if (msg.CommonData is not ulong id || BattleManager.instance.GetElementObject(id) is not { } copy) return;
        Util.ResetBoneFlower(copy.Get<BattlePieces>()?.PiecesParentBone);
        BattlePoolManager.instance.DespawnGameObject(copy, isElement: true);
    }
}
