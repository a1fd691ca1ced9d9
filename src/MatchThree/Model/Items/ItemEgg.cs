namespace MatchThree;

/// <summary>An egg. Hits don't break it: after the last one, it hatches.</summary>
public sealed class ItemEgg(int column, int row, int level) : ItemBase(ItemType_Egg, level, column, row)
{
    /// <summary>Whether the egg has taken its last hit and is waiting to hatch.</summary>
    public bool NeedBrood;

    public int getMaxLevel() => 3;

    public bool isBroodEnable() => NeedBrood && isMatchRecoverStateNone();

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (NeedBrood) return false;

        if (ItemLevel <= decreaseLevel)
        {
            NeedBrood = true;
            ItemLevel = Math.Min(ItemLevel, 1);
        }
        else
        {
            ItemLevel -= decreaseLevel;
            itemIntoMatchRecover();
        }

        return true;
    }
}
