namespace Hedgerow;

/// <summary>How a level went, for the reports.</summary>
public sealed record LevelEndRecord
{
    public int level_id, star, score;

    /// <summary>Whole seconds of play.</summary>
    public int use_time;

    /// <summary>Moves made and moves left.</summary>
    public int use_step, remain_step;

    /// <summary>Props used in the level.</summary>
    public int used_helper_count;

    /// <summary>How often the player paid to go on.</summary>
    public int reborn_time;

    /// <summary>The first three goals: how far they came, and how far they should. Zeros where there are fewer.</summary>
    public (int Complete, int Total) target1, target2, target3;
}
