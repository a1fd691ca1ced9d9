namespace MatchThree;

/// <summary>A candy that breaks together with its neighbours. At level 0, it stays until the whole group is removed.</summary>
public sealed class ItemBlackCandy(int level) : ItemBase(ItemType_BlackCandy, level)
{
    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (ItemLevel <= 0) return false;
        ItemLevel = Math.Max(ItemLevel - decreaseLevel, 0);
        if (ItemLevel > 0) itemIntoMatchRecover();
        return true;
    }
}
