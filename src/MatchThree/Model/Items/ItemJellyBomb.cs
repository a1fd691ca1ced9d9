namespace MatchThree;

/// <summary>A bomb over two by two cells. It explodes after eight hits on any of its cells.</summary>
public sealed class ItemJellyBomb(ItemJellyBomb? realityJellyBomb, SquareCornerTypeEnum cornerType)
    : ItemMultiLink(ItemType_JellyBomb, 8, realityJellyBomb, cornerType)
{
    public override bool isFishFirstMatchTarget() => ItemLevel > 0;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (RealityObject != null) return RealityObject.itemMatchDecreaseLevel(decreaseLevel, matchInfo);
        if (ItemLevel <= 0) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        if (ItemLevel > 0) itemIntoMatchRecover();
        return true;
    }
}
