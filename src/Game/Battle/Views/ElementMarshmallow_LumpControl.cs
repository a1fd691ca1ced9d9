/*
 * Shows lumps as looping-state figures and keeps the mission count in step: a spread adds a lump
 * and counts up, a clear removes one and counts down.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Marshmallow under a piece, from which nets grow.</summary>
public sealed class ElementMarshmallow_LumpControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Marshmallow_Lump;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Marshmallow_Lump, EBattleOrderInLayer.Spine_Marshmallow_Lump);
        Play(view, "1_breath");
        return view;
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MarshmallowSpread) return;
        // Create comes first because the growth motion "1" needs the new view; it takes over from
        // the "1_breath" that DoCreate starts.
        Play(Create(((MsgMarshmallowSpread)msg).newMarshmallow), "1");
        CountUp();
        Sound("sfx_Marshmallow_0-1_grow");
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Node? view = ViewOf(msg.matchItem);
        Burst(view, EBattleParticleType.Effect_Marshmallow_Lump);
        PlayOut(view, "1_out");
        CountDown();
        Sound("sfx_Marshmallow_1_Clear");
    }
}
