namespace MatchThree;

/// <summary>The colour or kind of a piece.</summary>
public enum PiecesType
{
    /// <summary>No colour: a colour piece, or a special piece that has lost its colour.</summary>
    PiecesType_None = 0,
    PiecesType_A = 1,
    PiecesType_B = 2,
    PiecesType_C = 3,
    PiecesType_D = 4,
    PiecesType_E = 5,
    PiecesType_F = 6,
    PiecesType_Color = 7,

    /// <summary>Leaves the board through a collection hole.</summary>
    PiecesType_CollectA = 8,
    PiecesType_CollectB = 9,
    PiecesType_Liquorice = 10,
    PiecesType_Walnut = 11,

    /// <summary>Matches like a seventh colour.</summary>
    PiecesType_Balloon = 12,
    PiecesType_Shell = 13,
    PiecesType_Coin = 14,
}

/// <summary>The special effect that a piece carries.</summary>
public enum PiecesEffectType
{
    PiecesEffect_None = 0,
    PiecesEffect_Fish = 1,
    PiecesEffect_Vertical = 2,
    PiecesEffect_Horizontal = 3,
    PiecesEffect_Bomb = 4,
    PiecesEffect_Color = 5,
    PiecesEffect_Chameleon = 6,
    PiecesEffect_Gift = 7,
}
