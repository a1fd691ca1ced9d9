namespace Hedgerow;

/// <summary>Counts the player's lives, which are restored one by one as time passes.
/// It saves nothing itself, but reports every change to the caller that imported the state.</summary>
public sealed partial class EnergyDataManager : SingletonBehaviourWhenNeed<EnergyDataManager>
{
    public const string ENERGY_RECOVERY_TIMER = nameof(ENERGY_RECOVERY_TIMER);
    const string ConsumeRecordKey = "Key_Record_ConsumeEnergy";

    EnergyToolEnergyData energy = new();
    long lastRefresh, reportedStart, corrected;

    /// <summary>Called when recovery starts, or when its start time changes.</summary>
    public OnEnergyRecoverStart? HandleOnEnergyRecoverStart { get; set; }

    /// <summary>Called when the number of lives changes.</summary>
    public OnEnergyCountChanged? HandleOnEnergyCountChanged { get; set; }

    static long Now => ServerTimeManager.instance.CurrrentTimeStamp;

    /// <summary>The start time of the recovery; 0 if none is in progress.</summary>
    public long EnergyRecoverTimeStart => energy.EnergyRecoverTimeStart;

    /// <summary>Replaces the current state with that of a player's save data.</summary>
    public void ImportEnergyData(EnergyToolImportData data)
    {
        energy = data.EnergyData;
        corrected = ServerTimeManager.instance.Corrected;
        reportedStart = energy.EnergyRecoverTimeStart;
        ImportItems(data);
        UpdateData(force: true);
        if (ExistConsumeEnergyRecord()) HandleConsumeEnergy(ERecordSundryType.体力消耗_战斗消耗体力, isBroadcastMessage: true);
    }

    /// <summary>Updates lives and items, at most once a second unless forced.</summary>
    public void UpdateData(bool force = false)
    {
        long now = Now, change = ServerTimeManager.instance.Corrected - corrected;
        if (now == lastRefresh && !force) return;
        corrected += change;
        // A clock that was set forward while the game was closed can't be told from time that has passed. Only one that went back can be detected.
        if (now < lastRefresh + change) change = now - lastRefresh;
        if (change != 0) Move(change);
        lastRefresh = now;
        UpdateRecovery(now);
        UpdateItems(now);
    }

    /// <summary>The number of lives that the player can use.</summary>
    public int GetEnergyCount() => Math.Clamp(energy.CurrentEnergyCount, 0, energy.EnergyMaxCount);

    /// <summary>The number of lives, including any above the maximum.</summary>
    public int GetArchieveEnergyCount() => energy.CurrentEnergyCount;

    public int GetRecoverEnergyCount() => GetRecoverEnergyCount(Now);

    /// <summary>The number of lives restored between the start of the recovery and a given time.</summary>
    public int GetRecoverEnergyCount(long now) => energy.EnergyRecoverCD <= 0 || energy.EnergyRecoverTimeStart == 0 ? 0
        : (int)Math.Min((now - energy.EnergyRecoverTimeStart) / energy.EnergyRecoverCD, energy.EnergyMaxCount);

    public bool IsRecoverToMax() => GetEnergyCount() >= energy.EnergyMaxCount;

    /// <summary>Seconds until the next life; 0 if the player has the maximum.</summary>
    public int GetNextEnergyRecoverNeedTime() => IsRecoverToMax() || energy.EnergyRecoverCD <= 0 ? 0
        : energy.EnergyRecoverCD - (int)(Math.Max(Now - energy.EnergyRecoverTimeStart, 0) % energy.EnergyRecoverCD);

    /// <summary>Seconds until the player has the maximum number of lives.</summary>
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

    /// <summary>Adds lives. Returns false if the player already has the maximum.</summary>
    public bool IncreaseEnergy(ERecordSundryType type, int number, bool isBroadcastMessage)
    {
        if (IsRecoverToMax()) return false;
        energy.CurrentEnergyCount += number;
        ReportCount(type, number, isBroadcastMessage);
        return true;
    }

    /// <summary>Gives the player the maximum number of lives and returns how many were missing.</summary>
    public int FillEnergy(ERecordSundryType type, bool isBroadcastMessage)
    {
        int change = energy.EnergyMaxCount - energy.CurrentEnergyCount;
        energy.CurrentEnergyCount = energy.EnergyMaxCount;
        energy.EnergyRecoverTimeStart = 0;
        if (change != 0) ReportCount(type, change, isBroadcastMessage);
        return change;
    }

    /// <summary>Sets the maximum number of lives.</summary>
    public void SetEnergyRecoverMax(int max)
    {
        energy.EnergyMaxCount = max;
        UpdateData(force: true);
        MessageDispatcher.SendMessage(DispatcherName.ENERGE_CHANGE);
    }

    /// <summary>Records a spent life, which is deducted together with the next one or at the next start. Returns false if the player has none.</summary>
    public bool ConsumeEnergyWithRecord()
    {
        if (IsInInfiniteEnergy()) return true;
        if (GetEnergyCount() <= 0) return false;
        NoteConsumed(Now);
        return true;
    }

    /// <summary>Records when a life was spent that still has to be deducted.</summary>
    public void NoteConsumed(long time) => MemoryHelper.SetValue(ConsumeRecordKey, time);

    public void DeleteConsumeEnergyRecord() => MemoryHelper.DeleteKey(ConsumeRecordKey);

    public bool ExistConsumeEnergyRecord() => MemoryHelper.HasKey(ConsumeRecordKey);

    /// <summary>Continues from the last save, to detect a clock that went back while the game was closed.</summary>
    protected override void Created() => lastRefresh = CustomTimer.instance.LastCloseGameTime;

    protected override void Update() => UpdateData();

    /// <summary>Shifts all running times after a correction of the clock, so that no wait gets longer and no item loses time.</summary>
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

    /// <summary>Adds the restored lives and advances the start of the recovery accordingly, so that a life is only ever lost by spending it.</summary>
    void UpdateRecovery(long now)
    {
        if (IsRecoverToMax())
        {
            energy.EnergyRecoverTimeStart = 0;
            return;
        }
        // Recovery has not started yet, or it started while the clock was ahead.
        if (energy.EnergyRecoverTimeStart == 0 || energy.EnergyRecoverTimeStart > now) energy.EnergyRecoverTimeStart = now;
        int back = Math.Min(GetRecoverEnergyCount(now), energy.EnergyMaxCount - GetEnergyCount());
        energy.CurrentEnergyCount += back;
        energy.EnergyRecoverTimeStart += back * energy.EnergyRecoverCD;
        CountDown();
        if (back > 0) ReportCount(ERecordSundryType.体力获得_体力恢复, back, isBroadcastMessage: true);
    }

    /// <summary>Updates the countdown to the next life, and reports if recovery has a new start time.</summary>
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
