namespace Hedgerow;

/// <summary>The level to show on its page.</summary>
public sealed record LevelDetailData
{
    public int LevelId;

    /// <summary>Whether the player has just lost this level.</summary>
    public bool IsRetry;

    /// <summary>Props that are already selected.</summary>
    public string[]? InitSelectedProps;
    public ELevelType LevelType;
    public int OffsetStep;
}
