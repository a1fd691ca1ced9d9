namespace MatchThree;

/// <summary>A machine over two by two cells. When hits have emptied it, it creates a collectable piece and fills up again.</summary>
public sealed class ItemCollectionCreator : ItemMultiLink
{
    public const int CC_Max_Level = 4;

    /// <summary>The number of collectable pieces that the machine creates in total. Only set on the anchor.</summary>
    public readonly int totalCollectionCreateNum;
    int remainCollectionCreateNum;

    /// <summary>In a level file, the level of this item is the number of collectable pieces that it creates.</summary>
    public ItemCollectionCreator(ItemCollectionCreator? realityObject, int level)
        : base(ItemType_CollectionCreator, CC_Max_Level, realityObject)
    {
        if (realityObject == null) totalCollectionCreateNum = remainCollectionCreateNum = level;
    }

    ItemCollectionCreator Anchor => (ItemCollectionCreator?)RealityObject ?? this;

    public int getMaxLevel() => CC_Max_Level;
    public int getRemainCollectionCreateNum() => Anchor.remainCollectionCreateNum;
    public void setRemainCollectionCreateNum(int num) => Anchor.remainCollectionCreateNum = num;

    /// <summary>Whether the machine is empty and waits for a free cell for its collectable piece.</summary>
    public override bool IgnoresHits => ItemLevel < 2;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (RealityObject != null) return RealityObject.itemMatchDecreaseLevel(decreaseLevel, matchInfo);
        if (IgnoresHits) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 1);
        itemIntoMatchRecover();
        return true;
    }
}
