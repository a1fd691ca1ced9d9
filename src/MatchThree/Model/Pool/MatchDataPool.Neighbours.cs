namespace MatchThree;

// The neighbours of cells, and the fences between them.
public sealed partial class MatchDataPool
{
    static readonly List<CoordinateInt> TopDownDirectionList = [CoorDirection_Top, CoorDirection_Bottom];
    static readonly List<CoordinateInt> LeftRightDirectionList = [CoorDirection_Left, CoorDirection_Right];

    public static bool isContainCoordinate(List<CoordinateInt> list, CoordinateInt coordinate)
    {
        foreach (CoordinateInt element in list)
        {
            if (element.equal(coordinate)) return true;
        }

        return false;
    }

    /// <summary>Removes all cells from a list that are also in the other list.</summary>
    public void removeSameCoordinate(List<CoordinateInt> list, List<CoordinateInt> other)
    {
        for (int i = 0; i < list.Count;)
        {
            if (isContainCoordinate(other, list[i])) list.RemoveAt(i);
            else i++;
        }
    }

    /// <summary>Adds the four neighbours of a cell, if they are in play. If fences are checked, neighbours behind a fence are left out.</summary>
    public void getSingleRoundPos(CoordinateInt pos, List<CoordinateInt> outList, bool checkFenceBlock) =>
        addNeighbours(pos, FourCoorDirectionList, outList, checkFenceBlock);

    public void getSingleTopDownPos(CoordinateInt pos, List<CoordinateInt> outList, bool checkFenceBlock) =>
        addNeighbours(pos, TopDownDirectionList, outList, checkFenceBlock);

    public void getSingleLeftRightPos(CoordinateInt pos, List<CoordinateInt> outList, bool checkFenceBlock) =>
        addNeighbours(pos, LeftRightDirectionList, outList, checkFenceBlock);

    /// <summary>Adds the neighbours of a group of cells, each once and without the group itself.</summary>
    public void getMultipleRoundPos(List<CoordinateInt> posList, List<CoordinateInt> outList, bool checkFenceBlock)
    {
        foreach (CoordinateInt pos in posList)
        {
            foreach (CoordinateInt direction in FourCoorDirectionList)
            {
                CoordinateInt neighbour = pos + direction;
                if (isOpenNeighbour(pos, direction, checkFenceBlock)
                    && !isContainCoordinate(posList, neighbour) && !isContainCoordinate(outList, neighbour))
                {
                    outList.Add(neighbour);
                }
            }
        }
    }

    public bool checkItemFenceExist(int column, int row, CoordinateInt direction) => getItemFence(column, row, direction) != null;

    /// <summary>The fence on one side of a cell. It may belong to the neighbour on that side.</summary>
    public ItemFence? getItemFence(int column, int row, CoordinateInt direction)
    {
        if (Math.Abs(direction.column) + Math.Abs(direction.row) != 1) return null;

        ItemFence? fence = isValidColumnRow(column, row) ? _items[column, row].getItemFence(direction) : null;
        if (fence != null) return fence;

        int otherColumn = column + direction.column;
        int otherRow = row + direction.row;
        return isValidColumnRow(otherColumn, otherRow) ? _items[otherColumn, otherRow].getItemFence(-direction) : null;
    }

    public bool checkTwoPosAdjacent(CoordinateInt a, CoordinateInt b) => checkTwoPosAdjacent(a.column, a.row, b.column, b.row);

    public bool checkTwoPosAdjacent(int columnA, int rowA, int columnB, int rowB) =>
        Math.Abs(columnA - columnB) + Math.Abs(rowA - rowB) == 1;

    /// <summary>The direction from one cell to another in the same column or row.</summary>
    public DirectionTypeEnum getDirectionWithTwoPos(CoordinateInt a, CoordinateInt b)
    {
        if (a.column == b.column && a.row != b.row) return b.row > a.row ? Direction_Top : Direction_Down;
        if (a.row == b.row && a.column != b.column) return b.column > a.column ? Direction_Right : Direction_Left;
        return Direction_None;
    }

    /// <summary>Lists the cells that a bear under the ice covers, to the right of and below its anchor.</summary>
    public void getBearBottomIceHoldPosList(CoordinateInt anchor, int level, bool rotate, List<CoordinateInt> outList)
    {
        outList.Clear();
        int columns = rotate ? 2 * level : level;
        int rows = rotate ? level : 2 * level;
        for (int i = 0; i < columns; i++)
        {
            for (int j = 0; j < rows; j++) outList.Add(new CoordinateInt(anchor.column + i, anchor.row - j));
        }
    }

    void addNeighbours(CoordinateInt pos, List<CoordinateInt> directions, List<CoordinateInt> outList, bool checkFenceBlock)
    {
        foreach (CoordinateInt direction in directions)
        {
            if (isOpenNeighbour(pos, direction, checkFenceBlock)) outList.Add(pos + direction);
        }
    }

    bool isOpenNeighbour(CoordinateInt pos, CoordinateInt direction, bool checkFenceBlock) =>
        isMatchZoneColumnRow(pos.column + direction.column, pos.row + direction.row)
        && !(FenceBreakMatch && checkFenceBlock && checkItemFenceExist(pos.column, pos.row, direction));
}
