namespace MatchThree;

/// <summary>A fence on one side of a cell.</summary>
public sealed class ItemFence(int column, int row, int level, CoordinateInt type) : ItemBase(ItemType_Fence, level, column, row)
{
    /// <summary>The side of the cell, as the offset of the neighbour behind the fence.</summary>
    public CoordinateInt DirectionType { get; } = type;
}
