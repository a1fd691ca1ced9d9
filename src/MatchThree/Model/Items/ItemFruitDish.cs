namespace MatchThree;

/// <summary>A dish of eight fruits over two by two cells.</summary>
public sealed class ItemFruitDish(ItemFruitDish? realityFruitDish, SquareCornerTypeEnum cornerType)
    : ItemMultiLink(ItemType_FruitDish, 8, realityFruitDish, cornerType)
{
    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (ItemLevel <= 0) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);

        // Only the part that was hit recovers, so that a blast takes one fruit for every cell that it touches.
        if (ItemLevel > 0) itemIntoMatchRecover();
        else allIntoMatching();
        return true;
    }
}
