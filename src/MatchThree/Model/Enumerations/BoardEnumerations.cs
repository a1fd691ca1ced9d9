namespace MatchThree;

/// <summary>The layer of a cell that an item occupies.</summary>
public enum OrderTypeEnum
{
    /// <summary>No layer of its own: spawners, portals, fences, marks on the ground.</summary>
    OrderType_None = 0,
    OrderType_Bottom = 1,
    OrderType_Pieces = 2,
    OrderType_Top = 3,
}

/// <summary>States of a cell. They are counted, so that several rules can set the same state at once.</summary>
public enum ChessBoardStateEnum
{
    ChessBoardState_None = 0,

    /// <summary>Nothing may fall into the cell at the moment.</summary>
    ChessBoardState_ForbidFill = 1,

    /// <summary>A fish or a strike is on its way to the cell: no swap can start there, and nothing else can target it.</summary>
    ChessBoardState_SingleMatch = 2,
}

/// <summary>The orientation of a rocket shell.</summary>
public enum PlaceTypeEnum
{
    Place_None = 0,
    Place_Horizontal = 1,
    Place_Vertical = 2,
}

/// <summary>The layer of the cell in which the points of a hit are drawn.</summary>
public enum ScoreOrderEnum
{
    ScoreOrder_Bottom = 0,
    ScoreOrder_Middle = 1,
    ScoreOrder_Top = 2,
}
