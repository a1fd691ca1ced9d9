namespace MatchThree;

/// <summary>A drill over two cells. When it has collected enough pieces of one colour, it drills through the board.</summary>
public sealed class ItemDrill(ItemDrill? realityObject, DirectionTypeEnum directionType, PiecesType collectType, int collectCount, int collectSort)
    : ItemMultiLink(ItemType_Drill, 1, realityObject), IPiecesCollector
{
    public DirectionTypeEnum DirectionType = directionType;
    public CoordinateInt Direction = directionType.toStep();
    public PiecesType CollectType { get; } = collectType;
    public int CollectCount { get; set; } = collectCount;

    /// <summary>The position of this drill in the order in which drills collect pieces.</summary>
    public int CollectSort = collectSort;
}
