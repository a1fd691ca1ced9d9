namespace MatchThree;

/// <summary>A bear under the ice. It covers a block of cells, whose size depends on its level, but is a single object.</summary>
public sealed class ItemBearBottomIce(int level) : ItemBase(ItemType_BearBottomIce, level)
{
    readonly List<CoordinateInt> holdPositionList = [];

    /// <summary>Whether the bear lies on its side.</summary>
    public bool Rotate;

    public int holdColumn;
    public int holdRow;

    /// <summary>Whether all ice over the bear is gone.</summary>
    public bool beFound;

    /// <summary>All cells that the bear covers.</summary>
    public List<CoordinateInt> getHoldPositionList() => holdPositionList;

    /// <summary>Places the bear with its top left corner in a cell.</summary>
    public void setPositionAndRotate(int column, int row, bool rotate)
    {
        Column = column;
        Row = row;
        Rotate = rotate;
        (holdColumn, holdRow) = rotate ? (2 * ItemLevel, ItemLevel) : (ItemLevel, 2 * ItemLevel);

        holdPositionList.Clear();
        for (int i = 0; i < holdColumn; i++)
        {
            for (int j = 0; j < holdRow; j++) holdPositionList.Add(new CoordinateInt(column + i, row - j));
        }
    }

    /// <summary>A bear takes only one hit, which uncovers it.</summary>
    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (beFound) return false;
        beFound = true;
        return true;
    }
}
