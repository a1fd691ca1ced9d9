/*
 * Answers a hit on the ice with the particles that belong to the level left.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>A frame of ice that locks its piece.</summary>
public sealed class ElementIceBrickControl : ElementPictureControlBase
{
    const int Levels = 5;

    public override ItemTypeEnum ItemType => ItemType_IceBrick;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.IceBrick;

    protected override void Clear(MsgItemMatch msg)
    {
        int left = msg.matchItem!.ItemLevel;
        // Levels 1 to 5 pick their own effect, 6 shares the fifth, and anything else, such as 0,
        // takes the first.
        int effect = left is >= 1 and <= Levels + 1 ? Math.Min(left, Levels) : 1;
        Burst(ShowHit(msg.matchItem), EBattleParticleType.Effect_Icebrick_01 + (effect - 1));
    }
}
