using MatchThree;

namespace Hedgerow;

/// <summary>An event of the server's calendar, as the rest of the game sees it:
/// levels begin, are won and lost, and each event knows what that means to it.</summary>
public abstract class TimedEvent
{
    /// <summary>Its kind in the server's list.</summary>
    public abstract EActivityType Type { get; }

    /// <summary>The named countdown to its end, which pages and entrances follow.</summary>
    public abstract string Countdown { get; }

    /// <summary>Name of the message that something about it has changed: it begins, ends, or the player has come further.</summary>
    public abstract string Message { get; }

    /// <summary>What the player loses in it with a lost level; none where nothing is at stake.</summary>
    public virtual Stake? AtStake => null;

    /// <summary>The award that the level in play would bring in it; none where none is near.</summary>
    public virtual NearAward? WithinReach => null;

    /// <summary>What it wants the player to find in levels.</summary>
    public virtual CollectionItemType Gathers => CollectionItemType.None;

    /// <summary>What a double bonus and hard levels multiply in it: its picture and the size of that; none while it does not run.</summary>
    public virtual (string Icon, float Scale)? Multiplied => null;

    /// <summary>The run whose last award the player has yet to claim. The server keeps it in its list until then.</summary>
    internal virtual int? UnsettledRun => null;

    public virtual void LevelStarted(EnterBattleData level) { }

    /// <summary>Pieces of a colour have been matched in the level.</summary>
    public virtual void PiecesMatched(PiecesType type, int count) { }

    public virtual void LevelWon(EnterBattleData level) { }

    public virtual void LevelLost() { }

    /// <summary>The server's list has come, or the one that was kept from the last run.</summary>
    internal abstract void Take(ActivityInfo? entry, bool fromServer);

    /// <summary>Another player comes, of whom the server has yet to speak. What the record holds of a run stays there.</summary>
    internal abstract void Leave();

    protected void Tell() => MessageDispatcher.SendMessage(Message);
}

/// <summary>What all events have in common: a record while they run, a countdown to their end, and a level from which on they count.</summary>
public abstract class TimedEvent<TInfo> : TimedEvent where TInfo : ActivityInfo
{
    /// <summary>What the server says of it; none while it does not run.</summary>
    public TInfo? Info { get; private set; }

    /// <summary>Whether the event counts for this player now.</summary>
    public virtual bool IsOn => Info is not null && MemoryHelper.GetActivityOpenState(Type.ToString())
        && UserDataManager.instance.UserData.MaxUnlockLevelId >= Info.limit_level;

    /// <summary>Whether the player has read what this run is about. Nobody is invited to it twice.</summary>
    public bool IsExplained => Info is { } info && MemoryHelper.GetExplainedRun(Type) == info.cycling;

    /// <summary>Whether the run is over for the player.</summary>
    protected virtual bool IsOver => !IsOn || CustomTimer.instance.GetLeftTime(Countdown) <= 0;

    /// <summary>Whether levels that begin now count for it.</summary>
    protected virtual bool CountsLevels => false;

    /// <summary>The run for which the level in play counts; -1 for none.</summary>
    protected int RunOfLevel { get; private set; } = -1;

    /// <summary>Whether the level in play has begun in this run.</summary>
    protected bool IsLevelInTime => IsOn && Info!.cycling == RunOfLevel;

    /// <summary>Whether the event stays after its time, for an award that is claimed then.</summary>
    protected virtual bool EndsWithAward => false;

    /// <summary>The player reads it now.</summary>
    public void MarkExplained()
    {
        if (Info is { } info) MemoryHelper.SetExplainedRun(Type, info.cycling);
    }

    /// <summary>Shows in a page how long this run still lasts. Once it is over, the page says so or closes.
    /// The next run makes untrue what the page says: it closes then in any case.</summary>
    /// <param name="leave">How the page closes, if something follows it.</param>
    /// <returns>Disposing of it lets the page stay.</returns>
    public IDisposable Show(UIBase page, Countdown time, bool closesAtEnd = false, Action? leave = null)
    {
        int? run = Info?.cycling;
        leave ??= () => page.ReturnBack();
        time.Show(Countdown);
        // It had to wait for its turn until there was nothing left to show.
        if (IsOver && closesAtEnd) leave();
        return page.Hear(Message, () =>
        {
            bool isNext = Info is { } info && info.cycling != run;
            if (isNext || (IsOver && closesAtEnd)) leave();
            else if (IsOver) time.End();
        });
    }

    public override void LevelStarted(EnterBattleData level) => RunOfLevel = CountsLevels ? Info!.cycling : -1;

    public override void LevelLost() => RunOfLevel = -1;

    internal override void Take(ActivityInfo? entry, bool fromServer)
    {
        if (entry is not (null or TInfo))
            LogUtil.LogError($"{Type} comes as {entry.GetType().Name} and can't begin: {typeof(TInfo).Name} has no row in {nameof(ActivityDataConverter)}");
        long left = entry is null ? 0 : LeftTime(entry, fromServer);
        if (entry is TInfo info && (left > 0 || EndsWithAward))
        {
            bool isNext = Info?.cycling != info.cycling;
            Info = info;
            Began(info);
            CustomTimer.instance.SetTimerListener(Countdown, left, TimeOver);
            // Pages of the run before leave.
            if (isNext) Tell();
        }
        // A list from the last run may lack what the server will name in a moment.
        else if (fromServer || entry is not null)
        {
            if (Info is not null) MessageDispatcher.SendMessage(this, DispatcherName.SERVER_ACTIVITY_CLEAR, Type);
            End();
        }
    }

    internal override void Leave()
    {
        Info = null;
        CustomTimer.instance.RemoveTimer(Countdown);
    }

    /// <summary>Its countdown has run out.</summary>
    protected virtual void TimeOver() => End();

    /// <summary>It is over, or the server has taken it back. It may end twice.
    /// The player's record stays: the same run may come back, and nothing of it may be given twice.</summary>
    protected void End()
    {
        if (Info is not null) TimedEvents.instance.Forget(Info);
        Leave();
        Ended();
        Tell();
    }

    /// <summary>It runs, perhaps since long ago: looks whether the player's record belongs to this run.</summary>
    protected abstract void Began(TInfo info);

    /// <summary>Takes away what the run has left beside the player's record.</summary>
    protected virtual void Ended() { }

    /// <summary>Seconds until the end. The countdown knows better than a list from the last run, if it was kept.</summary>
    long LeftTime(ActivityInfo entry, bool fromServer) => !fromServer && CustomTimer.instance.ExistTimer(Countdown)
        ? CustomTimer.instance.GetLeftTime(Countdown)
        : Math.Max(entry.end_ts - ServerTimeManager.instance.CurrrentTimeStamp, 0);
}
