namespace MatchThree;

/// <summary>A bear under the ice, over a block of cells that its level sizes. One object for all of them.</summary>
public sealed class ItemBearBottomIce(int level) : ItemBase(ItemType_BearBottomIce, level)
{
    readonly List<CoordinateInt> holdPositionList = [];

    /// <summary>The bear lies on its side.</summary>
    public bool Rotate;

    public int holdColumn;
    public int holdRow;

    /// <summary>No ice is left over the bear.</summary>
    public bool beFound;

    /// <summary>Every cell that the bear covers.</summary>
    public List<CoordinateInt> getHoldPositionList() => holdPositionList;

    /// <summary>Lays the bear with its top left corner into a cell.</summary>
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

    /// <summary>The one hit that a bear takes uncovers it.</summary>
    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (beFound) return false;
        beFound = true;
        return true;
    }
}
