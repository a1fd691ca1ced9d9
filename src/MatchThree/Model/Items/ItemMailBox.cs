namespace MatchThree;

/// <summary>A mail box that gives a letter with every hit, until it is closed.</summary>
public sealed class ItemMailBox(int level) : ItemBase(ItemType_MailBox, level)
{
    public bool IsClosed;

    public override bool isFishFirstMatchTarget() => !IsClosed && base.isFishFirstMatchTarget();

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IsClosed) return false;
        itemIntoMatchRecover();
        return true;
    }
}
