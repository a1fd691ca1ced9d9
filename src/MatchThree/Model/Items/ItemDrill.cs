namespace MatchThree;

/// <summary>A drill over two cells that collected pieces of one colour feed; full, it bores through the board.</summary>
public sealed class ItemDrill(ItemDrill? realityObject, DirectionTypeEnum directionType, PiecesType collectType, int collectCount, int collectSort)
    : ItemMultiLink(ItemType_Drill, 1, realityObject), IPiecesCollector
{
    public DirectionTypeEnum DirectionType = directionType;
    public CoordinateInt Direction = directionType.toStep();
    public PiecesType CollectType { get; } = collectType;
    public int CollectCount { get; set; } = collectCount;

    /// <summary>Its turn among the drills that are fed.</summary>
    public int CollectSort = collectSort;
}
