namespace MatchThree;

/// <summary>A cell that belongs to the board, with the direction in which pieces leave it and the portals that it contains.</summary>
public sealed class MatchTile(int column, int row)
{
    public int Column = column;
    public int Row = row;

    /// <summary>Whether the flow starts here, so that no other cell feeds this one.</summary>
    public bool IsStartPosInLine;

    /// <summary>Whether the flow ends here.</summary>
    public bool IsEndPosInLine;

    /// <summary>The direction in which pieces leave the cell.</summary>
    public CoordinateInt TileDirection = CoorDirection_Bottom;

    public bool ExistTransmitIn;
    public CoordinateInt PartnerTransmitOutPos = CoordinateInt.None;
    public bool ExistTransmitOut;
    public CoordinateInt PartnerTransmitInPos = CoordinateInt.None;

    readonly List<int> belongLineIndexList = [];

    /// <summary>The indices of the move lines that pass through the cell.</summary>
    public List<int> getBelongLineIndexList() => belongLineIndexList;

    public void setBelongLineIndex(int index)
    {
        if (!belongLineIndexList.Contains(index)) belongLineIndexList.Add(index);
    }

    public void onDelete()
    {
    }
}
