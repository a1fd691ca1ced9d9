namespace Hedgerow;

/// <summary>The state of the player's lives. Times are seconds since 1970.</summary>
public sealed record EnergyToolEnergyData
{
    /// <summary>Lives held.</summary>
    public int CurrentEnergyCount;
    public int EnergyMaxCount;

    /// <summary>Seconds until a life comes back.</summary>
    public int EnergyRecoverCD;

    /// <summary>When recovery of the next life began; 0 while none has.</summary>
    public long EnergyRecoverTimeStart;
}

/// <summary>Something that may be used without limit for a time. It stays known when it is over: a clock that was ahead may have ended it.</summary>
public sealed record EnergyToolInfiniteItem(string PropId, long StartTime, long EndTime)
{
    /// <summary>While it runs: the last second at which it was seen running.</summary>
    public long StartTime { get; set; } = StartTime;
    public long EndTime { get; set; } = EndTime;
}

/// <summary>What the engine of lives begins with.</summary>
public sealed record EnergyToolImportData
{
    public EnergyToolEnergyData EnergyData = new();

    /// <summary>The item that means unlimited lives.</summary>
    public string InfinitePropId = "";
    public List<EnergyToolInfiniteItem> InfiniteItems = [];
}
