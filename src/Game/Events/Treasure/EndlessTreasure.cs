namespace Hedgerow;

/// <summary>The state of the endless treasure for the player.</summary>
public enum EEndlessTreasureActivityTimeState
{
    None = 1,
    Countdown,
    TimeOver,

    /// <summary>The player has claimed every step.</summary>
    CompleteOver,
}

/// <summary>The endless treasure event: a chain of gifts, each of which unlocks the next.</summary>
public sealed class EndlessTreasure : TimedEvent<Activity_EndlessTreasure>
{
    public override EActivityType Type => EActivityType.EndlessTreasure;

    public override string Countdown => "ENDLESSTREASURE_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_ENDLESSTREASURE_ACTIVITY_DATA;

    /// <summary>The number of steps that the player has claimed, which is also the index of the next one.</summary>
    public static int Progress => User.GetEndlessTreasureProgress();

    public IReadOnlyList<EndlessTreasureData> Steps => Info?.config ?? [];

    public EEndlessTreasureActivityTimeState State =>
        !IsOn ? EEndlessTreasureActivityTimeState.None
        : Progress >= Steps.Count ? EEndlessTreasureActivityTimeState.CompleteOver
        : CustomTimer.instance.GetLeftTime(Countdown) > 0 ? EEndlessTreasureActivityTimeState.Countdown
        : EEndlessTreasureActivityTimeState.TimeOver;

    static UserDataManager User => UserDataManager.instance;

    /// <summary>Finds the first of the three visible steps. At the end of the chain, the visible steps no longer change.</summary>
    public static int FirstShown(int steps, int progress) => Math.Clamp(progress, 0, Math.Max(steps - 3, 0));

    /// <summary>Grants the gifts of the next step and advances the chain. Returns null if no step can be claimed.</summary>
    public EndlessTreasureData? TakeStep()
    {
        if (State != EEndlessTreasureActivityTimeState.Countdown) return null;
        EndlessTreasureData step = Steps[Progress];
        User.AddEndlessTreasureProgress(1);
        foreach (AwardBoxBaseData row in step.ClientAward) User.ChangePropCount(row.award, ERecordSundryType.None, isBroadcastMessage: true);
        MessageDispatcher.SendMessage(DispatcherName.UPDATE_ENDLESSTREASURE_REDDOT);
        return step;
    }

    /// <summary>Ends the event for a player who has finished the chain, even if it is still running for others.</summary>
    internal override void Apply(ActivityInfo? entry, bool fromServer)
    {
        if (entry is Activity_EndlessTreasure chain && chain.cycling == User.GetEndlessTreasureActivityData()?.cycling && Progress >= chain.config.Count)
            entry = null;
        base.Apply(entry, fromServer);
    }

    protected override void RunUpdated(Activity_EndlessTreasure info)
    {
        if (User.GetEndlessTreasureActivityData(info.cycling).cycling != info.cycling)
            User.SetEndlessTreasureActivityData(new UserActivityInfo_EndlessTreasure { cycling = info.cycling });
        NotifyChanged();
    }
}
