namespace MatchThree;

/// <summary>A mushroom that grows with every hit, until its level is 1. When all mushrooms are fully grown, they are picked together.</summary>
public sealed class ItemMushroom(int level) : ItemBase(ItemType_Mushroom, level)
{
    public override bool IgnoresHits => ItemLevel < 2;

    public override bool isFishFirstMatchTarget() => !IgnoresHits;

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IgnoresHits) return false;
        ItemLevel--;
        itemIntoMatchRecover();
        return true;
    }
}
