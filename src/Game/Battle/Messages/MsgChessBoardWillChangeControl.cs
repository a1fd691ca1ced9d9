using MatchThree;

namespace Hedgerow;

/// <summary>The board is about to change: a hint is out of date.</summary>
public sealed class MsgChessBoardWillChangeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ChessBoardWillChange;

    protected override void HandleMsg(MsgBase msg) => MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
}
