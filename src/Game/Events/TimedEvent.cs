using MatchThree;

namespace Hedgerow;

/// <summary>An event from the server's calendar. Every event is notified when a level starts, is won or is lost,
/// and decides by itself what that means for it.</summary>
public abstract class TimedEvent
{
    /// <summary>The event's type in the server's list.</summary>
    public abstract EActivityType Type { get; }

    /// <summary>Name of the timer that runs until the event ends. Pages and home page buttons display it.</summary>
    public abstract string Countdown { get; }

    /// <summary>Name of the message that is sent when the event starts or ends, or when the player's progress in it changes.</summary>
    public abstract string Message { get; }

    /// <summary>What the player loses in the event if the level is lost, or null if nothing is at stake.</summary>
    public virtual Stake? AtStake => null;

    /// <summary>The event award that winning the current level would earn, or null if none is within reach.</summary>
    public virtual ReachableAward? WithinReach => null;

    /// <summary>The item that the player collects in levels for the event.</summary>
    public virtual CollectionItemType CollectedItem => CollectionItemType.None;

    /// <summary>Icon and icon scale of the item that the double bonus and hard levels multiply in the event, or null while the event isn't running.</summary>
    public virtual (string Icon, float Scale)? MultipliedItemIcon => null;

    /// <summary>The run whose final award the player hasn't claimed yet, or null. The server keeps that run in its list until then.</summary>
    internal virtual int? UnclaimedRun => null;

    /// <summary>Creates the data with which requests refer to a run. Events whose data on the server belongs to a group of players add the group.</summary>
    internal virtual ActivityUserData CreateRunData(int cycling) => new() { cycling = cycling };

    public virtual void LevelStarted(EnterBattleData level) { }

    /// <summary>Called when pieces of one colour have been matched in the level.</summary>
    public virtual void PiecesMatched(PiecesType type, int count) { }

    public virtual void LevelWon(EnterBattleData level) { }

    public virtual void LevelLost() { }

    /// <summary>Called after <see cref="LevelWon"/> or <see cref="LevelLost"/>.</summary>
    public virtual void LevelEnded() { }

    /// <summary>Applies the event's entry from a new list. The entry is null if the list doesn't contain the event.
    /// The list comes from the server, or from the cache of the previous session.</summary>
    internal abstract void Apply(ActivityInfo? entry, bool fromServer);

    /// <summary>Forgets the current run, such as at logout. The progress in the player's record is kept.</summary>
    internal abstract void ClearRun();

    protected void NotifyChanged() => MessageDispatcher.SendMessage(Message);
}

/// <summary>The common part of all events: the server's data while they run, a countdown to their end, and the level that players must have reached.</summary>
public abstract class TimedEvent<TInfo> : TimedEvent where TInfo : ActivityInfo
{
    /// <summary>The server's data about the current run, or null while the event isn't running.</summary>
    public TInfo? Info { get; private set; }

    /// <summary>Whether the event is running and open to this player.</summary>
    public virtual bool IsOn => Info is not null && MemoryHelper.GetActivityOpenState(Type.ToString())
        && UserDataManager.instance.UserData.MaxUnlockLevelId >= Info.limit_level;

    /// <summary>Whether the player has seen the introduction to this run, which is offered only once.</summary>
    public bool IsExplained => Info is { } info && MemoryHelper.GetExplainedRun(Type) == info.cycling;

    /// <summary>Whether the run's end is still to come, according to the server's time.</summary>
    protected bool IsRunning => ServerTimeManager.instance.CurrrentTimeStamp < Info?.end_ts;

    /// <summary>Whether the run is over for the player.</summary>
    protected virtual bool IsOver => !IsOn || CustomTimer.instance.GetLeftTime(Countdown) <= 0;

    /// <summary>Whether levels that start now count for the event.</summary>
    protected virtual bool CountsLevels => false;

    /// <summary>The run that the current level counts for, or -1 for none.</summary>
    protected int RunOfLevel { get; private set; } = -1;

