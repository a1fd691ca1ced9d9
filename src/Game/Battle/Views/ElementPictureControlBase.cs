using MatchThree;

namespace Hedgerow;

/// <summary>An obstacle that is one picture for each of its levels.</summary>
public abstract class ElementPictureControlBase : ElementViewControlBase
{
    protected abstract EBattleOrderInLayer Order { get; }

    protected override Node? DoCreate(ItemBase item) => SpawnPicture(item, Order).Node;

    /// <summary>Shows what a hit has left of it; what is broken leaves with a flash.</summary>
    /// <returns>Its view, or none when it has none.</returns>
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
