namespace Hedgerow;

/// <summary>Awards of one kind on the lucky wheel.</summary>
public sealed class WheelAward
{
    public int type;

    /// <summary>The awards, each in the format of <see cref="AwardText"/>.</summary>
    public string[]? awards;
    public int[]? first_price_index;
}
