namespace MatchThree;

// Marks on a cell. They have no state; the rules only check whether they exist.

/// <summary>A hole through which collectable pieces leave the board.</summary>
public sealed class ItemCollectionHole(int column, int row) : ItemBase(ItemType_CollectionHole, 0, column, row);

/// <summary>The end of the flow of pieces, whatever the direction of its cell is.</summary>
public sealed class ItemRoadFinal(int column, int row) : ItemBase(ItemType_RoadFinal, 0, column, row);

/// <summary>A cell in which collected pieces count twice.</summary>
public sealed class ItemDoubleBox(int column, int row) : ItemBase(ItemType_DoubleBox, 1, column, row);

public sealed class ItemJam(int column, int row) : ItemBase(ItemType_Jam, 1, column, row);
