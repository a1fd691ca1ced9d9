namespace MatchThree;

/// <summary>A mushroom that hits make smaller; once all are small, all are picked together.</summary>
public sealed class ItemMushroom(int level) : ItemBase(ItemType_Mushroom, level)
{
    public override bool IsSpent => ItemLevel < 2;

    public override bool isFishFirstMatchTarget() => !IsSpent;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IsSpent) return false;
        ItemLevel--;
        itemIntoMatchRecover();
        return true;
    }
}
