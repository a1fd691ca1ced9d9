using MatchThree;

namespace Hedgerow;

/// <summary>Reports progress on the goals. When the last one is met, input is blocked.</summary>
public sealed class MsgMissionUpdateControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_MissionUpdate;

    protected override void HandleMsg(MsgBase msg)
    {
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_MISSION_UPDATE);
        // In the bonus, the player can skip the rest and leave.
        if (!BattleManager.instance.IsMissionComplete && GameDirector.getInstance().checkAllMissionComplete())
            BattleManager.instance.EnableTouchAndClick(false);
    }
}
