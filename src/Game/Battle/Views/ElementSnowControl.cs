/*
 * Shows snow as a picture for each level and picks the burst and sound of a hit by the level left.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A wall of snow, as high as its level.</summary>
public sealed class ElementSnowControl : ElementPictureControlBase
{
    const int Levels = 5;

    public override ItemTypeEnum ItemType => ItemType_Snow;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Snow;

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        // Levels 0 to 4 have their own effect: 2 left gives Effect_Snow_1 + 2 and
        // "sfx_snowmatch_3_2". Other levels use the first effect and an empty sound name.
        bool isUsual = left is >= 0 and < Levels;
        Burst(ShowHit(msg.matchItem), EBattleParticleType.Effect_Snow_1 + (isUsual ? left : 0));
        Sound(isUsual ? $"sfx_snowmatch_{left + 1}_{left}" : "");
        if (left <= 0) CountDown();
    }
}
