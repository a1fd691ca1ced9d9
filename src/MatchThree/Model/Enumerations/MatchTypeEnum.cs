/*
 * Describes a hit from three sides, which MatchInfoDef carries together: its kind, its cause and,
 * for two swapped special pieces, the pair. Rules can therefore tell apart hits of the same kind
 * that started differently.
 */
namespace MatchThree;

/// <summary>The kinds of hits.</summary>
public enum MatchTypeEnum
{
    /// <summary>
    /// Pieces.getMatchTypeWhenStriked returns this for a piece whose effect causes no hit of its
    /// own, such as a chameleon.
    /// </summary>
    MatchType_None = 0,
    MatchType_Normal = 1,
    MatchType_NormalRound = 2,
    MatchType_EffectRound = 3,
    MatchType_Horizontal = 4,
    MatchType_Vertical = 5,
    MatchType_Fish = 6,
    MatchType_FishRound = 7,
    MatchType_Bomb = 8,
    /// <summary>
    /// Comes from a struck colour piece, and is the only kind for which Pieces.needEffectRoundMatch
    /// can accept a shell or coin.
    /// </summary>
    MatchType_Color = 9,
    MatchType_SwapEffect = 10,
    MatchType_BombWithBomb = 11,
    MatchType_ColorWithColor = 12,
    MatchType_Balloon = 13,
    MatchType_JellyCakeBomb = 14,
    MatchType_JellyBombBomb = 15,
    MatchType_MagicStone = 16,
    MatchType_MagicBox = 17,
    MatchType_StepToEffect = 18,
    MatchType_BearBottomIce = 19,
    MatchType_Drill = 20,
}

/// <summary>The causes of hits.</summary>
public enum MatchWayEnum
{
    MatchWay_None = 0,

    /// <summary>A match, or any other cause that has no value of its own.</summary>
    MatchWay_Normal = 1,
    MatchWay_SwapEffect = 2,
    MatchWay_SwapEffectWithNormal = 3,
    MatchWay_DoubleClick = 4,
    MatchWay_Collection = 5,
    MatchWay_Auto = 6,
    MatchWay_HammerItem = 7,
    MatchWay_CrossMatchItem = 8,
    MatchWay_BombProp = 9,
    MatchWay_RandomMatchProp = 10,
}

/// <summary>The pair of swapped special pieces that caused a hit.</summary>
public enum EffectSwapEnum
{
    /// <summary>
    /// The default in MatchInfoDef, so only hits from such a pair need to pass a value.
    /// </summary>
    EffectSwap_None = 0,
    EffectSwap_LineWithLine = 1,
    EffectSwap_BombWithLine = 2,
    EffectSwap_BombWithBomb = 3,
    EffectSwap_FishWithLine = 4,
    EffectSwap_FishWithBomb = 5,
    EffectSwap_FishWithFish = 6,
    EffectSwap_ColorWithNormal = 7,
    EffectSwap_ColorWithHor = 8,
    EffectSwap_ColorWithVer = 9,
    EffectSwap_ColorWithBomb = 10,
    EffectSwap_ColorWithFish = 11,
    EffectSwap_ColorWithColor = 12,
}
