using MatchThree;

namespace Hedgerow;

/// <summary>A lamp that is lit in two steps and then carried off; left alone it dims again.</summary>
public sealed class ElementLampControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Lamp;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_Lamp, EBattleOrderInLayer.Pieces);
        Breathe(view, item);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase lamp = msg.matchItem!;
        Node? view = ViewOf(lamp);
        if (lamp.ItemLevel > 0)
        {
            Sound("sfx_lamp_1");
            Burst(view, EBattleParticleType.Effect_Lamp);
            Play(view, "in", then: () => Breathe(view, lamp));
            return;
        }
        Sound("sfx_lamp_2");
        if (view is null) return;
        Battle.RemoveElementObject(lamp.ObjUUID);
        if (IsMission()) FlyToGoal(view, FlightScale);
        else Pool.DespawnGameObject(view);
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_LampAutoUpgrade) return;
        foreach (ItemLamp lamp in ((MsgLampAutoUpgrade)msg).itemLampUpgradeList)
        {
            Node? view = ViewOf(lamp);
            Play(view, "out", then: () => Breathe(view, lamp));
        }
    }

    static void Breathe(Node? view, ItemBase lamp)
    {
        if (lamp.ItemLevel is 1 or 2) Play(view, lamp.ItemLevel == 1 ? "in_breath" : "breath");
    }
}
