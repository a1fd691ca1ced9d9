using MatchThree;

namespace Hedgerow;

/// <summary>A cat. It is visible only in its nests, and when it is caught.</summary>
public sealed class ElementCatControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Cat;

    protected override void Clear(MsgItemMatch msg) => FlyPicture(msg.matchItem!, "Item_Cat", FlightScale);
}
