/*
 * Shows a safe as one figure, owned by the anchor cell and centred on its block. Hits go through
 * the anchor to play the step between two levels, and the last one removes the view.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A safe of two by two cells. Every hit opens one of its locks.</summary>
public sealed class ElementSafeBoxControl : ElementViewControlBase
{
    /// <summary>
    /// Indexed by the level left after the hit, so the order matters: index 0 is the step from 1 to
    /// 0.
    /// </summary>
    static readonly EBattleParticleType[] Breaks =
    [
        EBattleParticleType.Effect_SafeBox_1_0, EBattleParticleType.Effect_SafeBox_2_1, EBattleParticleType.Effect_SafeBox_3_2,
        EBattleParticleType.Effect_SafeBox_4_3, EBattleParticleType.Effect_SafeBox_5_4,
    ];

    public override ItemTypeEnum ItemType => ItemType_SafeBox;
    protected override bool IsSetDefaultPos => false;

    protected override Node? DoCreate(ItemBase item)
    {
        if (!IsAnchor(item) || SpawnFigure(EBattleSpineType.Spine_Chess_SafeBox, EBattleOrderInLayer.SafeBox) is not { } view) return null;
        view.Name = "SafeBox";
        Util.SetDefaultMix(view.Get<Figure>(), 0);
        view.WorldPosition = BlockCenter(item);
        Play(view, $"lv{item.ItemLevel}_breath");
        return view;
    }

    protected override void Clear(MsgItemMatch msg)
    {
        ItemBase box = Anchor(msg.matchItem!);
        int left = box.ItemLevel;
        Sound(left > 0 ? "sfx_safebox_hit" : "sfx_safebox_open");
        if (ViewOf(box) is not { } view) return;
        Action leave = Return(view);
        // With 2 left it plays "lv3_lv2" and bursts Breaks[2], Effect_SafeBox_3_2. Only at 0 do
        // the view's return and the countdown follow, and they wait for the end of the motion.
        Play(view, $"lv{left + 1}_lv{left}", then: () =>
        {
            if (left > 0) return;
            leave();
            CountDown();
        });
        Burst(view, left >= 0 && left < Breaks.Length ? Breaks[left] : EBattleParticleType.None);
    }
}
