using MatchThree;

namespace Hedgerow;

/// <summary>Goals moved on. When the last one is met, no more move can be made.</summary>
public sealed class MsgMissionUpdateControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_MissionUpdate;

    protected override void HandleMsg(MsgBase msg)
    {
        MessageDispatcher.SendMessage(DispatcherName.BATTLE_MISSION_UPDATE);
        if (GameDirector.getInstance().checkAllMissionComplete()) BattleManager.instance.EnableTouchAndClick(false);
    }
}
