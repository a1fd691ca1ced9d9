using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A chest that one hit opens; the next lets it throw a star at each of its targets, and it shuts again.</summary>
public sealed class ElementMagicBoxControl : ElementViewControlBase
{
    /// <summary>How far the way of a star bulges, as a share of its length.</summary>
    const float Bulge = 0.35f;

    public override ItemTypeEnum ItemType => ItemType_MagicBox;

    public override void OnClick(ItemBase item)
    {
        Node? view = ViewOf(item);
        Play(view, $"click_{item.ItemLevel}", then: () => Rest(view, item.ItemLevel));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_MagicBox, EBattleOrderInLayer.Pieces);
        Rest(view, item.ItemLevel);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        var box = (ItemMagicBox)msg.matchItem!;
        // The last hit takes no level: the box strikes in a moment.
        if (box.MagicBoxState != MB_State_Normal) return;
        Node? view = ViewOf(box);
        Sound("sfx_magicbox_open");
        Play(view, "2_1", then: () => Rest(view, box.ItemLevel));
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MagicBoxStrikeMatch) return;
        var strike = (MsgStrikeMatchMagicBox)msg;
        Node? view = ViewOf(strike.magicBox);
        Sound("sfx_magicbox_strike");
        Play(view, "strike", then: () => Rest(view, strike.magicBox.ItemLevel));
        Burst(view, EBattleParticleType.Effect_MagicBox);
        Vector2 from = BattleHelper.GetPos(strike.magicBox.Column, strike.magicBox.Row);
        foreach ((CoordinateInt cell, _) in strike.targetPosList) ThrowStar(from, BattleHelper.GetPos(cell.column, cell.row));
    }

    static void Rest(Node? view, int level) => Play(view, $"{Math.Clamp(level, 1, 2)}", loop: true);

    static void ThrowStar(Vector2 from, Vector2 to)
    {
        if (Pool.SpawnGameObject((int)EBattleGameObjectType.MagicStar) is not { } star) return;
        BattleHelper.StackRenderers(star, (int)EBattleOrderInLayer.Effect_Egg_Fly);
        star.WorldPosition = from;
        Vector2 way = to - from, side = new Vector2(-way.Y, way.X) * (way.X < 0 ? -Bulge : Bulge);
        Action leave = Return(star, isElement: false);
        star.Follow(Route.Bezier(from, from + way * 0.2f + side, from + way * 0.7f + side, to), Cof_MagicBoxHandleMatchTime).Ease(Eases.InOutQuad).OnDone(() =>
        {
            leave();
            Battle.PlayParticles(to, EBattleParticleType.Effect_MagicStar_Hit);
        });
    }
}
