namespace MatchThree;

/// <summary>A cell that belongs to the board: where pieces flow from here, and which portals open in it.</summary>
public sealed class MatchTile(int column, int row)
{
    public int Column = column;
    public int Row = row;

    /// <summary>The flow starts here: nothing feeds the cell.</summary>
    public bool IsStartPosInLine;

    /// <summary>The flow ends here.</summary>
    public bool IsEndPosInLine;

    /// <summary>The step that pieces take out of this cell.</summary>
    public CoordinateInt TileDirection = CoorDirection_Bottom;

    public bool ExistTransmitIn;
    public CoordinateInt PartnerTransmitOutPos = CoordinateInt.None;
    public bool ExistTransmitOut;
    public CoordinateInt PartnerTransmitInPos = CoordinateInt.None;

    readonly List<int> belongLineIndexList = [];

    /// <summary>The move lines that pass through the cell.</summary>
    public List<int> getBelongLineIndexList() => belongLineIndexList;

    public void setBelongLineIndex(int index)
    {
        if (!belongLineIndexList.Contains(index)) belongLineIndexList.Add(index);
    }

    public void onDelete()
    {
    }
}
