namespace MatchThree;

/// <summary>A cake over two by two cells. Each cell has two levels of its own; the cake explodes when all cells are empty.</summary>
public sealed class ItemJellyCake(ItemJellyCake? belongJellyCake, SquareCornerTypeEnum cornerType)
    : ItemMultiLink(ItemType_JellyCake, 2, belongJellyCake, cornerType)
{
    protected override bool SharesState => false;

    public override bool IgnoresHits => ItemLevel <= 0;

    public override bool isFishFirstMatchTarget() => !IgnoresHits;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IgnoresHits) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        itemIntoMatchRecover();
        return true;
    }
}
