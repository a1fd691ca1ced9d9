using MatchThree;

namespace Hedgerow;

/// <summary>A drill that collects pieces. Its view shows how many it still needs, and leaves the board by itself when it is full.</summary>
public sealed class ElementDrillControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Drill;
    protected override bool IsSetDefaultPos => false;

    public override void OnClick(ItemBase item) => ViewOf(Anchor(item))?.Get<DrillView>()?.OnClick();

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || Pool.SpawnGameObject((int)EBattleGameObjectType.Drill)?.Get<DrillView>() is not { } view) return null;
        view.Init((ItemDrill)item);
        return view.Node;
    }
}
