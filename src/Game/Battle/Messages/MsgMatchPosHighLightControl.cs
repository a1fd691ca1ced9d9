using MatchThree;

namespace Hedgerow;

/// <summary>Lights up a cell that the player should look at.</summary>
public sealed class MsgMatchPosHighLightControl : BattleMsgControlBase
{
    public override MsgDispatchType MsgType => Msg_MatchPosHighLight;

    protected override void HandleMsg(MsgBase msg)
    {
        var place = (MsgMatchPosHighLight)msg;
        BattleManager.instance.PlaySingleNoticeParticle(place.column, place.row);
    }
}
