/*
 * Stores the items of one cell in three single slots and a list, and answers the rules' questions
 * about what the cell holds. An item's OrderType decides where addItem puts it and where
 * removeItem looks for it, so it must not change while the item is in the cell. Most queries look
 * only at the slots, while portals, spawners and fences are searched for in the list. Items leave
 * one at a time through removeItem, are handed over alive by removeAwayWithTransBoard, or are
 * ended together by onDelete.
 */
namespace MatchThree;

/// <summary>The board items of a cell: at most one under the piece, one in its place and one over it, and any number without a layer.</summary>
public sealed class MatchItem
{
    public ItemBase? bottomOrderItem;
    public ItemBase? piecesOrderItem;
    public ItemBase? topOrderItem;

    /// <summary>Spawners, portals, fences and other items without a layer, in the order in which they were added.</summary>
    public readonly List<ItemBase> otherOrderItemList = [];

    public ItemBase? getBottomOrderItem() => bottomOrderItem;
    public ItemBase? getPiecesOrderItem() => piecesOrderItem;
    public ItemBase? getTopOrderItem() => topOrderItem;

    public bool isHavePiecesOrderItem() => piecesOrderItem != null;
    public bool isHaveTopOrderItem() => topOrderItem != null;
    /// <summary>
    /// Ignores the list, so a cell that holds only a portal or a fence still counts as having no
    /// item here.
    /// </summary>
    public bool isNotAnyOrderItem() => bottomOrderItem == null && piecesOrderItem == null && topOrderItem == null;

    /// <summary>
    /// An item for a layer replaces whatever its slot held, and the replaced item gets no onDelete
    /// call from here.
    /// </summary>
    public void addItem(ItemBase item)
    {
        switch (item.OrderType)
        {
            case OrderType_Bottom:
                bottomOrderItem = item;
                break;
            case OrderType_Pieces:
                piecesOrderItem = item;
                break;
            case OrderType_Top:
                topOrderItem = item;
                break;
            case OrderType_None:
                // Adding the same item again keeps one entry, so a single Remove takes it out and
                // onDelete reaches it once.
                if (!otherOrderItemList.Contains(item)) otherOrderItemList.Add(item);
                break;
        }
    }

    public void addItems(List<ItemBase> addItemList)
    {
        foreach (ItemBase item in addItemList) addItem(item);
    }

    /// <summary>
    /// Returns true only if the item was really in the cell. Null, or a slot that meanwhile holds
    /// another item, gives false and changes nothing.
    /// </summary>
    public bool removeItem(ItemBase? item)
    {
        if (item == null) return false;
        return item.OrderType switch
        {
            OrderType_None => otherOrderItemList.Remove(item),
            OrderType_Bottom => emptySlot(ref bottomOrderItem, item),
            OrderType_Pieces => emptySlot(ref piecesOrderItem, item),
            OrderType_Top => emptySlot(ref topOrderItem, item),
            _ => false,
        };
    }

    /// <summary>
    /// Builds a new list on each call, from the bottom layer up and then the items without a layer,
    /// so a caller can change the cell while looping over the result.
    /// </summary>
    public List<ItemBase> getWholeItems()
    {
        List<ItemBase> items = [];
        addLayersTo(items);
        items.AddRange(otherOrderItemList);
        return items;
    }

    public bool isHaveFixedOrderTypeItem(OrderTypeEnum orderType) => orderType switch
    {
        OrderType_Bottom => bottomOrderItem != null,
        OrderType_Pieces => piecesOrderItem != null,
        OrderType_Top => topOrderItem != null,
        _ => false,
    };

    /// <summary>
    /// An empty slot yields null, which equals no element type. If several items share the type,
    /// the one in the piece's place wins, then top, then bottom, then the first in the list.
    /// </summary>
    public ItemBase? getFixedTypeItem(MyElement itemType)
    {
        if (piecesOrderItem?.ElementType == itemType) return piecesOrderItem;
        if (topOrderItem?.ElementType == itemType) return topOrderItem;
        if (bottomOrderItem?.ElementType == itemType) return bottomOrderItem;
        return findOther(itemType);
    }

    public bool isHaveFixedItem(MyElement itemType) => getFixedTypeItem(itemType) != null;

    public bool isHaveOccupyTerrain() =>
        piecesOrderItem is { IsOccupyTerrain: true } || topOrderItem is { IsOccupyTerrain: true };

    public bool isHaveForbidPiecesDrop() => topOrderItem is { IsForbidPiecesDrop: true };

    /// <summary>
    /// Stricter than the drop rule above: whatever lies on top blocks a swap, even at level 0,
    /// while a fall is blocked only if the top item says so.
    /// </summary>
    public bool isHaveForbidPiecesSwap() => topOrderItem != null;

