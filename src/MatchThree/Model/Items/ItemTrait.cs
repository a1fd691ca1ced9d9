namespace MatchThree;

/// <summary>The properties of an item kind: what it does to its cell, and which hits affect it.</summary>
[Flags]
enum ItemTrait
{
    None = 0,

    /// <summary>Nothing can fall into or through the cell.</summary>
    BlocksCell = 1 << 0,

    /// <summary>Pieces can't fall through the cell, and collectable pieces under the item can't leave the board.</summary>
    StopsDrops = 1 << 1,

    StopsJam = 1 << 2,

    /// <summary>The item moves with the piece under it.</summary>
    MovesWithPiece = 1 << 3,

    /// <summary>Fish prefer the item as a target while it is idle.</summary>
    FishTarget = 1 << 4,

    /// <summary>Special effects that reach the cell hit the item.</summary>
    HitByEffect = 1 << 5,

    /// <summary>Matches of any colour beside the item hit it.</summary>
    HitByMatch = 1 << 6,

    /// <summary>Colour effects that clear a neighbour hit the item.</summary>
    HitByColour = 1 << 7,

    /// <summary>All effects that clear a neighbour hit the item.</summary>
    HitByNeighbour = 1 << 8,
}
