namespace Hedgerow;

/// <summary>The win streak event. One, two or three consecutive wins add as many props to the next level. A lost level ends the streak.</summary>
public sealed class WinStreak : TimedEvent<Activity_ContinueVictory>
{
    /// <summary>The longest streak that counts. Further wins add no more props.</summary>
    public const int MaxWins = 3;

    public override EActivityType Type => EActivityType.ContinueVictory;

    public override string Countdown => "CONTINUOUS_VICTORY_FLAG";

    public override string Message => DispatcherName.CONTINUOUS_VICTORY_ACTIVITY_UPDATE;

    /// <summary>A run older than the one that the player has joined doesn't count.</summary>
    public override bool IsOn => base.IsOn && CustomTimer.instance.GetLeftTime(Countdown) > 0 && MemoryHelper.GetContinuousVictoryCycle() <= Info!.cycling;

    /// <summary>Whether the player has won a level during the event.</summary>
    public bool IsJoined => IsOn && MemoryHelper.GetIsJoinedContinuousVictory();

    public int Wins => MemoryHelper.GetContinuousVictoryTimes();

    /// <summary>The streak before its last change. A win adds one, and a lost level resets the streak.</summary>
    public int WinsBefore => Wins > 0 ? Wins - 1 : MemoryHelper.GetLastContinuousVictoryTimes();

    /// <summary>Whether the event's page should open by itself: as an introduction, after the first win and when the streak is full.
    /// Other changes are shown only before and after levels.</summary>
    public bool ShouldOpen => IsOn && (!IsExplained || (Wins is 1 or MaxWins && MemoryHelper.GetOpenContinuousVictoryWindowFlag()));

    public override Stake? AtStake => IsOn && Wins > 0 ? new Stake("icon_streak", Wins, "fly_sure") : null;

    /// <summary>Returns the IDs of the props that the next level starts with.</summary>
    public IReadOnlyList<string> GetContinuousVictoryAwardProp() => PropsOf(Wins);

    /// <summary>Returns the IDs of the props for a given number of wins.</summary>
    public IReadOnlyList<string> PropsOf(int wins)
    {
        if (!IsOn || wins == 0) return [];
        string text = Info!.buff.ElementAtOrDefault(wins - 1) ?? "";
        string[] props = [.. text.Split('+', StringSplitOptions.RemoveEmptyEntries).Select(award => award.Split('=')[0])];
        if (props.Length >= wins) return props[..wins];
        LogUtil.LogError($"A streak of {wins} wins needs {wins} props, but '{text}' has {props.Length}");
        return [];
    }

    /// <summary>Marks the introduction and the latest change of the streak as seen.</summary>
    public void MarkSeen()
    {
        MarkExplained();
        MemoryHelper.SetOpenContinuousVictoryWindowFlag(false);
    }

    public override void LevelWon(EnterBattleData level)
    {
        if (!IsOn) return;
        MemoryHelper.SetContinuousVictoryTimes(Wins + 1, checkTriggerCityEvent: true);
        MemoryHelper.SetIsJoinedContinuousVictory(true);
    }

    public override void LevelLost() => MemoryHelper.SetContinuousVictoryTimes(0, checkTriggerCityEvent: true);

    protected override void RunUpdated(Activity_ContinueVictory info)
    {
        int joined = MemoryHelper.GetContinuousVictoryCycle();
        if (joined == info.cycling) return;
        // If no run is stored yet, the player reached the required level after the last list, so existing wins belong to this run.
        if (joined >= 0) ChangeRun(joined, info.cycling);
        if (UserDataManager.instance.UserData.MaxUnlockLevelId >= info.limit_level) MemoryHelper.SetContinuousVictoryCycle(info.cycling);
    }

    /// <summary>Replaces the streak with that of another run. A new run starts without wins.
    /// If an earlier run comes back, such as after a period with a wrong clock, its streak continues.</summary>
    void ChangeRun(int from, int to)
    {
        UserDataManager user = UserDataManager.instance;
        user.SetUserActivityInfo(Type, new UserActivityInfo_ContinueVictory { cycling = from, Wins = Wins });
        // Restores the record of that run instead if there is one.
        user.SetUserActivityInfo(Type, new UserActivityInfo_ContinueVictory { cycling = to });
        int wins = user.GetUserActivityInfo(Type) is UserActivityInfo_ContinueVictory run ? run.Wins : 0;
        MemoryHelper.ClearAllContinuousVictoryMemoryData();
        MemoryHelper.SetContinuousVictoryTimes(wins, checkTriggerCityEvent: false);
        MemoryHelper.SetIsJoinedContinuousVictory(wins > 0);
    }

    /// <summary>Keeps the wins until the next run, because a wrong clock may have ended this one too early.</summary>
    protected override void TimeOver() => NotifyChanged();
}
