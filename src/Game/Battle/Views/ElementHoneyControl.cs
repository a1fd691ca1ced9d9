using MatchThree;

namespace Hedgerow;

/// <summary>Honey that runs over a piece.</summary>
public sealed class ElementHoneyControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Honey;

    protected override Node? DoCreate(ItemBase item)
    {
        Node? view = SpawnFigure(EBattleSpineType.Spine_Chess_Honey, EBattleOrderInLayer.Honey);
        Play(view, $"{item.ItemLevel}");
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        if (ViewOf(msg.matchItem) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_Honey);
        Play(view, $"{left + 1}_{left}", then: left == 0 ? Return(view) : () => Play(view, $"{left}"));
    }
}
