using MatchThree;

namespace Hedgerow;

/// <summary>A stone that special pieces and props can break, but plain matches can't.</summary>
public sealed class ElementHardStoneControl : ElementPictureControlBase
{
    public override ItemTypeEnum ItemType => ItemType_HardStone;
    protected override EBattleOrderInLayer Order => EBattleOrderInLayer.Pieces;

    protected override void Clear(MsgItemMatch msg)
    {
        Burst(ShowHit(msg.matchItem!), EBattleParticleType.Effect_HardStone_Last);
        if (msg.matchItem!.ItemLevel == 0) FlyPicture(msg.matchItem, "Item_HardStone_1", FlightScale);
        Sound("sfx_clear_hardstone");
    }
}
