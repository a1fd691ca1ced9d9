namespace Hedgerow;

/// <summary>Runs items that last for a time, unlimited lives among them, and lets pages follow all countdowns.</summary>
public sealed partial class EnergyDataManager
{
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
        else
        {
            // Also one that is over since this second.
            items.RemoveAll(over => over.PropId == propId);
            RemoveTimer(propId);
            items.Add(new EnergyToolInfiniteItem(propId, now, now + addSeconds));
        }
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
            if (now < item.EndTime)
            {
                item.StartTime = now;
                if (SetTimer(item.PropId, item.EndTime - now)) HandleOnInfiniteItemStart?.Invoke(item);
            }
            else if (timers.Take(item.PropId, out TimerData? timer))
            {
                // What a jump of the clock has ended goes on if that was a mistake; what was used up does not.
                if (item.EndTime - item.StartTime <= 1) item.StartTime = item.EndTime = 0;
                HandleOnInfiniteItemEnd?.Invoke(item);
                timer.TellEnd();
            }
        }
    }

    /// <summary>The running item of an id.</summary>
    EnergyToolInfiniteItem? Find(string propId) => items.Find(item => item.PropId == propId && Now < item.EndTime);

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
