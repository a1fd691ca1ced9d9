namespace MatchThree;

/// <summary>The shape of a matched chain.</summary>
public enum ChainType
{
    ChainType_None = 0,

    /// <summary>A 2×2 square, or a run of three joined with one.</summary>
    ChainType_Square = 1,
    ChainType_Horizontal = 2,
    ChainType_Vertical = 3,

    /// <summary>Crossing runs: a T, an L or a cross.</summary>
    ChainType_T = 4,

    /// <summary>Crossing runs, at least one of them five or longer.</summary>
    ChainType_TLine = 5,
}

/// <summary>What happened to a cell in the current frame.</summary>
[Flags]
public enum CBMatchTagEnum
{
    CBMatchTag_None = 0,
    CBMatchTag_HadEffectMatch = 1,
    CBMatchTag_HadPiecesRoundMatch = 2,
}
