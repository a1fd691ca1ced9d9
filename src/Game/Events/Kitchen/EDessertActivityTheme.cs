namespace Hedgerow;

/// <summary>The theme of the dessert kitchen.</summary>
public enum EDessertActivityTheme
{
    /// <summary>A theme that this version of the game doesn't support. The kitchen has its normal look.</summary>
    None,
    Normal,
    Christmas,
}
