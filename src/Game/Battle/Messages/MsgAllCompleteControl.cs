using MatchThree;

namespace Hedgerow;

/// <summary>Starts the end of the level when every goal is met.</summary>
public sealed class MsgAllCompleteControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_AllComplete;

    protected override void HandleMsg(MsgBase msg) => BattleManager.instance.OnMissonComplete();
}
