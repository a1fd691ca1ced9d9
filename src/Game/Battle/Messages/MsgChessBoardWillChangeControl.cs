using MatchThree;

namespace Hedgerow;

/// <summary>Removes the hint when the board is about to change.</summary>
public sealed class MsgChessBoardWillChangeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ChessBoardWillChange;

    protected override void HandleMsg(MsgBase msg) => MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
}
