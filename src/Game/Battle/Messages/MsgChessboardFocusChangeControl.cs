using MatchThree;

namespace Hedgerow;

/// <summary>Moves the camera when play continues in another part of a large board.</summary>
public sealed class MsgChessboardFocusChangeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ChessboardFocusChange;

    protected override void HandleMsg(MsgBase msg)
    {
        var focus = (MsgChessboardFocusChange)msg;
        BattleManager.instance.MoveCamera(focus.nextColumn, focus.nextRow);
    }
}
