/*
 * Shows cat nests, choosing motions and sounds by the layers left and by whether a cat is inside.
 * The set catNestsWithCat remembers which nests show a cat: DoCreate and Msg_CatAppear add to it,
 * and a hit takes the nest out again.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A basket with several layers, in which a cat may hide.</summary>
public sealed class ElementCatNestControl : ElementFigureControlBase
{
    /// <summary>Nests that show a cat. When the rules report a hit, they have already removed the cat from the nest.</summary>
    readonly HashSet<ulong> catNestsWithCat = [];

    public override ItemTypeEnum ItemType => ItemType_CatNest;

    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override Node? DoCreate(ItemBase item)
    {
        if (((ItemCatNest)item).ExistCat) catNestsWithCat.Add(item.ObjUUID);
        return base.DoCreate(item);
    }

    protected override EBattleSpineType FigureOf(ItemBase item) => EBattleSpineType.Spine_Chess_Cat;

    /// <summary>
    /// A nest of level 2 plays "breath_2", or "breath_2_cat" with a cat inside.
    /// </summary>
    protected override void PlayIdle(Node? view, ItemBase item) =>
        Play(view, $"breath_{item.ItemLevel}{(((ItemCatNest)item).ExistCat ? "_cat" : "")}", loop: true);

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase nest = msg.matchItem!;
        int left = nest.ItemLevel;
        // Remove both tells whether a cat was shown and forgets it, so the next hit counts as one
        // on an empty nest.
        bool hadCat = catNestsWithCat.Remove(nest.ObjUUID);
        Sound(hadCat ? "sfx_cat_disappear" : left > 0 ? "sfx_catnest_clear" : "sfx_catnest_disappear");
        Burst(ViewOf(nest), EBattleParticleType.Effect_CatNest);
        // The level is already lowered: with 2 left, the motion is "3_2", or "3_2_cat" if a cat
        // was shown.
        PlayHit(nest, $"{left + 1}_{left}{(hadCat ? "_cat" : "")}");
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_CatAppear) return;
        ItemCatNest nest = ((MsgCatAppear)msg).itemCatNest;
        PlayThenIdle(nest, $"in_{nest.ItemLevel}_cat");
        catNestsWithCat.Add(nest.ObjUUID);
        Sound("sfx_cat_appear");
    }

    protected override void DoGameRestart() => catNestsWithCat.Clear();
}
