using MatchThree;

namespace Hedgerow;

/// <summary>Follows the state of the rules: reports the end of a turn, and removes what is shown only while the board waits for a move.</summary>
public sealed class MsgGameStateChangeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_GameStateChange;

    protected override void HandleMsg(MsgBase msg)
    {
        var change = (MsgGameStateChange)msg;
        if (change is { lastState: GameState_Matching, nowState: GameState_WaitSwap })
        {
            MessageDispatcher.SendMessage(DispatcherName.SINGLE_MATCH_COMPLETE);
            BattlePropUseControl.instance.DoPrelevelPropContinueUseCheck();
        }
        if (change.nowState != GameState_WaitSwap) MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
        if (!GameDirector.getInstance().isCurrrentSwapPiecesEnable()) BattleManager.instance.HideSelectedTag();
        MessageDispatcher.SendMessage(this, DispatcherName.BATTLE_STATE_CHANGE, change);
    }
}
