using MatchThree;

namespace Hedgerow;

/// <summary>A basket in layers, in which a cat may hide.</summary>
public sealed class ElementCatNestControl : ElementViewControlBase
{
    readonly HashSet<ulong> catNestsWithCat = [];

    public override ItemTypeEnum ItemType => ItemType_CatNest;

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_Cat, EBattleOrderInLayer.Pieces) is not { } view) return null;
        view.Name = "CatNest";
        if (((ItemCatNest)item).ExistCat) catNestsWithCat.Add(item.ObjUUID);
        PlayBreathAni(view, item);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase nest = msg.matchItem!;
        int left = nest.ItemLevel;
        bool hadCat = catNestsWithCat.Remove(nest.ObjUUID);
        Sound(hadCat ? "sfx_cat_disappear" : left > 0 ? "sfx_catnest_clear" : "sfx_catnest_disappear");
        if (ViewOf(nest) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_CatNest);
        Play(view, $"{left + 1}_{left}{(hadCat ? "_cat" : "")}", then: left > 0 ? () => PlayBreathAni(view, nest) : Return(view));
    }

    protected override void OnReceiveOtherMsg(MsgDispatchType type, MsgBase msg)
    {
        if (type != Msg_CatAppear) return;
        ItemCatNest nest = ((MsgCatAppear)msg).itemCatNest;
        Node? view = ViewOf(nest);
        Play(view, $"in_{nest.ItemLevel}_cat", then: () => PlayBreathAni(view, nest));
        catNestsWithCat.Add(nest.ObjUUID);
        Sound("sfx_cat_appear");
    }

    protected override void DoGameRestart() => catNestsWithCat.Clear();

    static void PlayBreathAni(Node? view, ItemBase nest) =>
        Play(view, $"breath_{nest.ItemLevel}{(((ItemCatNest)nest).ExistCat ? "_cat" : "")}", loop: true);
}
