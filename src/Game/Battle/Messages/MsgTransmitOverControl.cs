using MatchThree;

namespace Hedgerow;

/// <summary>A piece has passed its portal: the copy that was seen at the other end goes.</summary>
public sealed class MsgTransmitOverControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_TransmitOver;

    protected override void HandleMsg(MsgBase msg)
    {
        if (msg.CommonData is ulong id && BattleManager.instance.GetElementObject(id) is { } copy)
            BattlePoolManager.instance.DespawnGameObject(copy, isElement: true);
    }
}
