/*
 * Shows an egg whose animations are chosen by the number of its cracks. Hits play the step from
 * one crack to the next until the egg is ready to brood, and then it waits in a loop. The brood
 * message ends that wait: the egg plays its release and goes back to idling, while each
 * replacement piece flies out as a temporary copy. The real pieces change only when the copies
 * land.
 */
using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>An egg that cracks with every hit, then throws pieces onto the board and is whole again.</summary>
public sealed class ElementEggControl : ElementFigureControlBase
{
    const float FlightTime = 0.64f;
    const float SmallSize = 0.5f;
    const float LargeSize = 1.5f;

    public override ItemTypeEnum ItemType => ItemType_Egg;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Egg;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Egg;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"breath_{Cracks(item)}");

    protected override string ClickMotion(ItemBase item) => $"click_{Cracks(item)}";

    protected override void Clear(MsgItemMatch msg)
    {
        var egg = (ItemEgg)msg.matchItem!;
        // The last hit before brooding has its own step and ends in a loop instead of the idle
        // animation. For earlier hits the level is the one after the hit: 2 plays "0_1" and any
        // other level "1_2".
        if (egg.NeedBrood)
        {
            Node? view = ViewOf(egg);
            Play(view, "2_3", then: () => Play(view, "brood_ready", loop: true));
        }
        else PlayThenIdle(egg, egg.ItemLevel == 2 ? "0_1" : "1_2");
        Sound("sfx_egg_match");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_ItemEggBrood) return;
        var brood = (MsgItemEggBrood)msg;
        Vector2 nest = BattleHelper.GetPos(brood.itemEgg.Column, brood.itemEgg.Row);
        // The idle animation is chosen when "brood" has ended, from the level the egg has by then.
        PlayThenIdle(brood.itemEgg, "brood");
        Battle.PlayParticles(nest, EBattleParticleType.Effect_element_egg_brood);
        Sound("sfx_egg_release");
        foreach (Pieces pieces in brood.replaceList) PlayFlyAnimation(pieces, nest);
    }

    /// <summary>
    /// Turns the falling level into a rising number: with a maximum of 3, a level of 2 gives 1
    /// crack and so "breath_1".
    /// </summary>
    static int Cracks(ItemBase egg) => ((ItemEgg)egg).getMaxLevel() - egg.ItemLevel;

    /// <summary>Throws a piece out of the egg. When it lands, the piece in that cell takes its appearance.</summary>
    static void PlayFlyAnimation(Pieces pieces, Vector2 start)
    {
        Vector2 target = BattleHelper.GetPos(pieces.Column, pieces.Row);
        BattlePieces thrown = Battle.CreateTempPieces(pieces, start, (int)EBattleOrderInLayer.Effect_Egg_Fly, setDefaultPos: false);
        Node node = thrown.Node;
        thrown.SetRandomEulerAngles();
        thrown.SetLocalScale(new Vector2(SmallSize));
        // The trail must last as long as the flight, so it does not despawn by itself and is
        // returned on landing.
        Node? trail = Battle.PlayParticles(start, EBattleParticleType.Effect_element_egg_bullet, autoDespawn: false);
        trail?.SetParent(node, keepPlace: false);
        Action land = Return(node, isElement: false), endTrail = Return(trail, isElement: false);

        node.Alpha = 0;
        node.FadeTo(1, 0.112f);
        node.RotateTo(360, FlightTime);
        // Two halves of 0.32 seconds each: from 0.5 up to 1.5 at mid-flight, then down to 1 at the
        // landing.
        node.ScaleTo(LargeSize, FlightTime / 2).OnDone(() => node.ScaleTo(1, FlightTime / 2));
        node.MoveToWorld(target, FlightTime).OnDone(() =>
        {
            Battle.PlayParticles(target, EBattleParticleType.Effect_Egg_PiecesUpdate);
            // Done only now, so that the cell keeps its old look while the piece is in the air.
            Battle.UpdatePiecesSprite(pieces);
            // The trail is a child of the thrown piece, so it is handed back first and does not go
            // into the pool along with its parent.
            endTrail();
            land();
        });
    }
}
