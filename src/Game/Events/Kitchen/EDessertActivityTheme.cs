namespace Hedgerow;

/// <summary>How the dessert kitchen is dressed.</summary>
public enum EDessertActivityTheme
{
    /// <summary>A theme that this game does not know: it looks as always.</summary>
    None,
    Normal,
    Christmas,
}
