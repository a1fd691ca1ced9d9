/*
 * Shows honey as a figure whose level names its resting motion, and answers a hit with sound,
 * particles and a motion from one level to the next.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Honey that covers a piece.</summary>
public sealed class ElementHoneyControl : ElementFigureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Honey;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Honey;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Chess_Honey;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"{item.ItemLevel}");

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase honey = msg.matchItem!;
        Sound("sfx_honey");
        Burst(ViewOf(honey), EBattleParticleType.Effect_Honey);
        // The level is already lowered here, so a hit that leaves 1 plays "2_1".
        PlayHit(honey, $"{honey.ItemLevel + 1}_{honey.ItemLevel}");
    }
}
