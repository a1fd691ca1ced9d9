namespace Hedgerow;

/// <summary>Counts lives by the clock: one comes back after the other until all are there.
/// It saves nothing; who imports a state hears of every change.</summary>
public sealed partial class EnergyDataManager : SingletonBehaviourWhenNeed<EnergyDataManager>
{
    public const string ENERGY_RECOVERY_TIMER = nameof(ENERGY_RECOVERY_TIMER);
    const string ConsumeRecordKey = "Key_Record_ConsumeEnergy";

    EnergyToolEnergyData energy = new();
    long lastRefresh, reportedStart, corrected;

    /// <summary>Recovery has begun, or its beginning has moved.</summary>
    public Action<long>? HandleOnEnergyRecoverStart { get; set; }

    /// <summary>There are more lives or fewer: what for, how many, and whether everybody shall know.</summary>
    public Action<ERecordSundryType, int, bool>? HandleOnEnergyCountChanged { get; set; }

    static long Now => ServerTimeManager.instance.CurrrentTimeStamp;

    /// <summary>When recovery began; 0 while none has.</summary>
    public long EnergyRecoverTimeStart => energy.EnergyRecoverTimeStart;

    /// <summary>Takes the state of a player's record in place of all that was counted before.</summary>
    public void ImportEnergyData(EnergyToolImportData data)
    {
        energy = data.EnergyData;
        corrected = ServerTimeManager.instance.Corrected;
        reportedStart = energy.EnergyRecoverTimeStart;
        ImportItems(data);
        UpdateData(force: true);
        if (ExistConsumeEnergyRecord()) HandleConsumeEnergy(ERecordSundryType.体力消耗_战斗消耗体力, isBroadcastMessage: true);
    }

    /// <summary>Brings everything up to date, once a second.</summary>
    public void UpdateData(bool force = false)
    {
        long now = Now, change = ServerTimeManager.instance.Corrected - corrected;
        if (now == lastRefresh && !force) return;
        corrected += change;
        // While the game was closed nobody saw whether time passed or the clock was set: only one that went back tells.
        if (now < lastRefresh + change) change = now - lastRefresh;
        if (change != 0) Move(change);
        lastRefresh = now;
        UpdateRecovery(now);
        UpdateItems(now);
    }

    /// <summary>The lives that the player has now.</summary>
    public int GetEnergyCount() => Math.Clamp(energy.CurrentEnergyCount, 0, energy.EnergyMaxCount);

    /// <summary>Lives held, also those beyond the most that there can be.</summary>
    public int GetArchieveEnergyCount() => energy.CurrentEnergyCount;

    public bool IsRecoverToMax() => GetEnergyCount() >= energy.EnergyMaxCount;

    /// <summary>Seconds until the next life; 0 when all are there.</summary>
    public int GetNextEnergyRecoverNeedTime() => IsRecoverToMax() || energy.EnergyRecoverCD <= 0 ? 0
        : energy.EnergyRecoverCD - (int)(Math.Max(Now - energy.EnergyRecoverTimeStart, 0) % energy.EnergyRecoverCD);

    /// <summary>Seconds until all lives are there.</summary>
    public int GetMaxEnergyRecoverNeedTime() => IsRecoverToMax() ? 0
        : GetNextEnergyRecoverNeedTime() + energy.EnergyRecoverCD * (energy.EnergyMaxCount - GetEnergyCount() - 1);

    /// <summary>Takes a life, if there is one.</summary>
    public void HandleConsumeEnergy(ERecordSundryType type, bool isBroadcastMessage)
    {
        if (GetEnergyCount() <= 0) return;
        long spentBefore = MemoryHelper.GetLong(ConsumeRecordKey);
        DeleteConsumeEnergyRecord();
        if (IsRecoverToMax()) energy.EnergyRecoverTimeStart = spentBefore;
        energy.CurrentEnergyCount = GetEnergyCount() - 1;
        UpdateRecovery(Now);
        ReportCount(type, -1, isBroadcastMessage);
    }

    /// <summary>Adds lives unless all are there.</summary>
    public bool IncreaseEnergy(ERecordSundryType type, int number, bool isBroadcastMessage)
    {
        if (IsRecoverToMax()) return false;
        energy.CurrentEnergyCount += number;
        ReportCount(type, number, isBroadcastMessage);
        return true;
    }

