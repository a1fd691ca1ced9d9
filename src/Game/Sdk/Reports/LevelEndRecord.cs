namespace Hedgerow;

/// <summary>The result of a level, for analytics.</summary>
public sealed record LevelEndRecord
{
    public int level_id, star, score;

    /// <summary>Play time in whole seconds.</summary>
    public int use_time;

    /// <summary>Moves made and moves left.</summary>
    public int use_step, remain_step;

    /// <summary>Props used in the level.</summary>
    public int used_helper_count;

    /// <summary>How many times the player paid to continue the level.</summary>
    public int reborn_time;

    /// <summary>The progress and target of the first three goals; zeros if there are fewer.</summary>
    public (int Complete, int Total) target1, target2, target3;
}
