namespace Hedgerow;

/// <summary>The level that its page shall show.</summary>
public sealed record LevelDetailData
{
    public int LevelId;

    /// <summary>Whether the player comes from a lost game.</summary>
    public bool IsRetry;

    /// <summary>Helpers that are chosen already.</summary>
    public string[]? InitSelectedProps;
    public ELevelType LevelType;
    public int OffsetStep;
}
