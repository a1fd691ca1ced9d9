namespace MatchThree;

/// <summary>The elements that a spawner may drop, as flags. The level of a spawner is a combination of them.</summary>
[Flags]
public enum DropElementTypeEnum
{
    DropElementType_None = 0,
    DropElementType_Pieces = 1,
    DropElementType_Collect = 2,
    DropElementType_Liquorice = 4,
    DropElementType_ChameleonPieces = 8,
    DropElementType_Walnut = 16,

    /// <summary>A plain piece wrapped in an ice box.</summary>
    DropElementType_IceBox = 32,
    DropElementType_Coin = 64,

    /// <summary>A plain piece that already carries a special effect.</summary>
    DropElementType_Booster = 128,
}
