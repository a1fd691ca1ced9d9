/*
 * Lays jam on the board by playing a spreading motion over each new cell and creating the lasting
 * view a moment later.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Jam that matches spread over the board. It is never removed.</summary>
public sealed class ElementJamControl : ElementSurfaceControlBase
{
    const float SmearTime = 0.33f;

    public override ItemTypeEnum ItemType => ItemType_Jam;
    protected override string Prefix => "Item_Jam_";
    protected override string Block => "jam_block";
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Jam;

    protected override bool Covers(int column, int row) => Has(Ele_Jam, column, row);

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_CreateJam) return;
        foreach (ItemJam jam in ((MsgCreateJam)msg).newCreateJamList)
        {
            PlayOver(EBattleSpineType.Spine_Jam, EBattleOrderInLayer.Jam_Spine_Grow, jam, "in");
            // The view is created 0.33 seconds after the motion starts, but the count and the
            // sound below don't wait for it.
            After(SmearTime, () => Create(jam));
            CountDown();
            PlayAudio();
        }
    }
}
