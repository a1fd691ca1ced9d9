namespace Hedgerow;

/// <summary>How far the endless treasure is for the player.</summary>
public enum EEndlessTreasureActivityTimeState
{
    None = 1,
    Countdown,
    TimeOver,

    /// <summary>The player has taken every step.</summary>
    CompleteOver,
}

/// <summary>The endless treasure: a chain of gifts, each of which frees the next.</summary>
public sealed class EndlessTreasure : TimedEvent<Activity_EndlessTreasure>
{
    public override EActivityType Type => EActivityType.EndlessTreasure;

    public override string Countdown => "ENDLESSTREASURE_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_ENDLESSTREASURE_ACTIVITY_DATA;

    /// <summary>The steps that the player has taken; the next one has this number.</summary>
    public static int Progress => User.GetEndlessTreasureProgress();

    public IReadOnlyList<EndlessTreasureData> Steps => Info?.config ?? [];

    public EEndlessTreasureActivityTimeState State =>
        !IsOn ? EEndlessTreasureActivityTimeState.None
        : Progress >= Steps.Count ? EEndlessTreasureActivityTimeState.CompleteOver
        : CustomTimer.instance.GetLeftTime(Countdown) > 0 ? EEndlessTreasureActivityTimeState.Countdown
        : EEndlessTreasureActivityTimeState.TimeOver;

    static UserDataManager User => UserDataManager.instance;

    /// <summary>The first of the three steps that the player sees. At the chain's end they stand still.</summary>
    public static int FirstShown(int steps, int progress) => Math.Clamp(progress, 0, Math.Max(steps - 3, 0));

    /// <summary>Gives the player the next step, and goes on to the one after it. None if there is none to take.</summary>
    public EndlessTreasureData? TakeStep()
    {
        if (State != EEndlessTreasureActivityTimeState.Countdown) return null;
        EndlessTreasureData step = Steps[Progress];
        User.AddEndlessTreasureProgress(1);
        foreach (AwardBoxBaseData row in step.ClientAward) User.ChangePropCount(row.award, ERecordSundryType.None, isBroadcastMessage: true);
        MessageDispatcher.SendMessage(DispatcherName.UPDATE_ENDLESSTREASURE_REDDOT);
        return step;
    }

    /// <summary>A chain that the player has finished is over, however long it still runs for others.
    /// One with steps for sale never begins: all of them are gifts here.</summary>
    internal override void Take(ActivityInfo? entry, bool fromServer)
    {
        if (entry is Activity_EndlessTreasure chain)
        {
            bool isFree = chain.config.TrueForAll(step => step.iap_name.Length == 0);
            if (!isFree) LogUtil.LogError($"Run {chain.cycling} of the endless treasure wants to sell a step: take iap_name out of the server's calendar");
            if (!isFree || (chain.cycling == User.GetEndlessTreasureActivityData()?.cycling && Progress >= chain.config.Count)) entry = null;
        }
        base.Take(entry, fromServer);
    }

    protected override void Began(Activity_EndlessTreasure info)
    {
        if (User.GetEndlessTreasureActivityData(info.cycling).cycling != info.cycling)
            User.SetEndlessTreasureActivityData(new UserActivityInfo_EndlessTreasure { cycling = info.cycling });
        Tell();
    }
}
