using MatchThree;

namespace Hedgerow;

/// <summary>A curtain over a block of cells. Its view counts the collected pieces and removes itself.</summary>
public sealed class ElementCurtainControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Curtain;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (Pool.SpawnGameObject((int)EBattleGameObjectType.Curtain)?.Get<BattleCurtain>() is not { } view) return null;
        view.Node.Name = $"BattleCurtain_{item.ObjUUID}";
        view.Init((ItemCurtain)item);
        return view.Node;
    }
}
