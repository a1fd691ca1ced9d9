namespace MatchThree;

/// <summary>One hit, handed from whoever starts it to everything that it reaches.</summary>
public sealed class MatchInfoDef(
    MatchTypeEnum matchType,
    MatchWayEnum matchWay = MatchWay_Normal,
    EffectSwapEnum effectSwapType = EffectSwap_None)
{
    public MatchTypeEnum matchType = matchType;
    public MatchWayEnum matchWay = matchWay;
    public EffectSwapEnum effectSwapType = effectSwapType;

    /// <summary>The hit leaves jam in the cells it clears.</summary>
    public bool attackJam;

    /// <summary>The colour of the cleared pieces, where the hit has one.</summary>
    public PiecesType matchPiecesType;

    /// <summary>The id of the blast that carries the hit; 0 for none.</summary>
    public ulong matchUUID;
}
