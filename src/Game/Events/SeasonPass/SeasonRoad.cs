namespace Hedgerow;

/// <summary>The position reached with a given number of keys: a level of the road, or a step of the safe behind it.</summary>
/// <param name="Level">The current level. The numbering continues through the steps of the safe.</param>
/// <param name="Keys">The number of keys collected for this level, out of those that it requires.</param>
/// <param name="Prize">The award of the level, or null for a step of the safe.</param>
public readonly record struct SeasonStep(int Level, int Keys, int Needed, ActivityBattlePassAwardConfigData? Prize)
{
    public bool IsSafe => Prize is null;

    public float Share => Needed == 0 ? 1 : (float)Keys / Needed;
}

/// <summary>The road of a season: the number of keys that each level requires, and how the safe at its end fills.</summary>
public sealed class SeasonRoad
{
    readonly ActivityBattlePassAwardConfig config;

    public SeasonRoad(ActivityBattlePassAwardConfig config)
    {
        this.config = config;
        int total = 0;
        for (int i = 0; i < Free.Count; i++) Free[i].count_total = total += Free[i].count;
        // Both rows require the same number of keys.
        Pass = [.. config.battlepass_award_battlepass.Take(Free.Count)];
        for (int i = 0; i < Pass.Count; i++) Pass[i].count_total = Free[i].count_total;
        Safe.FinalAwardStartLevel = Free.Count;
        Safe.max_time = Safe.get_gold > 0 && Safe.cost_key > 0 ? Safe.max_gold / Safe.get_gold : 0;
    }

    public List<ActivityBattlePassAwardConfigData> Free => config.battlepass_award_free;

    public List<ActivityBattlePassAwardConfigData> Pass { get; }

    public ActivityBattlePassAwardConfigData Safe => config.final_award;

    /// <summary>Whether keys beyond the last level still earn something.</summary>
    public bool HasSafe => Safe.max_time > 0;

    /// <summary>The number of keys needed to reach the last level.</summary>
    public int Length => Free.Count == 0 ? 0 : Free[^1].count_total;

    /// <summary>The number of keys at which there is nothing left to reach.</summary>
    public int Most => Length + Safe.max_time * Safe.cost_key;

    public SeasonStep GetLevelDataByCount(int keys)
    {
        if (Free.Find(level => keys < level.count_total) is { } level) return new(level.level, keys - level.count_total + level.count, level.count, level);
        (int first, int steps) = (Safe.FinalAwardStartLevel, Safe.max_time);
        if (!HasSafe) return new(first, 0, 0, null);
        (int step, int rest) = Math.DivRem(keys - Length, Safe.cost_key);
        return step < steps ? new(first + step, rest, Safe.cost_key, null) : new(first + steps, Safe.cost_key, Safe.cost_key, null);
    }

    /// <summary>Calculates the coins in the safe for a given number of keys.</summary>
    public int GoldAt(int keys) => !HasSafe ? 0 : Math.Min(Math.Max(keys - Length, 0) / Safe.cost_key * Safe.get_gold, Safe.max_gold);

    /// <summary>Returns the levels reached with a given number of keys.</summary>
    public IEnumerable<ActivityBattlePassAwardConfigData> ReachedBy(int keys, bool isFree) =>
        (isFree ? Free : Pass).TakeWhile(level => level.count_total <= keys);
}
