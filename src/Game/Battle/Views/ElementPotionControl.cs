/*
 * Connects a potion's board item to its ElementPotion view, which draws the case and bottles. Four
 * cells share one view, held by the anchor cell, so clicks and hits look it up through Anchor.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A case of two by two cells with bottles in several colours.</summary>
public sealed class ElementPotionControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Potion;
    protected override bool IsSetDefaultPos => false;

    public override void OnClick(ItemBase item) => ViewOf(Anchor(item))?.Get<ElementPotion>()?.OnClick();

    protected override Node? DoCreate(ItemBase item)
    {
        // Cells other than the anchor get no view. InitData also places the view, which is why the
        // default position is switched off.
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.ElementPotion)?.Get<ElementPotion>() is not { } view) return null;
        view.InitData((ItemPotion)item);
        return view.Node;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ViewOf(Anchor(msg.matchItem!))?.Get<ElementPotion>()?.Clear((ItemPotion)msg.matchItem!);
        CountDown();
    }
}
