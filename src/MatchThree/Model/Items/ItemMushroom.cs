namespace MatchThree;

/// <summary>A mushroom that hits make smaller; once all are small, all are picked together.</summary>
public sealed class ItemMushroom(int level) : ItemBase(ItemType_Mushroom, level)
{
    public override bool isFishFirstMatchTarget() => ItemLevel > 1;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (ItemLevel < 2) return false;
        ItemLevel--;
        itemIntoMatchRecover();
        return true;
    }
}
