namespace Hedgerow;

/// <summary>Lives and items with a time limit. <see cref="EnergyDataManager"/> counts them; this part saves the changes that it reports.</summary>
public sealed partial class UserDataManager
{
    const int BattlePassMaxEnergy = 8;

    /// <summary>Seconds of unlimited lives that developers get for testing.</summary>
    const int InfiniteEnergyPeriod = 30;

    int _defaultMaxEnergy;

    static EnergyDataManager Lives => EnergyDataManager.instance;

    /// <summary>Seconds until a life is restored.</summary>
    public int EnergyRecoverCd { get; private set; }

    public int MaxEnergy => IsBattlePassActivate ? BattlePassMaxEnergy : _defaultMaxEnergy;

    public int GetEnergyCount() => Lives.GetEnergyCount();

    public bool IsEnergyFull() => Lives.IsRecoverToMax();

    public bool HasEnergy() => GetEnergyCount() > 0;

    /// <summary>Adds lives, or takes a single one if the change is negative, whatever its value. Lives above the maximum are kept in the mailbox.</summary>
    public void ChangeEnergy(int change, ERecordSundryType source, bool isBroadcastMessage)
    {
        int room = Math.Max(MaxEnergy - GetEnergyCount(), 0);
        if (change > room) MemoryHelper.ChangeOverstepEnergy(change - room);
        if (change == 0) LogUtil.LogError($"{source.Describe()}: the change of lives is 0");
        else if (change < 0) Lives.HandleConsumeEnergy(source, isBroadcastMessage);
        else if (room > 0) Lives.IncreaseEnergy(source, Math.Min(change, room), isBroadcastMessage);
        else if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ENERGE_CHANGE, 0);
    }

    public void FillEnergy(ERecordSundryType source, bool isBroadcastMessage) => Lives.FillEnergy(source, isBroadcastMessage);

    public void SetEnergyRecoverMax() => Lives.SetEnergyRecoverMax(MaxEnergy);

    /// <summary>Sets how long it takes to restore a life, for developers. Takes effect at the next start.</summary>
    public void SetEnergyRecoverCd(int seconds) => EnergyRecoverCd = seconds;

    public bool IsDuringInfiniteEnergy() => Lives.IsInInfiniteEnergy();

    public long GetInfiniteEnergyCountdown() => Lives.GetInfiniteEnergyRemain();

    public void AddInfiniteEnergyLeftTime(long leftTime) => Lives.IncreaseInifiniteEnergy(leftTime);

    public void SetInfiniteEnergyLeftTime(long leftTime)
    {
        if (leftTime > 0) Lives.IncreaseInifiniteEnergy(leftTime);
        else Lives.StopInifiniteEnergy();
    }

    public void StartInfiniteEnergy() => SetInfiniteEnergyLeftTime(InfiniteEnergyPeriod);

    public void StopInfiniteEnergy() => SetInfiniteEnergyLeftTime(0);

    /// <summary>Records that a level has cost a life, which is deducted together with the next one or at the next start.</summary>
    public void RecordBattleEnergyCost() => Lives.ConsumeEnergyWithRecord();

    public void DeleteBattleEnergyCostRecord() => Lives.DeleteConsumeEnergyRecord();

    public bool ExistConsumeEnergyRecord() => Lives.ExistConsumeEnergyRecord();

    /// <summary>Starts a cooldown that applies on all of the player's machines. To show the time left, subscribe to the countdown with that name.</summary>
    public void StartCooldown(string countdown, long seconds) => Lives.AddInfiniteItemTime(countdown, seconds);

    void InitEnergyConfig()
    {
        _defaultMaxEnergy = ConfigUtil.GetGlobalInt("MaxEnergyCount");
        EnergyRecoverCd = MemoryHelper.GetEnergyCD() is > 0 and int seconds ? seconds : ConfigUtil.GetGlobalInt("EnergyRecoveryCD");
    }

    /// <summary>Passes the state of lives in the save data to <see cref="EnergyDataManager"/>.</summary>
    void SetEnergyDataManagerData()
    {
        Lives.HandleOnEnergyRecoverStart = HandleOnEnergyRecoverStart;
        Lives.HandleOnEnergyCountChanged = HandleOnEnergyCountChanged;
        Lives.HandleOnInfiniteItemStart = HandleOnInfiniteItemStart;
        Lives.HandleOnInfiniteItemAdd = HandleOnInfiniteItemAdd;
        Lives.HandleOnInfiniteItemEnd = HandleOnInfiniteItemEnd;
        Lives.ImportEnergyData(new EnergyToolImportData
        {
            EnergyData = new EnergyToolEnergyData
            {
                CurrentEnergyCount = UserData.Energy,
                EnergyMaxCount = MaxEnergy,
                EnergyRecoverCD = EnergyRecoverCd,
                EnergyRecoverTimeStart = UserData.EnergyRecoverStartTimestamp,
            },
            InfinitePropId = ItemId.UnlimitedLives,
            InfiniteItems = GetInfiniteItems(),
        });
    }

    /// <summary>All items with an end time, even if it seems to have passed, and all cooldowns that are not over.</summary>
    List<EnergyToolInfiniteItem> GetInfiniteItems()
    {
        long now = ServerTimeManager.instance.CurrrentTimeStamp;
        List<EnergyToolInfiniteItem> items = [];
        if (UserData.InfiniteEnergyEnd > 0)
            items.Add(new EnergyToolInfiniteItem(ItemId.UnlimitedLives, UserData.InfiniteEnergyStart, UserData.InfiniteEnergyEnd));
        foreach (Prop prop in UserData.PropData.Props.Values)
        {
            if (!IsInfiniteProp(prop.Id) || !IsPropUnlock(prop.Id)) continue;
            if (prop.Count > 0)
            {
                // The saved-up seconds start to run now.
                prop.InfinitePropEndTime = Math.Max(now, prop.InfinitePropEndTime) + prop.Count;
                prop.InfinitePropStartTime = now;
                prop.Count = 0;
                SetUserDataDirty();
            }
            if (prop.InfinitePropEndTime > 0) items.Add(new EnergyToolInfiniteItem(prop.Id, prop.InfinitePropStartTime, prop.InfinitePropEndTime));
        }
        // A cooldown that is over must not start again when the clock is set back: the player would wait for hours.
        foreach ((string countdown, long end) in UserData.Pauses)
        {
            if (end > now) items.Add(new EnergyToolInfiniteItem(countdown, now, end));
            else UserData.Pauses.Remove(countdown);
        }
        return items;
    }

    void HandleOnEnergyRecoverStart(long energyRecoverTimeStart)
    {
        SaveEnergy();
        MessageDispatcher.SendMessage(DispatcherName.ENERGE_CHANGE);
    }

    void HandleOnEnergyCountChanged(ERecordSundryType source, int changedEnergyCount, bool isBroadcastMessage)
    {
        LogUtil.Log($"Lives: {GetEnergyCount() - changedEnergyCount} -> {GetEnergyCount()} ({source.Describe()})");
        SaveEnergy(source);
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ENERGE_CHANGE, changedEnergyCount);
        RecordManager.instance.RecordEnergyChanged(source, GetEnergyCount(), changedEnergyCount);
    }

    /// <summary>Saves the lives together with the start of their recovery, because neither is valid without the other.</summary>
    void SaveEnergy(ERecordSundryType source = ERecordSundryType.None)
    {
        UserData.Energy = Lives.GetArchieveEnergyCount();
        UserData.EnergyRecoverStartTimestamp = Lives.EnergyRecoverTimeStart;
        SetUserDataDirty();
        SetEnergyFullNotification(source);
    }

    /// <summary>Schedules a notification for the time when all lives are restored.</summary>
    static void SetEnergyFullNotification(ERecordSundryType source)
    {
        // The last life and its notification are due in the same second, in either order, so don't cancel the notification here.
        if (!NotificationManager.instance.Exists() || Lives.IsRecoverToMax() && source == ERecordSundryType.体力获得_体力恢复) return;
        NotificationBase notification = NotificationManager.instance.Notification;
        if (Lives.IsRecoverToMax()) notification.CancelScheduledNotification(ENotificationType.energy);
        else notification.SetNotification(ENotificationType.energy, GameConfig.Current.AppName,
            GameManager.instance.Localize.GetLocalizeValue("push_001"), Device.UnixTime + Lives.GetMaxEnergyRecoverNeedTime());
    }

    void HandleOnInfiniteItemStart(EnergyToolInfiniteItem item)
    {
        if (!SaveInfiniteItem(item)) return;
        if (item.PropId == ItemId.UnlimitedLives)
        {
            // They also cover a level that has already started.
            MemoryHelper.DeleteBattleEnergyFlag();
            FillEnergy(ERecordSundryType.体力获得_开启无限体力后恢复满体力, isBroadcastMessage: true);
            MessageDispatcher.SendMessage(DispatcherName.INFINITE_ENERGE_START);
        }
        else if (item.PropId == ItemId.DoubleBonus) DoInfiniteDoubleBuffCheck();
        else MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_PROP_TIME_START, item.PropId);
    }

    void HandleOnInfiniteItemAdd(EnergyToolInfiniteItem item, long addSeconds) => SaveInfiniteItem(item);

    void HandleOnInfiniteItemEnd(EnergyToolInfiniteItem item)
    {
        if (!SaveInfiniteItem(item)) return;
        if (item.PropId == ItemId.UnlimitedLives) MessageDispatcher.SendMessage(DispatcherName.INFINITE_ENERGE_END);
        else if (item.PropId == ItemId.DoubleBonus) DoInfiniteDoubleBuffCheck();
        else MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_PROP_TIME_END, item.PropId);
    }

    /// <summary>Saves the times of an item, or the end of a cooldown. Returns false for a cooldown.</summary>
    bool SaveInfiniteItem(EnergyToolInfiniteItem item)
    {
        bool isItem = item.PropId == ItemId.UnlimitedLives || IsInfiniteProp(item.PropId);
        if (item.PropId == ItemId.UnlimitedLives) (UserData.InfiniteEnergyStart, UserData.InfiniteEnergyEnd) = (item.StartTime, item.EndTime);
        else if (!isItem) SaveCooldown(item);
        else if (GetProp(item.PropId) is { } prop) (prop.InfinitePropStartTime, prop.InfinitePropEndTime) = (item.StartTime, item.EndTime);
        LogUtil.Log($"{item.PropId}: {Math.Max(item.EndTime - ServerTimeManager.instance.CurrrentTimeStamp, 0)} s left");
        SetUserDataDirty();
        return isItem;
    }

    void SaveCooldown(EnergyToolInfiniteItem cooldown)
    {
        if (cooldown.EndTime > ServerTimeManager.instance.CurrrentTimeStamp)
        {
            UserData.Pauses[cooldown.PropId] = cooldown.EndTime;
            return;
        }
        // Unlike an item, it doesn't continue if the clock is set back.
        cooldown.EndTime = 0;
        UserData.Pauses.Remove(cooldown.PropId);
    }
}
