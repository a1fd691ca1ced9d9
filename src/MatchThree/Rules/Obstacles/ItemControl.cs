namespace MatchThree;

/// <summary>Keeps flies and ice boxes on the pieces that carry them, runs the conveyors, and lets flies hop and split.</summary>
public sealed partial class ItemControl(MatchDataPool pool) : ObstacleControl(pool)
{
    readonly MsgItemMove moved = new([]);

    public void setItemsBeforeStart()
    {
        setItemAttachWithPieces();
        processTransBoard();
    }

    /// <summary>Seats every fly and ice box on the piece of its cell.</summary>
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
            if (level.transmitCopyList[i] is ItemBase copy and IPiecesRider) updateItemAttachWithPieces(copy);
        }

        // Also when nothing moved: the host looks for new items whenever this comes.
        post(moved);
    }

    void attach(List<BlockBase> riders)
    {
        foreach (BlockBase item in riders) ((IPiecesRider)item).AttachPieces = level._chessBoard[item.Column, item.Row];
    }

    void follow(List<BlockBase> riders)
    {
        for (int i = 0; i < riders.Count; i++)
        {
            holdOn(riders[i]);
            updateItemAttachWithPieces((ItemBase)riders[i]);
        }
    }

    /// <summary>A rider whose piece is gone takes the next one that comes to rest under it; without one it would hang there for good.</summary>
    void holdOn(BlockBase item)
    {
        var rider = (IPiecesRider)item;
        if (rider.AttachPieces is { } pieces && level.getPiecesWithID(pieces.ObjUUID) != null) return;
        Pieces? next = level._chessBoard[item.Column, item.Row];
        rider.AttachPieces = next?.isDropStateNone() == true ? next : null;
    }

    void updateItemAttachWithPieces(ItemBase item)
    {
        moved.needMoveItemList.Add(item);
        if (((IPiecesRider)item).AttachPieces is not { } pieces) return;

        if (pieces.Column != item.Column || pieces.Row != item.Row)
        {
            itemsAt(item).removeItem(item);
            level.addItemAtColumnRow(item, pieces.Column, pieces.Row);
        }

        item.CurrentPos = pieces.CurrentPos;
    }
}
