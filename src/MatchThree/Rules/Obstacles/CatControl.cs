/*
 * Counts down the hiding time of each cat and then lets it appear in a nest. The four neighbouring
 * cells are searched first, and the cat's own nest is used only if none of them has a suitable
 * one. Without either, the cat is collected and leaves the board. A chosen nest is locked against
 * matches until its delay in appearCatInCatNestList ends, and handleComplete waits for these
 * delays and for all hidden cats.
 */
namespace MatchThree;

/// <summary>Lets cats that have hidden reappear in a neighbouring nest, or else in their own. A cat without any nest left is collected.</summary>
public sealed class CatControl(MatchDataPool pool) : ObstacleControl(pool)
{
    readonly List<ItemCatNest> searchCatNestList = [];
    /// <summary>
    /// The callback releases the lock that appear has put on the nest.
    /// </summary>
    readonly DelayedItems<ItemCatNest> appearCatInCatNestList = new(static nest => nest.decreaseBeMatchLock());

    public override void update(float dt)
    {
        appearCatInCatNestList.update(dt);
        handleCatAppearAgain(dt);
    }

    public override bool handleComplete()
    {
        if (!appearCatInCatNestList.IsEmpty) return false;
        foreach (ItemCat cat in elements(Ele_Cat))
        {
            if (cat.getIsHide()) return false;
        }

        return true;
    }

    void handleCatAppearAgain(float dt)
    {
        List<BlockBase> cats = elements(Ele_Cat);
        for (int i = 0; i < cats.Count; i++)
        {
            var cat = (ItemCat)cats[i];
            if (!cat.getIsHide()) continue;
            if (cat.getHideRemainTime() > 0)
            {
                cat.decreaseHideRemainTime(dt);
                continue;
            }

            if (!isInPlay(cat)) continue;
            getEmptyCatNestRoundFixedCat(cat);
            var ownNest = (ItemCatNest?)itemsAt(cat).getFixedTypeItem(Ele_CatNest);
            if (searchCatNestList.Count > 0)
            {
                // If there are nests nearby but none is ready, the cat stays hidden and tries
                // again in the next update, rather than using its own.
                if (tryPickAtRandom(searchCatNestList, isReadyForCat, out ItemCatNest nest)) appear(cat, nest);
            }
            else if (ownNest is { ItemLevel: > 0 })
            {
                if (ownNest.isMatchRecoverStateNone()) appear(cat, ownNest);
            }
            else
            {
                collect(cat);
                itemsAt(cat).removeItem(cat);
                // Stepping back makes up for the removal, so the next cat isn't skipped.
                cats.RemoveAt(i--);
            }
        }
    }

    void getEmptyCatNestRoundFixedCat(ItemCat cat)
    {
        searchCatNestList.Clear();
        foreach (CoordinateInt direction in FourCoorDirectionList)
        {
            CoordinateInt cell = new CoordinateInt(cat.Column, cat.Row) + direction;
            if (!isInPlay(cell) || itemsAt(cell).isHaveFixedItem(Ele_Cat)) continue;
            if (itemsAt(cell).getFixedTypeItem(Ele_CatNest) is ItemCatNest { ItemLevel: > 0 } nest) searchCatNestList.Add(nest);
        }
    }

    bool isReadyForCat(ItemCatNest nest) =>
        nest.isMatchRecoverStateNone() && !level.getExistStateAtColumnRow(nest.Column, nest.Row, ChessBoardState_SingleMatch);

    void appear(ItemCat cat, ItemCatNest nest)
    {
        cat.cancleHide();
        // Must come before the cat is added elsewhere, because itemsAt finds the old cell through
        // the cat's current position.
        itemsAt(cat).removeItem(cat);
        level.addItemAtColumnRow(cat, nest.Column, nest.Row);
        nest.ExistCat = true;
        nest.increaseBeMatchLock();
        appearCatInCatNestList.add(nest, Cof_Time_CatAppear);
        post(new MsgCatAppear(cat, nest));
    }
}
