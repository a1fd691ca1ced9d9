namespace MatchThree;

/// <summary>A machine over two by two cells that makes a collectable whenever hits have emptied it, and fills up again.</summary>
public sealed class ItemCollectionCreator : ItemMultiLink
{
    public const int CC_Max_Level = 4;

    int remainCollectionCreateNum;

    /// <summary>The level that the level file gives is the number of collectables.</summary>
    public ItemCollectionCreator(ItemCollectionCreator? realityObject, int level)
        : base(ItemType_CollectionCreator, CC_Max_Level, realityObject)
    {
        if (realityObject == null) remainCollectionCreateNum = level;
    }

    ItemCollectionCreator Anchor => (ItemCollectionCreator?)RealityObject ?? this;

    public int getMaxLevel() => CC_Max_Level;
    public int getRemainCollectionCreateNum() => Anchor.remainCollectionCreateNum;
    public void setRemainCollectionCreateNum(int num) => Anchor.remainCollectionCreateNum = num;

    /// <summary>It is empty, and waits until a cell is free for its collectable.</summary>
    public override bool IsSpent => ItemLevel < 2;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (RealityObject != null) return RealityObject.itemMatchDecreaseLevel(decreaseLevel, matchInfo);
        if (IsSpent) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 1);
        itemIntoMatchRecover();
        return true;
    }
}
