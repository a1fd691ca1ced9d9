using MatchThree;

namespace Hedgerow;

/// <summary>The board is about to change: a hint is out of date.</summary>
public sealed class MsgChessBoardWillChangeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ChessBoardWillChange;

    protected override void HandleMsg(MsgBase msg) => MsgSwapTipsInfoControl.instance.ClearAllSwapTips();
}

/// <summary>Lights up a cell that the player shall look at.</summary>
public sealed class MsgMatchPosHighLightControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_MatchPosHighLight;

    protected override void HandleMsg(MsgBase msg)
    {
        var place = (MsgMatchPosHighLight)msg;
        BattleManager.instance.PlaySingleNoticeParticle(place.column, place.row);
    }
}

/// <summary>Play goes on in another part of a large board.</summary>
public sealed class MsgChessboardFocusChangeControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_ChessboardFocusChange;

    protected override void HandleMsg(MsgBase msg)
    {
        var focus = (MsgChessboardFocusChange)msg;
        BattleManager.instance.MoveCamera(focus.nextColumn, focus.nextRow);
    }
}
