namespace MatchThree;

/// <summary>A safe over two by two cells that only special effects can open.</summary>
public sealed class ItemSafeBox(ItemSafeBox? realitySafeBox, int level, SquareCornerTypeEnum cornerType)
    : ItemMultiLink(ItemType_SafeBox, level, realitySafeBox, cornerType)
{
    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (RealityObject != null) return RealityObject.itemMatchDecreaseLevel(decreaseLevel, matchInfo);
        if (ItemLevel <= 0) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        if (ItemLevel == 0) allIntoMatching();
        itemIntoMatchRecover();
        return true;
    }
}
