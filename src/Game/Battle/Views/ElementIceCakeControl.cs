/*
 * Shows each hit on the ice with particles and sound, and counts the ice down once its level has
 * reached zero.
 */
using MatchThree;

namespace Hedgerow;

/// <summary>Ice under a piece.</summary>
public sealed class ElementIceCakeControl : ElementPictureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_IceCake;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.IceCake;

    protected override void Clear(MsgItemMatch msg)
    {
        bool breaks = msg.matchItem!.ItemLevel <= 0;
        Burst(ShowHit(msg.matchItem), breaks ? EBattleParticleType.Effect_Icecake01 : EBattleParticleType.Effect_Icecake02);
        PlayAudio();
        // Hits that leave a level above 0 don't count.
        if (breaks) CountDown();
    }
}