    /// <summary>
    /// The level counts here but not in isHaveOverCoverPieces: honey at level 0 no longer prevents
    /// a match, yet still counts as covering the piece.
    /// </summary>
    public bool isHaveForbidPiecesNormalMatch() => topOrderItem is
    {
        ItemLevel: > 0,
        ElementType: Ele_Fly or Ele_IceBrick or Ele_Honey,
    };

    public bool isHaveOverCoverPieces() =>
        topOrderItem is { ElementType: Ele_IceBrick or Ele_Honey };

    public bool isHavePiecesCreate() => findOther(Ele_PiecesCreate) != null;
    public bool isHaveTransmitOut() => findOther(Ele_Transmit_Out) != null;
    public bool isHaveCollectionHole() => findOther(Ele_CollectOut) != null;

    public bool isHaveItemFence(CoordinateInt directionType) => getItemFence(directionType) != null;

    public ItemFence? getItemFence(CoordinateInt directionType)
    {
        foreach (ItemBase item in otherOrderItemList)
        {
            if (item is ItemFence fence && fence.DirectionType.equal(directionType)) return fence;
        }

        return null;
    }

    /// <summary>
    /// An empty layer gives null, and comparing with true turns that into false. Items without a
    /// layer are not asked.
    /// </summary>
    public bool isHaveNeedEffectMatchItem() =>
        topOrderItem?.itemNeedEffectMatch() == true
        || piecesOrderItem?.itemNeedEffectMatch() == true
        || bottomOrderItem?.itemNeedEffectMatch() == true;

    public bool isHaveBreakJamSpread() =>
        topOrderItem?.getBreakJamSpread() == true
        || piecesOrderItem?.getBreakJamSpread() == true
        || bottomOrderItem?.getBreakJamSpread() == true;

    public bool isHaveFishFirstMatchTarget() =>
        topOrderItem?.isFishFirstMatchTarget() == true
        || piecesOrderItem?.isFishFirstMatchTarget() == true
        || bottomOrderItem?.isFishFirstMatchTarget() == true;

    /// <summary>Moves the items that a conveyor carries away into a list. Items without a layer stay in the cell, except a cat in its nest.</summary>
    public void removeAwayWithTransBoard(List<ItemBase> removeItems)
    {
        // The slots must be copied before the next line empties them, or the items would be lost.
        // They are appended to the caller's list, and onDelete is not called because they live on
        // in another cell.
        addLayersTo(removeItems);
        bottomOrderItem = piecesOrderItem = topOrderItem = null;

        if (findOther(Ele_Cat) is not { } cat) return;
        removeItems.Add(cat);
        otherOrderItemList.Remove(cat);
    }

    /// <summary>The item that reacts to a click on the cell.</summary>
    public ItemBase? getClickRespondItemAtColumnRow(int column, int row)
    {
        // A top item that is already being destroyed is skipped, so the click can reach the item
        // in the piece's place.
        if (topOrderItem != null && topOrderItem.isMatchStateNone())
        {
            // A cover that moves with a piece only reacts while that piece exists and is not falling.
            bool answers = topOrderItem is not IAttachedToPiece attached || attached.AttachPieces?.isDropStateNone() == true;
            // A cover that doesn't answer still swallows the click: the result is null, not the
            // item below it.
            return answers ? topOrderItem : null;
        }

        return piecesOrderItem != null && piecesOrderItem.isMatchStateNone() ? piecesOrderItem : null;
    }

    public void onDelete()
    {
        bottomOrderItem?.onDelete();
        piecesOrderItem?.onDelete();
        topOrderItem?.onDelete();
        bottomOrderItem = piecesOrderItem = topOrderItem = null;

        // An item's onDelete must not add to or remove from this list, because changing a list
        // during foreach throws an exception.
        foreach (ItemBase item in otherOrderItemList) item.onDelete();
        otherOrderItemList.Clear();
    }

    void addLayersTo(List<ItemBase> items)
    {
        if (bottomOrderItem != null) items.Add(bottomOrderItem);
        if (piecesOrderItem != null) items.Add(piecesOrderItem);
        if (topOrderItem != null) items.Add(topOrderItem);
    }

    ItemBase? findOther(MyElement itemType)
    {
        foreach (ItemBase item in otherOrderItemList)
        {
            if (item.ElementType == itemType) return item;
        }

        return null;
    }

    /// <summary>
    /// Takes the slot by ref so that the field itself is cleared, and only if it still holds this
    /// item.
    /// </summary>
    static bool emptySlot(ref ItemBase? slot, ItemBase item)
    {
        if (slot != item) return false;
        slot = null;
        return true;
    }
}
