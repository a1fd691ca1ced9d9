namespace MatchThree;

/// <summary>A cake over two by two cells. Every cell has its own two levels; the cake goes off when all are eaten.</summary>
public sealed class ItemJellyCake(ItemJellyCake? belongJellyCake, SquareCornerTypeEnum cornerType)
    : ItemMultiLink(ItemType_JellyCake, 2, belongJellyCake, cornerType)
{
    protected override bool IsOneBlock => false;

    public override bool IsSpent => ItemLevel <= 0;

    public override bool isFishFirstMatchTarget() => !IsSpent;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IsSpent) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        itemIntoMatchRecover();
        return true;
    }
}
