namespace MatchThree;

/// <summary>A mail box that gives a letter with every hit, until it is closed.</summary>
public sealed class ItemMailBox(int level) : ItemBase(ItemType_MailBox, level)
{
    public bool IsClosed;

    public override bool IsSpent => IsClosed;

    public override bool isFishFirstMatchTarget() => !IsSpent && base.isFishFirstMatchTarget();

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IsSpent) return false;
        itemIntoMatchRecover();
        return true;
    }
}
