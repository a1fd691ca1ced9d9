namespace MatchThree;

/// <summary>A fly on a piece. A big one fends off matches beside it, and splits when an effect hits it.</summary>
public sealed class ItemFly(int level) : ItemBase(ItemType_Fly, level), IAttachedToPiece
{
    const int BigLevel = 2;

    public Pieces? AttachPieces { get; set; }

    /// <summary>Whether the fly was hit and will split at the end of the turn.</summary>
    public bool NeedBreakDown;

    public override bool itemNeedPiecesRoundMatch(PiecesType matchType) => ItemLevel < BigLevel;

    public override bool itemNeedEffectRoundMatch(MatchTypeEnum matchType, PiecesType piecesType) =>
        ItemLevel < BigLevel && base.itemNeedEffectRoundMatch(matchType, piecesType);

    public override bool isFishFirstMatchTarget() => !NeedBreakDown && base.isFishFirstMatchTarget();

    public override bool itemMatchDecreaseLevel(int decreaseLevel, MatchInfoDef matchInfo)
    {
        if (ItemLevel < BigLevel) return base.itemMatchDecreaseLevel(1, matchInfo);
        if (NeedBreakDown) return false;
        NeedBreakDown = true;
        return true;
    }
}
