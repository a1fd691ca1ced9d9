namespace MatchThree;

/// <summary>The layer of a cell in which an item sits.</summary>
public enum OrderTypeEnum
{
    /// <summary>No layer of its own: spawners, portals, fences, marks on the ground.</summary>
    OrderType_None = 0,
    OrderType_Bottom = 1,
    OrderType_Pieces = 2,
    OrderType_Top = 3,
}

/// <summary>Conditions of a cell that are counted, so that several rules can hold them at once.</summary>
public enum ChessBoardStateEnum
{
    ChessBoardState_None = 0,

    /// <summary>Nothing may fall into the cell for now.</summary>
    ChessBoardState_ForbidFill = 1,

    /// <summary>Something flies at the cell: no swap starts there and nobody else aims at it.</summary>
    ChessBoardState_SingleMatch = 2,
}

/// <summary>How a rocket shell lies.</summary>
public enum PlaceTypeEnum
{
    Place_None = 0,
    Place_Horizontal = 1,
    Place_Vertical = 2,
}

/// <summary>Where the points of a hit are drawn among the layers of its cell.</summary>
public enum ScoreOrderEnum
{
    ScoreOrder_Bottom = 0,
    ScoreOrder_Middle = 1,
    ScoreOrder_Top = 2,
}
