namespace MatchThree;

// Marks on a cell that have no state; the rules look whether one is there.

/// <summary>Collectable pieces leave the board here.</summary>
public sealed class ItemCollectionHole(int column, int row) : ItemBase(ItemType_CollectionHole, 0, column, row);

/// <summary>The flow of pieces ends here, wherever the cell points.</summary>
public sealed class ItemRoadFinal(int column, int row) : ItemBase(ItemType_RoadFinal, 0, column, row);

/// <summary>A piece collected here counts twice.</summary>
public sealed class ItemDoubleBox(int column, int row) : ItemBase(ItemType_DoubleBox, 1, column, row);

public sealed class ItemJam(int column, int row) : ItemBase(ItemType_Jam, 1, column, row);
