/*
 * Shows a candy bag whose animations are numbered by level. A hit plays the step down, sends a
 * candy picture flying and bursts particles; the bag then breathes at its new level or, at zero,
 * returns to the pool.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A bag of candy that pops at every hit and fills up again.</summary>
public sealed class ElementPoppingCandyControl : ElementViewControlBase
{
    const int FullLevel = 6;

    public override ItemTypeEnum ItemType => ItemType_PoppingCandy;

    public override void OnClick(ItemBase item)
    {
        // Keeps the click motion within 1 to 5, so level 6 plays "click_5" and level 0 plays
        // "click_1".
        int level = Math.Clamp(item.ItemLevel, 1, FullLevel - 1);
        Node? view = ViewOf(item);
        Play(view, $"click_{level}", then: () => Breathe(view, level));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_PoppingCandy, EBattleOrderInLayer.PoppingCandy) is not { } view) return null;
        view.Name = "PoppingCandy";
        // No blending, so one animation switches to the next at once.
        Util.SetDefaultMix(view.Get<Figure>(), 0);
        Breathe(view, Math.Min(item.ItemLevel, FullLevel));
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        int left = Math.Min(msg.matchItem!.ItemLevel, FullLevel - 1);
        Sound("sfx_jumpcandy");
        if (ViewOf(msg.matchItem) is not { } view) return;
        // The motion is named after the level before the hit: with 3 left it plays "level_4", then
        // "breath_3". With 0 left it plays "level_1" and the view is returned.
        Play(view, $"level_{left + 1}", then: left <= 0 ? Return(view) : () => Breathe(view, left));
        FlyPicture(msg.matchItem, "Item_PoppingCandy", 0.64f, EBattleParticleType.Effect_PoppingCandy_Collection);
        Burst(view, left <= 0 ? EBattleParticleType.Effect_PoppingCandy_Out : EBattleParticleType.Effect_PoppingCandy);
    }

    static void Breathe(Node? view, int level) => Play(view, $"breath_{level}", loop: true);
}
