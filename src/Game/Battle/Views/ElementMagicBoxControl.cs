using System.Numerics;
using MatchThree;

namespace Hedgerow;

/// <summary>A chest that opens with the first hit. With the next one, it throws a star at each of its targets and closes again.</summary>
public sealed class ElementMagicBoxControl : ElementFigureControlBase
{
    /// <summary>How far the path of a star curves to the side, as a fraction of its length.</summary>
    const float Bulge = 0.35f;

    public override ItemTypeEnum ItemType => ItemType_MagicBox;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Chess_MagicBox;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"{Math.Clamp(item.ItemLevel, 1, 2)}", loop: true);

    protected override string ClickMotion(ItemBase item) => $"click_{item.ItemLevel}";

    protected override void Clear(MsgItemMatch msg)
    {
        var box = (ItemMagicBox)msg.matchItem!;
        // The last hit doesn't lower the level, because the chest is about to strike.
        if (box.MagicBoxState != MB_State_Normal) return;
        Sound("sfx_magicbox_open");
        PlayThenIdle(box, "2_1");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_MagicBoxStrikeMatch) return;
        var strike = (MsgStrikeMatchMagicBox)msg;
        Sound("sfx_magicbox_strike");
        PlayThenIdle(strike.magicBox, "strike");
        Burst(ViewOf(strike.magicBox), EBattleParticleType.Effect_MagicBox);
        Vector2 from = BattleHelper.GetPos(strike.magicBox.Column, strike.magicBox.Row);
        foreach ((CoordinateInt cell, _) in strike.targetPosList) ThrowStar(from, BattleHelper.GetPos(cell.column, cell.row));
    }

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
