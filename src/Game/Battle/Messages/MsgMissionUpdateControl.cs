using MatchThree;

namespace Hedgerow;

/// <summary>Reports progress on the goals. When the last one is met, input is blocked.</summary>
public sealed class MsgMissionUpdateControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_MissionUpdate;

    protected override void HandleMsg(MsgBase msg)
    {
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_MISSION_UPDATE);
        if (GameDirector.getInstance().checkAllMissionComplete()) BattleManager.instance.EnableTouchAndClick(false);
    }
}
