namespace Hedgerow;

/// <summary>Awards of one kind on the lucky wheel.</summary>
public sealed class WheelAward
{
    public int type;

    /// <summary>Award texts.</summary>
    public string[]? awards;
    public int[]? first_price_index;
}
