namespace Hedgerow;

/// <summary>Runs items that last for a time, unlimited lives among them, and lets pages follow all countdowns.</summary>
public sealed partial class EnergyDataManager
{
    /// <summary>A clock that went back by more than these seconds was set back.</summary>
    const int TOLERANCE_TIME = 60;

    readonly Countdowns timers = [];
    List<EnergyToolInfiniteItem> items = [];
    string infinitePropId = "";

    public Action<EnergyToolInfiniteItem>? HandleOnInfiniteItemStart { get; set; }

    /// <summary>An item lasts longer by some seconds.</summary>
    public Action<EnergyToolInfiniteItem, long>? HandleOnInfiniteItemAdd { get; set; }

    public Action<EnergyToolInfiniteItem>? HandleOnInfiniteItemEnd { get; set; }

    public bool IsInInfiniteEnergy() => Find(infinitePropId) is not null;

    /// <summary>Seconds for which lives cost nothing.</summary>
    public int GetInfiniteEnergyRemain() => GetInfiniteItemLeftTime(infinitePropId);

    public int GetInfiniteItemLeftTime(string propId) => Find(propId) is { } item ? (int)(item.EndTime - Now) : 0;

    public void IncreaseInifiniteEnergy(long addSeconds) => AddInfiniteItemTime(infinitePropId, addSeconds);

    /// <summary>Lets an item begin to run, or run longer.</summary>
    public void AddInfiniteItemTime(string propId, long addSeconds)
    {
        long now = Now;
        if (Find(propId) is { } item)
        {
            item.EndTime += addSeconds;
            HandleOnInfiniteItemAdd?.Invoke(item, addSeconds);
        }
        else items.Add(new EnergyToolInfiniteItem(propId, now, now + addSeconds));
        UpdateItems(now);
    }

    public void StopInifiniteEnergy() => StopInifiniteItem(infinitePropId);

    /// <summary>Ends an item at once.</summary>
    public void StopInifiniteItem(string propId)
    {
        if (Find(propId) is { } item) item.StartTime = item.EndTime = 0;
        UpdateItems(Now);
    }

    /// <summary>Lets a page follow a countdown that runs: that to the next life, or that of an item by its id.</summary>
    /// <param name="posFlag">The page's name; who follows under it already is replaced.</param>
    public void AddListenerToExistTimer(string flag, string posFlag, Action<long>? onTimeChanged, Action? onComplete = null)
    {
        if (GetTimer(flag) is not { } timer) return;
        timer.Follow(posFlag, onTimeChanged, onComplete);
        timer.TellTime();
    }

    /// <summary>The countdown to the next life, or that of an item by its id.</summary>
    public TimerData? GetTimer(string flag) => timers.Find(flag);

    void ImportItems(EnergyToolImportData data)
    {
        infinitePropId = data.InfinitePropId;
        items = data.InfiniteItems;
        // The countdown of an item that another record held would hide that the item begins when it is given again.
        foreach (TimerData timer in timers.ToArray())
            if (timer.Flag != ENERGY_RECOVERY_TIMER && Find(timer.Flag) is null) RemoveTimer(timer.Flag);
    }

    void UpdateItems(long now)
    {
        for (int i = items.Count - 1; i >= 0; i--)
        {
            // Whoever hears of an item may end others.
            if (i >= items.Count) continue;
            EnergyToolInfiniteItem item = items[i];
            if (now < item.StartTime - TOLERANCE_TIME) CorrectTimes(item, now);
            else if (now < item.EndTime) item.StartTime = now;

            if (item.EndTime <= now)
            {
                items.RemoveAt(i);
                RemoveTimer(item.PropId);
                HandleOnInfiniteItemEnd?.Invoke(item);
            }
            else if (SetTimer(item.PropId, item.EndTime - now)) HandleOnInfiniteItemStart?.Invoke(item);
        }
    }

    /// <summary>The clock is before the time at which an item was seen running. If it is the network's, the machine's clock was wrong until now; else somebody has set it back.</summary>
    void CorrectTimes(EnergyToolInfiniteItem item, long now)
    {
        if (ServerTimeManager.instance.IsTimeAvailable)
        {
            (item.StartTime, item.EndTime) = (now, now + item.EndTime - item.StartTime);
            HandleOnInfiniteItemAdd?.Invoke(item, 0);
            return;
        }
        LogUtil.LogWarning($"The clock went back: {item.PropId} ends");
        item.StartTime = item.EndTime = 0;
    }

    EnergyToolInfiniteItem? Find(string propId) => items.Find(item => item.PropId == propId);

    TimerData? FindTimer(string flag) => timers.Find(timer => timer.Flag == flag);

    /// <summary>Sets a countdown and tells those who follow it; true if it is a new one.</summary>
    bool SetTimer(string flag, long leftTime)
    {
        TimerData? timer = GetTimer(flag);
        bool isNew = timer is null;
        if (timer is null) timers.Add(timer = new TimerData { Flag = flag });
        timer.LeftTime = leftTime;
        timer.TellTime();
        return isNew;
    }

    void RemoveTimer(string flag) => timers.Take(flag, out _);
}
