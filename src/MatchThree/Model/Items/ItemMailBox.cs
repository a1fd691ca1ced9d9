namespace MatchThree;

/// <summary>A mail box that gives a letter for every hit, until it is closed.</summary>
public sealed class ItemMailBox(int level) : ItemBase(ItemType_MailBox, level)
{
    public bool IsClosed;

    public override bool IgnoresHits => IsClosed;

    public override bool isFishFirstMatchTarget() => !IgnoresHits && base.isFishFirstMatchTarget();

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (IgnoresHits) return false;
        itemIntoMatchRecover();
        return true;
    }
}
