namespace Economy;

/// <summary>What a player has reached in one run of an event.</summary>
/// <param name="isWhole">Whether the player could take part from its first day on.</param>
sealed class Run(bool isWhole)
{
    public bool IsWhole => isWhole;

    public int Points { get; set; }

    /// <summary>Levels of a road, stages or chests; the place in a cup, 0 for none.</summary>
    public int Reached { get; set; }

    /// <summary>The day on which its best was won, in days of the player's life: the road's end, the last stage or chest, coins of the cup.</summary>
    public int? DayOfBest { get; set; }

    /// <summary>Days from then to the run's end.</summary>
    public int DaysToSpare { get; set; }

    public bool IsOver { get; set; }

    /// <summary>Whether a place in the cup has brought anything at all.</summary>
    public bool HasGift { get; set; }
}
