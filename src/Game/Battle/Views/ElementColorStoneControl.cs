/*
 * Shows stones whose gem colour selects both the animation prefix and the burst effect, through
 * one table. A stone breathes from creation on and returns to that after a click. A hit that
 * leaves levels is only heard, and the last one bursts the stone, plays its exit and lowers the
 * count.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A stone with a gem. Only pieces of its own colour break it.</summary>
public sealed class ElementColorStoneControl : ElementViewControlBase
{
    // The names of the effects for B and C are swapped.
    static readonly Dictionary<PiecesType, (string Prefix, EBattleParticleType Effect)> Colours = new()
    {
        [PiecesType_A] = ("a", EBattleParticleType.Effect_Colorstone_A),
        [PiecesType_B] = ("b", EBattleParticleType.Effect_Colorstone_C),
        [PiecesType_C] = ("c", EBattleParticleType.Effect_Colorstone_B),
        [PiecesType_D] = ("d", EBattleParticleType.Effect_Colorstone_D),
        [PiecesType_E] = ("e", EBattleParticleType.Effect_Colorstone_E),
        [PiecesType_F] = ("f", EBattleParticleType.Effect_Colorstone_F),
    };

    public override ItemTypeEnum ItemType => ItemType_ColourStone;

    public override void OnClick(ItemBase item)
    {
        string prefix = Prefix(item);
        Node? view = ViewOf(item);
        Play(view, prefix + "_click", then: () => Play(view, prefix + "_breath"));
    }

    protected override Node? DoCreate(ItemBase item)
    {
        if (SpawnFigure(EBattleSpineType.Spine_Chess_ColorStone, EBattleOrderInLayer.ColourStone) is not { } view) return null;
        view.Name = $"ColorStone_{item.ItemLevel}";
        Play(view, Prefix(item) + "_breath", loop: true);
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        Sound("sfx_colorstone_clear");
        // The level is the one after the hit, so a stone that went from 2 to 1 stops here, and one
        // that reached 0 goes on.
        if (msg.matchItem!.ItemLevel > 0) return;
        if (ViewOf(msg.matchItem) is { } view)
        {
            // A colour missing from the table gets no burst, but it still leaves with "a_out",
            // since Prefix falls back to "a".
            if (Colours.TryGetValue(((ItemColourStone)msg.matchItem).MatchPiecesType, out var colour)) Burst(view, colour.Effect);
            PlayOut(view, Prefix(msg.matchItem) + "_out");
        }
        // Stands outside the view check, so the count drops even if the stone has no view.
        CountDown();
    }

    static string Prefix(ItemBase item) => Colours.TryGetValue(((ItemColourStone)item).MatchPiecesType, out var colour) ? colour.Prefix : "a";
}
