using MatchThree;

namespace Hedgerow;

/// <summary>Every goal is met.</summary>
public sealed class MsgAllCompleteControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_AllComplete;

    protected override void HandleMsg(MsgBase msg) => BattleManager.instance.OnMissonComplete();
}
