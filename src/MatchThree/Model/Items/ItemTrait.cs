namespace MatchThree;

/// <summary>What a kind of item does to its cell, and which hits reach it.</summary>
[Flags]
enum ItemTrait
{
    None = 0,

    /// <summary>Nothing falls into or through the cell.</summary>
    TakesCell = 1 << 0,

    /// <summary>Pieces don't fall through the cell, and collectables don't leave from under the item.</summary>
    StopsDrops = 1 << 1,

    StopsJam = 1 << 2,

    /// <summary>The item travels with the piece under it.</summary>
    RidesPiece = 1 << 3,

    /// <summary>Fish like to aim at it while it is idle.</summary>
    FishTarget = 1 << 4,

    /// <summary>A special effect that reaches the cell hits it.</summary>
    HitByEffect = 1 << 5,

    /// <summary>A match of any colour next to it hits it.</summary>
    HitByMatch = 1 << 6,

    /// <summary>A colour effect that clears a neighbour hits it.</summary>
    HitByColour = 1 << 7,

    /// <summary>Any effect that clears a neighbour hits it.</summary>
    HitByNeighbour = 1 << 8,
}
