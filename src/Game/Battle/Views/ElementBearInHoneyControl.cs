using MatchThree;

namespace Hedgerow;

/// <summary>A bear that sleeps in a drop of honey. It is free when the honey above it is gone.</summary>
public sealed class ElementBearInHoneyControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_BearInHoney;

    protected override Node? DoCreate(ItemBase item) => SpawnPicture(item, EBattleOrderInLayer.BearInHoney).Node;

    protected override void Clear(MsgItemMatch msg)
    {
        if (ViewOf(msg.matchItem) is { } view) Pool.DespawnGameObject(view, isElement: true);
        FlyPicture(msg.matchItem!, "target_BearInHoney", 0.64f);
    }
}
