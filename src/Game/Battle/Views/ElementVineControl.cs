/*
 * Supplies the figure, layer and motion names for vines, all built from the item's level, and
 * plays the hit when a vine loses a level.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Vines that hold a piece.</summary>
public sealed class ElementVineControl : ElementFigureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Vine;

    protected override bool SwitchesAtOnce => true;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Vine;

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Chess_Vine;

    protected override void PlayIdle(Node? view, ItemBase item) => Play(view, $"{item.ItemLevel}_breath");

    protected override string ClickMotion(ItemBase item) => $"{item.ItemLevel}_feedback";

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase vine = msg.matchItem!;
        PlayAudio();
        Burst(ViewOf(vine), EBattleParticleType.Effect_Vine);
        // The level is already lowered here, so a vine left at level 1 plays "2_1".
        PlayHit(vine, $"{vine.ItemLevel + 1}_{vine.ItemLevel}");
    }
}
