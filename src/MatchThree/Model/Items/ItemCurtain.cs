namespace MatchThree;

/// <summary>A curtain in front of a block of cells, placed by its top left cell. It rises when enough pieces of one colour are collected.</summary>
public sealed class ItemCurtain(int column, int row, int width, int height, PiecesType collectType, int collectCount)
    : ItemBase(ItemType_Curtain, 1, column, row), IPiecesCollector
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public PiecesType CollectType { get; } = collectType;
    public int CollectCount { get; set; } = collectCount;
}
