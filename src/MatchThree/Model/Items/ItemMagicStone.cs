namespace MatchThree;

/// <summary>A stone that blasts an arrow of cells on one side after its last hit.</summary>
public sealed class ItemMagicStone(int level, DirectionTypeEnum directionType) : ItemBase(ItemType_MagicStone, level)
{
    public DirectionTypeEnum Direction = directionType;

    /// <summary>The stone took its last hit and blasts. It takes no other until the turn is over: stones in reach of each other would go on for ever.</summary>
    public bool NeedShowMagic;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (NeedShowMagic) return false;
        if (ItemLevel > 1) ItemLevel--;
        else NeedShowMagic = true;
        itemIntoMatchRecover();
        return true;
    }
}
