namespace Economy;

/// <summary>A player's progress in one run of an event.</summary>
/// <param name="isWhole">Whether the player could take part from the first day.</param>
sealed class Run(bool isWhole)
{
    public bool IsWhole => isWhole;

    public int Points { get; set; }

    /// <summary>The number of pass levels, stages or chests reached, or the place in a cup (0 for none).</summary>
    public int Reached { get; set; }

    /// <summary>The player's day on which the best reward was won: the end of the pass, the last stage or chest, or coins in the cup.</summary>
    public int? DayOfBest { get; set; }

    /// <summary>Days left in the run at that time.</summary>
    public int DaysToSpare { get; set; }

    public bool IsOver { get; set; }

    /// <summary>Whether the place in the cup brought any reward.</summary>
    public bool HasGift { get; set; }
}
