using MatchThree;

namespace Hedgerow;

/// <summary>Base class of obstacles that are shown as one picture for each level.</summary>
public abstract class ElementPictureControlBase : ElementViewControlBase
{
    protected abstract EBattleOrderInLayer Order { get; }

    protected override Node? DoCreate(ItemBase item) => SpawnPicture(item, Order).Node;

    /// <summary>Shows the level that is left after a hit. A broken obstacle disappears with an animation.</summary>
    /// <returns>The view of the obstacle, or null if it has none.</returns>
    protected Node? ShowHit(ItemBase item)
    {
        if (ViewOf(item)?.Get<BattlePieces>() is not { } view) return null;
        if (item.ItemLevel > 0)
        {
            view.LoadItemInfo(item, (int)Order, loadSprite: true, setDefaultPos: true);
            view.PlayCommonAnimation("Ani_Item_Hit", null);
        }
        else view.PlayCommonAnimation("Ani_Item_Break", Return(view.Node));
        return view.Node;
    }
}
