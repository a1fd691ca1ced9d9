/*
 * Shows nets as figures: a grow message creates one and plays its growth, and a clear bursts it
 * and plays it out.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A net of marshmallow over a piece.</summary>
public sealed class ElementMarshmallow_NetControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Marshmallow_Net;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Marshmallow_Net, EBattleOrderInLayer.Spine_Marshmallow_Net);
        Play(view, "2_breath");
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MarshmallowGrow) return;
        // The growth "2" is played on the view that Create returns, after DoCreate has started
        // "2_breath".
        Play(Create(((MsgMarshmallowGrow)msg).marshmallow), "2");
        Sound("sfx_Marshmallow_1-2_grow");
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Node? view = ViewOf(msg.matchItem);
        // The burst effect is the one that lumps use, so its sorting order is set here to that of
        // nets. Burst may return null, and then there is nothing to sort.
        if (Burst(view, EBattleParticleType.Effect_Marshmallow_Lump) is { } crumbs)
            BattleHelper.SetParticleSortingOrder(crumbs, (int)EBattleOrderInLayer.Effect_Marshmallow_Net);
        PlayOut(view, "2_out");
        Sound("sfx_Marshmallow_2_Clear");
    }
}
