namespace MatchThree;

/// <summary>A piece on the board, which the player can swap and match.</summary>
public sealed class Pieces : BlockBase
{
    public PiecesType PiecesType;

    /// <summary>False while an effect, an egg or a collection creator is about to use the piece.</summary>
    public bool NormalMatchEnable = true;

    /// <summary>Whether the piece was swapped. If its chain makes a special piece, that piece appears here.</summary>
    public bool CombineFirst;

    /// <summary>Whether the piece has just landed: the second choice for the position of a special piece (second drop model).</summary>
    public bool MovedOverJust;

    public bool BeInSwapping;

    /// <summary>Whether the piece is flying into the special piece that its chain makes.</summary>
    public bool BeInCombining;
    public float CombineRemainTime;

    /// <summary>The copy at the other end of a portal while this piece passes through (second drop model).</summary>
    public Pieces? MirroringPieces;

    // Set by the chain that clears the piece, and reset by it afterwards.
    public bool ChainMatchBeResist;
    public bool MatchCompleteMission;
    public bool MatchCompleteSkillCollect;
    public MyElement CompleteElementCollectType = Ele_None;
    public ulong CompleteElementCollectID;

    public bool BeColorEffectHit;
    public bool WillBeCollect;

    public PiecesEffectType effectType;

    public int dropLockedTimes;
    public int beSwapLockedTimes;
    public int beEffectMatchLockedTimes;

    /// <summary>The colours that a chameleon piece changes between.</summary>
    public readonly List<PiecesType> chameleonTypeList = [];

    public Pieces() => BlockType = Block_Pieces;

    public PiecesEffectType EffectType => effectType;
    public PiecesEffectType getEffectType() => effectType;

    public override MyElement ElementType => PiecesType switch
    {
        PiecesType_CollectA => Ele_CollectA,
        PiecesType_CollectB => Ele_CollectB,
        PiecesType_Liquorice => Ele_Liquorice,
        PiecesType_Walnut => Ele_Waltnut,
        PiecesType_Shell => Ele_Shell,
        PiecesType_Coin => Ele_Coin,
        _ => Ele_None,
    };

    /// <summary>Gives the piece an effect. Most special pieces lose their colour when this happens; obstacle pieces can't have an effect.</summary>
    public void changePiecesEffect(PiecesEffectType effectType)
    {
        if (ElementType != Ele_None)
        {
            this.effectType = PiecesEffect_None;
            return;
        }

        this.effectType = effectType;
        bool colourless = effectType == PiecesEffect_Color
            || (Cof_EffectWithColor == 2 && couldSwapMatchDirectly());
        if (colourless) PiecesType = PiecesType_None;
    }

    public void changePiecesLevel(int level)
    {
        if (PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell)
        {
            ItemLevel = level;
        }
    }

    public bool isBaseColorTypePieces() => PiecesType is >= PiecesType_A and <= PiecesType_F;
    public bool isCouldNormalMatchType() => isBaseColorTypePieces() || PiecesType == PiecesType_Balloon;
    public bool isNormalOrColorPieces() => isCouldNormalMatchType() || effectType == PiecesEffect_Color;
    public bool isEffectNone() => effectType == PiecesEffect_None;
    public bool isCollectionTypePieces() => PiecesType is PiecesType_CollectA or PiecesType_CollectB;

    public bool isBreakJamSpread() =>
        PiecesType is PiecesType_Liquorice or PiecesType_Walnut or PiecesType_Shell;

    public bool isFishFirstMatchTarget() =>
        PiecesType is PiecesType_Liquorice or PiecesType_Walnut && isMatchStateNone();

    /// <summary>Whether the piece is a fish, a line piece or a bomb.</summary>
    public bool isNormalEffectPieces() =>
        effectType is >= PiecesEffect_Fish and <= PiecesEffect_Bomb;

    /// <summary>Whether a swap or a double click fires the piece without a match.</summary>
    public bool couldSwapMatchDirectly() =>
        effectType is >= PiecesEffect_Fish and <= PiecesEffect_Color;

    /// <summary>Whether the piece can be used up to make a special piece.</summary>
    public bool couldBeCombine() =>
        effectType is PiecesEffect_None or PiecesEffect_Chameleon;

    public bool couldMatchByEffect() => !isCollectionTypePieces() && !BeInCombining && !BeInSwapping;

    public bool needEffectRoundMatch(MatchTypeEnum matchType) =>
        matchType == MatchType_Color
        && PiecesType is PiecesType_Shell or PiecesType_Coin
        && isMatchStateNone() && isDropStateNone() && !BeInSwapping;

    public float piecesMatchNeedTime() => Cof_PiecesMatchNeedTime;

    /// <summary>The kind of hit that the piece causes when it is hit itself.</summary>
    public MatchTypeEnum getMatchTypeWhenStriked() => effectType switch
    {
        PiecesEffect_Fish => MatchType_Fish,
        PiecesEffect_Vertical => MatchType_Vertical,
        PiecesEffect_Horizontal => MatchType_Horizontal,
        PiecesEffect_Bomb => MatchType_Bomb,
        PiecesEffect_Color => MatchType_Color,
        _ => MatchType_None,
    };

    public void piecesIntoCombining()
    {
        if (!Cof_NeedCombineProcess) return;
        BeInCombining = true;
        CombineRemainTime = Cof_PiecesCombineTime;
    }

    public bool isMoveLocked() => dropLockedTimes > 0;
    public bool isSwapLocked() => beSwapLockedTimes > 0;
    public bool isBeEffectMatchLocked() => beEffectMatchLockedTimes > 0;

    public void increaseDropLock(int addTimes) => dropLockedTimes += addTimes;
    public void decreaseDropLock(int subTimes) => dropLockedTimes -= subTimes;
    public void increaseSwapLock() => beSwapLockedTimes++;
    public void decreaseSwapLock() => beSwapLockedTimes--;
    public void increaseBeEffectMatchLock() => beEffectMatchLockedTimes++;
    public void decreaseBeEffectMatchLock() => beEffectMatchLockedTimes--;

    public override string ToString() => $"{PiecesType} {effectType} #{objUUID} at ({Column}, {Row})";
}
