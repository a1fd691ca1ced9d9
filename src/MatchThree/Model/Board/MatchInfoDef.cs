namespace MatchThree;

/// <summary>One hit, passed on to everything that it reaches.</summary>
public sealed class MatchInfoDef(
    MatchTypeEnum matchType,
    MatchWayEnum matchWay = MatchWay_Normal,
    EffectSwapEnum effectSwapType = EffectSwap_None)
{
    public MatchTypeEnum matchType = matchType;
    public MatchWayEnum matchWay = matchWay;
    public EffectSwapEnum effectSwapType = effectSwapType;

    /// <summary>Whether the hit leaves jam in the cells that it clears.</summary>
    public bool attackJam;

    /// <summary>The colour of the cleared pieces, if the hit has one.</summary>
    public PiecesType matchPiecesType;

    /// <summary>The id of the blast that causes the hit; 0 if there is none.</summary>
    public ulong matchUUID;
}
