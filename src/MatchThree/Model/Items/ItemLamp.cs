namespace MatchThree;

/// <summary>A lamp that regains a level after a turn in which it wasn't hit.</summary>
public sealed class ItemLamp(int level) : ItemBase(ItemType_Lamp, level)
{
    const int FullLevel = 2;

    /// <summary>Turns until the lamp gains a level.</summary>
    public int RecoverCountDown = 1;

    public int getRecoverCountDown() => RecoverCountDown;

    public void decreaseRecoverCountDown()
    {
        if (RecoverCountDown > 0) RecoverCountDown--;
    }

    public void resetRecoverCountDown() => RecoverCountDown = 1;

    public bool tryUpgrade()
    {
        if (ItemLevel >= FullLevel) return false;
        ItemLevel++;
        return true;
    }

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (!base.itemMatchDecreaseLevel(decreaseLevel, matchInfo)) return false;
        if (ItemLevel > 0) RecoverCountDown = 2;
        return true;
    }
}
