namespace Hedgerow;

/// <summary>Counts lives by the clock: one comes back after the other until all are there. It saves nothing; who imports a state hears of every change.</summary>
public sealed partial class EnergyDataManager : SingletonBehaviourWhenNeed<EnergyDataManager>
{
    public const string ENERGY_RECOVERY_TIMER = nameof(ENERGY_RECOVERY_TIMER);
    const string ConsumeRecordKey = "Key_Record_ConsumeEnergy";

    EnergyToolEnergyData energy = new();
    long lastRefresh, reportedStart;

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
        reportedStart = energy.EnergyRecoverTimeStart;
        ImportItems(data);
        UpdateData(force: true);
        if (ExistConsumeEnergyRecord()) HandleConsumeEnergy(ERecordSundryType.体力消耗_战斗消耗体力, isBroadcastMessage: true);
    }

    /// <summary>Brings everything up to date, once a second.</summary>
    public void UpdateData(bool force = false)
    {
        long now = Now;
        if (now == lastRefresh && !force) return;
        lastRefresh = now;
        UpdateRecovery(now);
        UpdateItems(now);
    }

    /// <summary>The lives that the player has now.</summary>
    public int GetEnergyCount() => Math.Clamp(energy.CurrentEnergyCount + energy.RecoveredEnergyCount, 0, energy.EnergyMaxCount);

    /// <summary>Lives held, without those that came back.</summary>
    public int GetArchieveEnergyCount() => energy.CurrentEnergyCount;

    public int GetRecoverEnergyCount() => GetRecoverEnergyCount(Now);

    /// <summary>How many lives have come back at a time.</summary>
    public int GetRecoverEnergyCount(long now) => energy.EnergyRecoverTimeStart == 0 || energy.EnergyRecoverCD <= 0 ? 0
        : (int)Math.Clamp((now - energy.EnergyRecoverTimeStart) / energy.EnergyRecoverCD, 0, energy.EnergyMaxCount);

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
        long now = Now, spentBefore = Preferences.GetLong(ConsumeRecordKey);
        DeleteConsumeEnergyRecord();
        if (IsRecoverToMax())
        {
            energy.EnergyRecoverTimeStart = spentBefore > 0 ? spentBefore : now;
            energy.CurrentEnergyCount = energy.EnergyMaxCount - 1;
            energy.RecoveredEnergyCount = 0;
            UpdateRecovery(now);
        }
        else if (energy.CurrentEnergyCount > 0) energy.CurrentEnergyCount--;
        else
        {
            // All lives came back by themselves: one of them has to do so again. The next update counts them.
            energy.EnergyRecoverTimeStart += energy.EnergyRecoverCD;
            CountDown();
            return;
        }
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
        energy.EnergyRecoverTimeStart = energy.RecoveredEnergyCount = 0;
        if (change != 0) ReportCount(type, change, isBroadcastMessage);
        return change;
    }

    /// <summary>Sets how many lives there can be. More room fills from now on, not from when recovery began.</summary>
    public void SetEnergyRecoverMax(int max)
    {
        if (max > energy.EnergyMaxCount)
        {
            HoldRecovered();
            energy.EnergyRecoverTimeStart = 0;
        }
        energy.EnergyMaxCount = max;
        UpdateData(force: true);
        MessageDispatcher.SendMessage(DispatcherName.ENERGE_CHANGE);
    }

    /// <summary>Notes that a life is to be taken with the next one, or when the game starts again. False if there is none.</summary>
    public bool ConsumeEnergyWithRecord()
    {
        if (IsInInfiniteEnergy()) return true;
        if (GetEnergyCount() <= 0) return false;
        Preferences.SetLong(ConsumeRecordKey, Now);
        return true;
    }

    public void DeleteConsumeEnergyRecord() => Preferences.DeleteKey(ConsumeRecordKey);

    public bool ExistConsumeEnergyRecord() => Preferences.HasKey(ConsumeRecordKey);

    protected override void Update() => UpdateData();

    void UpdateRecovery(long now)
    {
        if (energy.EnergyRecoverTimeStart > now)
        {
            // The clock was ahead when recovery began. It begins anew, and nobody loses a life by that.
            HoldRecovered();
            energy.EnergyRecoverTimeStart = now;
        }
        if (energy.EnergyRecoverTimeStart == 0)
        {
            if (energy.CurrentEnergyCount >= energy.EnergyMaxCount) return;
            energy.EnergyRecoverTimeStart = now;
        }
        int before = GetEnergyCount();
        energy.RecoveredEnergyCount = GetRecoverEnergyCount(now);
        CountDown();
        int change = GetEnergyCount() - before;
        if (change != 0) ReportCount(ERecordSundryType.体力获得_体力恢复, change, isBroadcastMessage: true);
    }

    /// <summary>Makes lives that came back the player's own, whatever happens to the time of recovery.</summary>
    void HoldRecovered()
    {
        energy.CurrentEnergyCount = Math.Max(energy.CurrentEnergyCount, GetEnergyCount());
        energy.RecoveredEnergyCount = 0;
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
