namespace Hedgerow;

public delegate void OnInfiniteItemStart(EnergyToolInfiniteItem item);
public delegate void OnInfiniteItemAdd(EnergyToolInfiniteItem item, long addSeconds);
public delegate void OnInfiniteItemEnd(EnergyToolInfiniteItem item);
public delegate void OnEnergyRecoverStart(long energyRecoverTimeStart);
public delegate void OnEnergyCountChanged(ERecordSundryType type, int changedEnergyCount, bool isBroadcastMessage);

/// <summary>The state of the player's lives. Times are in seconds since 1970.</summary>
public sealed record EnergyToolEnergyData
{
    /// <summary>The number of lives, including any above the maximum.</summary>
    public int CurrentEnergyCount;
    public int EnergyMaxCount;

    /// <summary>Seconds until a life is restored.</summary>
    public int EnergyRecoverCD;

    /// <summary>When the recovery of the next life started; 0 if none is in progress.</summary>
    public long EnergyRecoverTimeStart;
}

/// <summary>An item that can be used without limit for a time. It is kept after its end, because a clock that was ahead may have ended it.</summary>
public sealed record EnergyToolInfiniteItem(string PropId, long StartTime, long EndTime)
{
    /// <summary>While the item is active, the last time at which it was updated.</summary>
    public long StartTime { get; set; } = StartTime;
    public long EndTime { get; set; } = EndTime;
}

/// <summary>The initial state for <see cref="EnergyDataManager"/>.</summary>
public sealed record EnergyToolImportData
{
    public EnergyToolEnergyData EnergyData = new();

    /// <summary>The id of the item for unlimited lives.</summary>
    public string InfinitePropId = "";
    public List<EnergyToolInfiniteItem> InfiniteItems = [];
}

/// <summary>The player's lives in a form for other programs. Times are in seconds since 1970.</summary>
public sealed record EnergyToolExportData
{
    public int CurrentEnergyCount { get; set; } = 5;
    public int EnergyRecoverMax { get; set; } = 5;
    public long EnergyRecoverTimeStart { get; set; }
    public long UnlimitEnergyTimeStart { get; set; }
    public long UnlimitEnergyTimeEnd { get; set; }
}
