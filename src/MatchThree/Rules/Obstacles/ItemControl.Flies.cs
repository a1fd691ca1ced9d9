/*
 * Moves flies to random neighbouring pieces and splits the big ones that were hit. Both methods
 * handle the flies in TopLeftFirst order and take their target from randomGetFlyEnbaleToPos, so an
 * earlier fly affects which cells a later one finds free.
 */
namespace MatchThree;

public sealed partial class ItemControl
{
    /// <summary>
    /// Higher rows come first, then lower columns: row 7 before row 5, and within row 5 column 2
    /// before column 4.
    /// </summary>
    static readonly Comparison<BlockBase> TopLeftFirst =
        (a, b) => a.Row != b.Row ? b.Row.CompareTo(a.Row) : a.Column.CompareTo(b.Column);

    /// <summary>Lets every fly jump to a neighbouring piece. Returns whether any did.</summary>
    public bool checkFlyJump()
    {
        List<BlockBase> flies = elements(Ele_Fly);
        flies.Sort(TopLeftFirst);

        List<ItemFly> flyJumpList = [];
        foreach (ItemFly fly in flies)
        {
            // A fly that is due to split stays where it is and is left to checkFlyBreakDown.
            if (!isInPlay(fly) || fly.NeedBreakDown || !randomGetFlyEnbaleToPos(fly, out CoordinateInt cell)) continue;
            itemsAt(fly).removeItem(fly);
            level.addItemAtColumnRow(fly, cell.column, cell.row);
            // Must change together with the cell. Otherwise the next update would carry the fly
            // back to its old piece.
            fly.AttachPieces = level._chessBoard[cell.column, cell.row];
            flyJumpList.Add(fly);
        }

        if (flyJumpList.Count == 0) return false;
        post(new MsgItemFlyJump(flyJumpList));
        return true;
    }

    /// <summary>Splits every big fly that was hit into two small ones, or into one if there is no room. Returns whether there were any.</summary>
    public bool checkFlyBreakDown()
    {
        // FindAll makes a separate list, so creating flies in the loop can't disturb the
        // enumeration.
        List<BlockBase> splitting = elements(Ele_Fly).FindAll(static fly => ((ItemFly)fly).NeedBreakDown);
        if (splitting.Count == 0) return false;

        splitting.Sort(TopLeftFirst);
        foreach (ItemFly fly in splitting)
        {
            ItemFly? newFly = randomGetFlyEnbaleToPos(fly, out CoordinateInt cell)
                ? (ItemFly?)level.createElementAtColumnRow(cell.column, cell.row, Ele_Fly, 1)
                : null;
            fly.ItemLevel--;
            fly.NeedBreakDown = false;
            post(new MsgItemFlyBreakDown(fly, newFly));
        }

        return true;
    }

    bool randomGetFlyEnbaleToPos(ItemFly fly, out CoordinateInt cell)
    {
        Span<CoordinateInt> free = stackalloc CoordinateInt[4];
        int count = 0;
        foreach (CoordinateInt direction in FourCoorDirectionList)
        {
            CoordinateInt next = new CoordinateInt(fly.Column, fly.Row) + direction;
            if (checkFlyEnableAtColumnRow(next.column, next.row)) free[count++] = next;
        }

        // The random number is drawn only if a cell is free, so a fly that is boxed in doesn't use
        // one up.
        cell = count > 0 ? free[MatchDataPool.RandomInt(0, count - 1)] : CoordinateInt.None;
        return count > 0;
    }

    /// <summary>
    /// The isInPlay test must stay first, since a neighbour of an edge cell can lie outside the
    /// arrays indexed after it.
    /// </summary>
    bool checkFlyEnableAtColumnRow(int column, int row) =>
        isInPlay(column, row)
        && level._chessBoard[column, row]?.isNormalOrColorPieces() == true
        && !level._items[column, row].isHaveTopOrderItem();
}
