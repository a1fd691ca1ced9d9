/*
 * Plays a lamp's motions by its level: 2 is unlit, 1 is lit and 0 is collected. A hit that leaves
 * a level lights the lamp, one that leaves none takes it off the board, and an upgrade message
 * puts it out.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A lamp that is lit by the first hit and collected with the second. Without a second hit, it goes out again.</summary>
public sealed class ElementLampControl : ElementFigureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Lamp;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Chess_Lamp;

    protected override void PlayIdle(Node? view, ItemBase item)
    {
        // Other levels have no resting motion, so nothing is played for them.
        if (item.ItemLevel is 1 or 2) Play(view, item.ItemLevel == 1 ? "in_breath" : "breath");
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase lamp = msg.matchItem!;
        Node? view = ViewOf(lamp);
        if (lamp.ItemLevel > 0)
        {
            Sound("sfx_lamp_1");
            Burst(view, EBattleParticleType.Effect_Lamp);
            PlayThenIdle(lamp, "in");
            return;
        }
        Sound("sfx_lamp_2");
        if (view is null) return;
        // The lamp leaves the board's elements first, because from here on its view only flies to
        // the goal or returns to the pool.
        Battle.RemoveElementObject(lamp.ObjUUID);
        if (IsMission()) FlyToGoal(view, FlightScale);
        else Pool.DespawnGameObject(view);
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_LampAutoUpgrade) return;
        Sound("sfx_lamp_out");
        foreach (ItemLamp lamp in ((MsgLampAutoUpgrade)msg).itemLampUpgradeList) PlayThenIdle(lamp, "out");
    }
}
