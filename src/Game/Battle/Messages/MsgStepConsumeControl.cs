/*
 * Copies both move counts into BattleManager before it sends BATTLE_STEP_UPDATE, which carries no
 * numbers itself, so a listener that reads them there finds the new values.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Stores the number of moves used and left.</summary>
public sealed class MsgStepConsumeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_StepConsume;

    protected override void HandleMsg(MsgBase msg)
    {
        var steps = (MsgStepConsume)msg;
        BattleManager.instance.ConsumeStep = steps.totalConsumeStep;
        BattleManager.instance.RemainStep = steps.remainStep;
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_STEP_UPDATE);
    }
}
