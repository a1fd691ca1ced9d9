namespace MatchThree;

/// <summary>One cell of a conveyor.</summary>
public sealed class ItemTransBoard(int _column, int _row, DirectionTypeEnum _direction, int _transColumn, int _transRow)
    : ItemBase(ItemType_TransBoard, 0, _column, _row)
{
    public DirectionTypeEnum Direction { get; } = _direction;

    /// <summary>The cell that receives the contents of this one.</summary>
    public int TransColumn { get; } = _transColumn;
    public int TransRow { get; } = _transRow;

    /// <summary>Whether the cell was emptied in the current step.</summary>
    public bool HadTransOver;

    public CornerTypeEnum CornerType;

    /// <summary>Whether the next cell of the belt is not adjacent to this one.</summary>
    public bool TransLongDistance;

    public ItemTransBoard? TargetTransBoard;
}