    /// <summary>Whether the current level was started in the current run.</summary>
    protected bool IsLevelInTime => IsOn && Info!.cycling == RunOfLevel;

    /// <summary>Whether the event stays available after its end so that the player can claim a final award.</summary>
    protected virtual bool EndsWithAward => false;

    /// <summary>Marks the introduction to this run as seen.</summary>
    public void MarkExplained()
    {
        if (Info is { } info) MemoryHelper.SetExplainedRun(Type, info.cycling);
    }

    /// <summary>Shows the remaining time of this run in a page. When the run is over, the page shows that or closes.
    /// When the next run starts, the page always closes, because its content is out of date.</summary>
    /// <param name="leave">Closes the page in a custom way, such as to open another page afterwards.</param>
    /// <returns>A subscription. Dispose it to keep the page open.</returns>
    public IDisposable Show(UIBase page, Countdown time, bool closesAtEnd = false, Action? leave = null)
    {
        int? run = Info?.cycling;
        leave ??= () => page.ReturnBack();
        time.Show(Countdown);
        // The page was queued until after the end of the run, so there is nothing left to show.
        if (IsOver && closesAtEnd) leave();
        return page.Subscribe(Message, () =>
        {
            bool isNext = Info is { } info && info.cycling != run;
            if (isNext || (IsOver && closesAtEnd)) leave();
            else if (IsOver) time.End();
        });
    }

    public override void LevelStarted(EnterBattleData level) => RunOfLevel = CountsLevels ? Info!.cycling : -1;

    /// <summary>The level no longer counts.</summary>
    public override void LevelEnded() => RunOfLevel = -1;

    internal override void Apply(ActivityInfo? entry, bool fromServer)
    {
        if (entry is not (null or TInfo))
            LogUtil.LogError($"{Type} can't start, because its data is a {entry.GetType().Name}: add {typeof(TInfo).Name} to {nameof(ActivityDataConverter)}");
        long left = entry is null ? 0 : LeftTime(entry, fromServer);
        if (entry is TInfo info && (left > 0 || EndsWithAward))
        {
            bool isNext = Info?.cycling != info.cycling;
            Info = info;
            RunUpdated(info);
            CustomTimer.instance.SetTimerListener(Countdown, left, TimeOver);
            // Close the pages of the previous run.
            if (isNext) NotifyChanged();
        }
        // A cached list may lack events that the server is about to send, so a missing entry ends the event only if the list is new.
        else if (fromServer || entry is not null)
        {
            if (Info is not null) MessageDispatcher.SendMessage(this, DispatcherName.SERVER_ACTIVITY_CLEAR, Type);
            End();
        }
    }

    internal override void ClearRun()
    {
        Info = null;
        CustomTimer.instance.RemoveTimer(Countdown);
    }

    /// <summary>Called when the countdown has run out.</summary>
    protected virtual void TimeOver() => End();

    /// <summary>Ends the event, because its time is up or the server has withdrawn it. May be called twice for the same run.
    /// The player's record is kept: the same run may come back, and its awards must not be granted twice.</summary>
    protected void End()
    {
        if (Info is not null) TimedEvents.instance.Forget(Info);
        ClearRun();
        Ended();
        NotifyChanged();
    }

    /// <summary>Called whenever a list contains the event, even if it started long ago. Checks whether the player's record belongs to this run.</summary>
    protected abstract void RunUpdated(TInfo info);

    /// <summary>Cleans up what the run has stored outside the player's record.</summary>
    protected virtual void Ended() { }

    /// <summary>Seconds until the end. If the list comes from the cache, an existing countdown is more accurate.</summary>
    long LeftTime(ActivityInfo entry, bool fromServer) => !fromServer && CustomTimer.instance.ExistTimer(Countdown)
        ? CustomTimer.instance.GetLeftTime(Countdown)
        : Math.Max(entry.end_ts - ServerTimeManager.instance.CurrrentTimeStamp, 0);
}