    /// <summary>Gives the player all lives and tells how many were missing.</summary>
    public int FillEnergy(ERecordSundryType type, bool isBroadcastMessage)
    {
        int change = energy.EnergyMaxCount - energy.CurrentEnergyCount;
        energy.CurrentEnergyCount = energy.EnergyMaxCount;
        energy.EnergyRecoverTimeStart = 0;
        if (change != 0) ReportCount(type, change, isBroadcastMessage);
        return change;
    }

    /// <summary>Sets how many lives there can be.</summary>
    public void SetEnergyRecoverMax(int max)
    {
        energy.EnergyMaxCount = max;
        UpdateData(force: true);
        MessageDispatcher.SendMessage(DispatcherName.ENERGE_CHANGE);
    }

    /// <summary>Notes that a life is to be taken with the next one, or when the game starts again. False if there is none.</summary>
    public bool ConsumeEnergyWithRecord()
    {
        if (IsInInfiniteEnergy()) return true;
        if (GetEnergyCount() <= 0) return false;
        NoteConsumed(Now);
        return true;
    }

    /// <summary>Notes when a life was spent that is still to be taken.</summary>
    public void NoteConsumed(long time) => MemoryHelper.SetValue(ConsumeRecordKey, time);

    public void DeleteConsumeEnergyRecord() => MemoryHelper.DeleteKey(ConsumeRecordKey);

    public bool ExistConsumeEnergyRecord() => MemoryHelper.HasKey(ConsumeRecordKey);

    /// <summary>The clock may have gone back while the game was closed.</summary>
    protected override void Created() => lastRefresh = CustomTimer.instance.LastCloseGameTime;

    protected override void Update() => UpdateData();

    /// <summary>The clock was set, and all that runs goes with it: nobody waits longer or has less left.</summary>
    void Move(long seconds)
    {
        if (energy.EnergyRecoverTimeStart > 0) energy.EnergyRecoverTimeStart += seconds;
        foreach (EnergyToolInfiniteItem item in items)
        {
            if (item.EndTime <= lastRefresh) continue;
            item.StartTime += seconds;
            item.EndTime += seconds;
            HandleOnInfiniteItemAdd?.Invoke(item, 0);
        }
    }

    /// <summary>Gives the lives that came back. The beginning of recovery moves on with each, so that nothing but a loss ever takes one away.</summary>
    void UpdateRecovery(long now)
    {
        if (IsRecoverToMax())
        {
            energy.EnergyRecoverTimeStart = 0;
            return;
        }
        // It has not begun, or by a clock that was ahead.
        if (energy.EnergyRecoverTimeStart == 0 || energy.EnergyRecoverTimeStart > now) energy.EnergyRecoverTimeStart = now;
        int back = energy.EnergyRecoverCD <= 0
            ? 0
            : (int)Math.Min((now - energy.EnergyRecoverTimeStart) / energy.EnergyRecoverCD, energy.EnergyMaxCount - GetEnergyCount());
        energy.CurrentEnergyCount += back;
        energy.EnergyRecoverTimeStart += back * energy.EnergyRecoverCD;
        CountDown();
        if (back > 0) ReportCount(ERecordSundryType.体力获得_体力恢复, back, isBroadcastMessage: true);
    }

    /// <summary>Shows the time until the next life, and reports when recovery has a new beginning.</summary>
    void CountDown()
    {
        if (IsRecoverToMax())
        {
            RemoveTimer(ENERGY_RECOVERY_TIMER);
            return;
        }
        if (!SetTimer(ENERGY_RECOVERY_TIMER, GetNextEnergyRecoverNeedTime()) && energy.EnergyRecoverTimeStart == reportedStart) return;
        reportedStart = energy.EnergyRecoverTimeStart;
        HandleOnEnergyRecoverStart?.Invoke(reportedStart);
    }

    void ReportCount(ERecordSundryType type, int change, bool isBroadcastMessage)
    {
        if (IsRecoverToMax()) RemoveTimer(ENERGY_RECOVERY_TIMER);
        HandleOnEnergyCountChanged?.Invoke(type, change, isBroadcastMessage);
    }
}
