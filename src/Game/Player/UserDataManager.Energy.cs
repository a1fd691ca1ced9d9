namespace Hedgerow;

/// <summary>Lives, and items that last for a time: asks the engine that counts them, and saves what it reports.</summary>
public sealed partial class UserDataManager
{
    const int BattlePassMaxEnergy = 8;

    /// <summary>Seconds of unlimited lives that developers get to try them.</summary>
    const int InfiniteEnergyPeriod = 30;

    int _defaultMaxEnergy;

    static EnergyDataManager Lives => EnergyDataManager.instance;

    /// <summary>Seconds until a life comes back.</summary>
    public int EnergyRecoverCd { get; private set; }

    public int MaxEnergy => GetBattlePassActivityPassState() ? BattlePassMaxEnergy : _defaultMaxEnergy;

    public int GetEnergyCount() => Lives.GetEnergyCount();

    public bool IsEnergyFull() => Lives.IsRecoverToMax();

    public bool HasEnergy() => GetEnergyCount() > 0;

    /// <summary>Adds lives, or takes one, however far below 0 the change is. Lives that find no room wait in the letter box.</summary>
    public void ChangeEnergy(int change, ERecordSundryType source, bool isBroadcastMessage)
    {
        int room = Math.Max(MaxEnergy - GetEnergyCount(), 0);
        if (change > room) MemoryHelper.ChangeOverstepEnergy(change - room);
        if (change == 0) LogUtil.LogError($"{source.Words()} changes no lives");
        else if (change < 0) Lives.HandleConsumeEnergy(source, isBroadcastMessage);
        else if (room > 0) Lives.IncreaseEnergy(source, Math.Min(change, room), isBroadcastMessage);
        else if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ENERGE_CHANGE, 0);
    }

    public void FillEnergy(ERecordSundryType source, bool isBroadcastMessage) => Lives.FillEnergy(source, isBroadcastMessage);

    public void SetEnergyRecoverMax() => Lives.SetEnergyRecoverMax(MaxEnergy);

    /// <summary>Sets how long a life takes, for developers. It counts from the next start on.</summary>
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

    /// <summary>Lets the player wait for something, on every machine. Whoever shows how long follows the countdown of that name.</summary>
    public void SetPause(string countdown, long seconds) => Lives.AddInfiniteItemTime(countdown, seconds);

    /// <summary>Takes over the double rewards that counted for the machine before they counted for the player.</summary>
    void TakeOldDoubleBuff()
    {
        const string Old = "INFINITE_DOUBLEBUFF_RECOVERY_TIMER";
        if (CustomTimer.instance.GetLeftTime(Old) is > 0 and long left) AddInfiniteDoubleBuffLeftTime(left);
        CustomTimer.instance.RemoveTimer(Old);
    }

    void InitEnergyConfig()
    {
        _defaultMaxEnergy = ConfigUtil.GetGlobalInt("MaxEnergyCount");
        EnergyRecoverCd = MemoryHelper.GetEnergyCD() is > 0 and int seconds ? seconds : ConfigUtil.GetGlobalInt("EnergyRecoveryCD");
    }

    /// <summary>Hands the record's lives to the engine.</summary>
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

    /// <summary>What lasts for a time, also when its time seems to be over.</summary>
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
                // The seconds that waited begin to run, and are spent with that.
                prop.InfinitePropEndTime = Math.Max(now, prop.InfinitePropEndTime) + prop.Count;
                prop.InfinitePropStartTime = now;
                prop.Count = 0;
                SetUserDataDirty();
            }
            if (prop.InfinitePropEndTime > 0) items.Add(new EnergyToolInfiniteItem(prop.Id, prop.InfinitePropStartTime, prop.InfinitePropEndTime));
        }
        items.AddRange(UserData.Pauses.Select(pause => new EnergyToolInfiniteItem(pause.Key, 0, pause.Value)));
        return items;
    }

    void HandleOnEnergyRecoverStart(long energyRecoverTimeStart)
    {
        KeepEnergy();
        MessageDispatcher.SendMessage(DispatcherName.ENERGE_CHANGE);
    }

    void HandleOnEnergyCountChanged(ERecordSundryType source, int changedEnergyCount, bool isBroadcastMessage)
    {
        LogUtil.Log($"Lives: {GetEnergyCount() - changedEnergyCount} -> {GetEnergyCount()} ({source.Words()})");
        KeepEnergy(source);
        if (isBroadcastMessage) MessageDispatcher.SendMessage(null, DispatcherName.ENERGE_CHANGE, changedEnergyCount);
        RecordManager.instance.RecordEnergyChanged(source, GetEnergyCount(), changedEnergyCount);
    }

    /// <summary>Lives and the start of their recovery only make sense together, so they are always saved together.</summary>
    void KeepEnergy(ERecordSundryType source = ERecordSundryType.None)
    {
        UserData.Energy = Lives.GetArchieveEnergyCount();
        UserData.EnergyRecoverStartTimestamp = Lives.EnergyRecoverTimeStart;
        SetUserDataDirty();
        SetEnergyFullNotification(source);
    }

    /// <summary>Calls the player when all lives are back.</summary>
    static void SetEnergyFullNotification(ERecordSundryType source)
    {
        // The last life and the call for it come in the same second, either of them first.
        if (!NotificationManager.instance.Exists() || Lives.IsRecoverToMax() && source == ERecordSundryType.体力获得_体力恢复) return;
        if (Lives.IsRecoverToMax()) NotificationManager.instance.CancelNotification(ENotificationType.energy);
        else NotificationManager.instance.SetNotification(ENotificationType.energy,
            GameManager.instance.Localize.GetLocalizeValue("push_001"), TimeSpan.FromSeconds(Lives.GetMaxEnergyRecoverNeedTime()));
    }

    void HandleOnInfiniteItemStart(EnergyToolInfiniteItem item)
    {
        if (!KeepInfiniteItem(item)) return;
        if (item.PropId == ItemId.UnlimitedLives)
        {
            FillEnergy(ERecordSundryType.体力获得_开启无限体力后恢复满体力, isBroadcastMessage: true);
            MessageDispatcher.SendMessage(DispatcherName.INFINITE_ENERGE_START);
        }
        else if (item.PropId == ItemId.DoubleBonus) DoInfiniteDoubleBuffCheck();
        else MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_PROP_TIME_START, item.PropId);
    }

    void HandleOnInfiniteItemAdd(EnergyToolInfiniteItem item, long addSeconds) => KeepInfiniteItem(item);

    void HandleOnInfiniteItemEnd(EnergyToolInfiniteItem item)
    {
        if (!KeepInfiniteItem(item)) return;
        if (item.PropId == ItemId.UnlimitedLives) MessageDispatcher.SendMessage(DispatcherName.INFINITE_ENERGE_END);
        else if (item.PropId == ItemId.DoubleBonus) DoInfiniteDoubleBuffCheck();
        else MessageDispatcher.SendMessage(null, DispatcherName.INFINITE_PROP_TIME_END, item.PropId);
    }

    /// <summary>Saves the times of an item, or the end of a pause; false for a pause.</summary>
    bool KeepInfiniteItem(EnergyToolInfiniteItem item)
    {
        bool isItem = item.PropId == ItemId.UnlimitedLives || IsInfiniteProp(item.PropId);
        if (item.PropId == ItemId.UnlimitedLives) (UserData.InfiniteEnergyStart, UserData.InfiniteEnergyEnd) = (item.StartTime, item.EndTime);
        else if (!isItem) KeepPause(item);
        else if (GetProp(item.PropId) is { } prop) (prop.InfinitePropStartTime, prop.InfinitePropEndTime) = (item.StartTime, item.EndTime);
        LogUtil.Log($"{item.PropId}: {Math.Max(item.EndTime - ServerTimeManager.instance.CurrrentTimeStamp, 0)} s left");
        SetUserDataDirty();
        return isItem;
    }

    void KeepPause(EnergyToolInfiniteItem pause)
    {
        if (pause.EndTime > 0) UserData.Pauses[pause.PropId] = pause.EndTime;
        else UserData.Pauses.Remove(pause.PropId);
    }
}
