using MatchThree;

namespace Hedgerow;

/// <summary>Vines that hold a piece.</summary>
public sealed class ElementVineControl : ElementViewControlBase
{
    public override ItemTypeEnum ItemType => ItemType_Vine;

    public override void OnClick(ItemBase item) =>
        Play(ViewOf(item), $"{item.ItemLevel}_feedback", then: () => Breathe(ViewOf(item), item.ItemLevel));

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_Vine, EBattleOrderInLayer.Vine) is not { } view) return null;
        view.Name = "Vine";
        Breathe(view, item.ItemLevel);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        PlayAudio();
        if (ViewOf(msg.matchItem) is not { } view) return;
        Burst(view, EBattleParticleType.Effect_Vine);
        Play(view, $"{left + 1}_{left}", then: left <= 0 ? Return(view) : () => Breathe(view, left));
    }

    static void Breathe(Node? view, int level) => Play(view, $"{level}_breath");
}
