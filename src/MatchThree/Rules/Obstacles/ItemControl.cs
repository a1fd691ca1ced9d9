namespace MatchThree;

/// <summary>Keeps flies and ice boxes attached to their pieces, runs the conveyors, and lets flies jump and split.</summary>
public sealed partial class ItemControl(MatchDataPool pool) : ObstacleControl(pool)
{
    readonly MsgItemMove moved = new([]);

    public void setItemsBeforeStart()
    {
        setItemAttachWithPieces();
        processTransBoard();
    }

    /// <summary>Attaches every fly and ice box to the piece in its cell.</summary>
    public void setItemAttachWithPieces()
    {
        attach(elements(Ele_Fly));
        attach(elements(Ele_IceBox));
    }

    public override void update(float dt)
    {
        moved.needMoveItemList.Clear();
        follow(elements(Ele_Fly));
        follow(elements(Ele_IceBox));
        for (int i = 0; i < level.transmitCopyList.Count; i++)
        {
            if (level.transmitCopyList[i] is ItemBase copy and IAttachedToPiece) updateItemAttachWithPieces(copy);
        }

        // Post this even if nothing has moved: the host also uses it to check for new items.
        post(moved);
    }

    void attach(List<BlockBase> attachedItems)
    {
        foreach (BlockBase item in attachedItems) ((IAttachedToPiece)item).AttachPieces = level._chessBoard[item.Column, item.Row];
    }

    void follow(List<BlockBase> attachedItems)
    {
        for (int i = 0; i < attachedItems.Count; i++)
        {
            reattach(attachedItems[i]);
            updateItemAttachWithPieces((ItemBase)attachedItems[i]);
        }
    }

    /// <summary>
    /// If the piece below a fly or ice box is gone, attaches it to the next one that comes to rest there. Otherwise it would stay forever.
    /// </summary>
    void reattach(BlockBase item)
    {
        var attached = (IAttachedToPiece)item;
        if (attached.AttachPieces is { } pieces && level.getPiecesWithID(pieces.ObjUUID) != null) return;
        Pieces? next = level._chessBoard[item.Column, item.Row];
        attached.AttachPieces = next?.isDropStateNone() == true ? next : null;
    }

    void updateItemAttachWithPieces(ItemBase item)
    {
        moved.needMoveItemList.Add(item);
        if (((IAttachedToPiece)item).AttachPieces is not { } pieces) return;

        if (pieces.Column != item.Column || pieces.Row != item.Row)
        {
            itemsAt(item).removeItem(item);
            level.addItemAtColumnRow(item, pieces.Column, pieces.Row);
        }

        item.CurrentPos = pieces.CurrentPos;
    }
}
