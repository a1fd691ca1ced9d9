namespace Hedgerow;

/// <summary>Manages items with a time limit, including unlimited lives, and lets pages subscribe to all countdowns.</summary>
public sealed partial class EnergyDataManager
{
    readonly Countdowns timers = [];
    List<EnergyToolInfiniteItem> items = [];
    string infinitePropId = "";

    public OnInfiniteItemStart? HandleOnInfiniteItemStart { get; set; }

    /// <summary>Called when an item's time is extended.</summary>
    public OnInfiniteItemAdd? HandleOnInfiniteItemAdd { get; set; }

    public OnInfiniteItemEnd? HandleOnInfiniteItemEnd { get; set; }

    public bool IsInInfiniteEnergy() => Find(infinitePropId) is not null;

    /// <summary>Seconds of unlimited lives left.</summary>
    public int GetInfiniteEnergyRemain() => GetInfiniteItemLeftTime(infinitePropId);

    public int GetInfiniteItemLeftTime(string propId) => GetInfiniteItemLeftTime(Find(propId));

    /// <summary>Seconds until an item ends; 0 if there is none or it has ended.</summary>
    public int GetInfiniteItemLeftTime(EnergyToolInfiniteItem? item) => item is null ? 0 : (int)Math.Max(item.EndTime - Now, 0);

    public void IncreaseInifiniteEnergy(long addSeconds) => AddInfiniteItemTime(infinitePropId, addSeconds);

    /// <summary>Starts an item's time, or extends it.</summary>
    public void AddInfiniteItemTime(string propId, long addSeconds)
    {
        long now = Now;
        if (Find(propId) is { } item)
        {
            item.EndTime += addSeconds;
            HandleOnInfiniteItemAdd?.Invoke(item, addSeconds);
        }
        else
        {
            // There may still be one that expired within the last second.
            items.RemoveAll(over => over.PropId == propId);
            RemoveTimer(propId);
            items.Add(new EnergyToolInfiniteItem(propId, now, now + addSeconds));
        }
        UpdateItems(now);
    }

    public void StopInifiniteEnergy() => StopInifiniteItem(infinitePropId);

    /// <summary>Ends an item immediately.</summary>
    public void StopInifiniteItem(string propId)
    {
        if (Find(propId) is { } item) item.StartTime = item.EndTime = 0;
        UpdateItems(Now);
    }

    /// <summary>Subscribes to a running countdown: that of an item by its id, or the one to the next life.</summary>
    /// <param name="posFlag">The subscriber's name. Replaces an earlier subscription with the same name.</param>
    public void AddListenerToExistTimer(string flag, string posFlag, Action<long>? onTimeChanged, Action? onComplete = null)
    {
        if (GetTimer(flag) is not { } timer) return;
        timer.Follow(posFlag, onTimeChanged, onComplete);
        timer.NotifyTime();
    }

    /// <summary>The countdown of an item by its id, or the one to the next life.</summary>
    public TimerData? GetTimer(string flag) => timers.Find(flag);

    void ImportItems(EnergyToolImportData data)
    {
        infinitePropId = data.InfinitePropId;
        items = data.InfiniteItems;
        // Remove countdowns of items from other save data. Otherwise, getting such an item again would not be reported as its start.
        foreach (TimerData timer in timers.ToArray())
            if (timer.Flag != ENERGY_RECOVERY_TIMER && Find(timer.Flag) is null) RemoveTimer(timer.Flag);
    }

    void UpdateItems(long now)
    {
        for (int i = items.Count - 1; i >= 0; i--)
        {
            // Callbacks may remove other items.
            if (i >= items.Count) continue;
            EnergyToolInfiniteItem item = items[i];
            if (now < item.EndTime)
            {
                // The clock went back after the item had ended. The item may continue, but not for longer than it lasts.
                if (now < item.StartTime) item.EndTime -= item.StartTime - now;
                item.StartTime = now;
                if (SetTimer(item.PropId, item.EndTime - now)) HandleOnInfiniteItemStart?.Invoke(item);
            }
            else if (timers.Take(item.PropId, out TimerData? timer))
            {
                // An item that was ended by a jump of the clock can continue if the clock is corrected. One that has really run out can't.
                if (item.EndTime - item.StartTime <= 1) item.StartTime = item.EndTime = 0;
                HandleOnInfiniteItemEnd?.Invoke(item);
                timer.NotifyEnd();
            }
        }
    }

    /// <summary>Finds a running item by id.</summary>
    EnergyToolInfiniteItem? Find(string propId) => items.Find(item => item.PropId == propId && Now < item.EndTime);

    /// <summary>Sets a countdown and notifies its subscribers. Returns true if it is new.</summary>
    bool SetTimer(string flag, long leftTime)
    {
        TimerData? timer = GetTimer(flag);
        bool isNew = timer is null;
        if (timer is null) timers.Add(timer = new TimerData { Flag = flag });
        timer.LeftTime = leftTime;
        timer.NotifyTime();
        return isNew;
    }

    void RemoveTimer(string flag) => timers.Take(flag, out _);
}
