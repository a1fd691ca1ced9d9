using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>An egg that cracks, hatches pieces over the board, and is whole again.</summary>
public sealed class ElementEggControl : ElementViewControlBase
{
    const float FlightTime = 0.64f;
    const float SmallSize = 0.5f;
    const float LargeSize = 1.5f;

    public override ItemTypeEnum ItemType => ItemType_Egg;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        if (Crack(item.ItemLevel) is { } crack) Play(view, $"click_{crack}", then: () => LoadBreathState(view, item.ItemLevel));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Egg, EBattleOrderInLayer.Egg);
        LoadBreathState(view, item.ItemLevel);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        var egg = (ItemEgg)msg.matchItem!;
        Node? view = ViewOf(egg);
        if (egg is { ItemLevel: 1, NeedBrood: true }) Play(view, "2_3", then: () => Play(view, "brood_ready", loop: true));
        else if (egg.ItemLevel is 1 or 2) Play(view, egg.ItemLevel == 2 ? "0_1" : "1_2", then: () => LoadBreathState(view, egg.ItemLevel));
        Sound("sfx_egg_match");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_ItemEggBrood) return;
        var brood = (MsgItemEggBrood)msg;
        Vector2 nest = BattleHelper.GetPos(brood.itemEgg.Column, brood.itemEgg.Row);
        Node? view = ViewOf(brood.itemEgg);
        Play(view, "brood", then: () => LoadBreathState(view, 3));
        Battle.PlayParticles(nest, EBattleParticleType.Effect_element_egg_brood);
        Sound("sfx_egg_release");
        foreach (Pieces pieces in brood.replaceList) PlayFlyAnimation(pieces, nest);
    }

    /// <summary>Cracks of an egg at a level: from 0, whole, to 2.</summary>
    static int? Crack(int level) => level is >= 1 and <= 3 ? 3 - level : null;

    static void LoadBreathState(Node? view, int level)
    {
        if (Crack(level) is { } crack) Play(view, $"breath_{crack}");
    }

    /// <summary>Throws a piece out of the egg; where it lands, the one that lay there takes its look.</summary>
    static void PlayFlyAnimation(Pieces pieces, Vector2 start)
    {
        Vector2 target = BattleHelper.GetPos(pieces.Column, pieces.Row);
        BattlePieces thrown = Battle.CreateTempPieces(pieces, start, (int)EBattleOrderInLayer.Effect_Egg_Fly, false);
        Node node = thrown.Node;
        thrown.SetRandomEulerAngles();
        node.Scale = new Vector2(SmallSize);
        Node? trail = Battle.PlayParticles(start, EBattleParticleType.Effect_element_egg_bullet, autoDespawn: false);
        trail?.SetParent(node, keepPlace: false);
        Action land = Return(node, isElement: false), endTrail = trail is null ? () => { } : Return(trail, isElement: false);

        node.Alpha = 0;
        node.FadeTo(1, 0.112f);
        node.RotateTo(360, FlightTime);
        node.ScaleTo(LargeSize, FlightTime / 2).OnDone(() => node.ScaleTo(1, FlightTime / 2));
        node.MoveToWorld(target, FlightTime).OnDone(() =>
        {
            Battle.PlayParticles(target, EBattleParticleType.Effect_Egg_PiecesUpdate);
            Battle.UpdatePiecesSprite(pieces);
            endTrail();
            land();
        });
    }
}
