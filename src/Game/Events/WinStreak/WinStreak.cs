namespace Hedgerow;

/// <summary>The win streak: one, two and three levels won in a row bring as many helpers into the next level. A lost one ends it.</summary>
public sealed class WinStreak : TimedEvent<Activity_ContinueVictory>
{
    /// <summary>More wins than this bring no more helpers.</summary>
    public const int MostWins = 3;

    public override EActivityType Type => EActivityType.ContinueVictory;

    public override string Countdown => "CONTINUOUS_VICTORY_FLAG";

    public override string Message => DispatcherName.CONTINUOUS_VICTORY_ACTIVITY_UPDATE;

    /// <summary>An older run than the one that the player has joined does not count.</summary>
    public override bool IsOn => base.IsOn && CustomTimer.instance.GetLeftTime(Countdown) > 0 && MemoryHelper.GetContinuousVictoryCycle() <= Info!.cycling;

    /// <summary>Whether the player has won a level in it.</summary>
    public bool IsJoined => IsOn && MemoryHelper.GetIsJoinedContinuousVictory();

    public int Wins => MemoryHelper.GetContinuousVictoryTimes();

    /// <summary>The streak before its last change: a win adds one, a lost level takes all.</summary>
    public int WinsBefore => Wins > 0 ? Wins - 1 : MemoryHelper.GetLastContinuousVictoryTimes();

    /// <summary>Whether its page shall open by itself: to explain it, after a first win and when it is full. Levels show all other changes.</summary>
    public bool WantsToShow => IsOn && (!IsExplained || (Wins is 1 or MostWins && MemoryHelper.GetOpenContinuousVictoryWindowFlag()));

    public override Stake? AtStake => IsOn && Wins > 0 ? new Stake("icon_streak", Wins, "fly_sure") : null;

    /// <summary>Ids of the helpers that the next level starts with.</summary>
    public IReadOnlyList<string> Helpers => HelpersOf(Wins);

    /// <summary>Ids of the helpers that so many wins bring.</summary>
    public IReadOnlyList<string> HelpersOf(int wins)
    {
        if (!IsOn || wins == 0 || Info!.buff.ElementAtOrDefault(wins - 1) is not { } text) return [];
        string[] helpers = [.. text.Split('+').Select(award => award.Split('=')[0])];
        if (helpers.Length >= wins) return helpers[..wins];
        LogUtil.LogError($"A streak of {wins} wins needs {wins} helpers, but '{text}' has {helpers.Length}");
        return [];
    }

    /// <summary>The player looks at its page.</summary>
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

    protected override void Began(Activity_ContinueVictory info)
    {
        int joined = MemoryHelper.GetContinuousVictoryCycle();
        if (joined == info.cycling) return;
        // Who has reached the level since the last list has won in this run already.
        if (joined >= 0) MemoryHelper.ClearAllContinuousVictoryMemoryData();
        if (UserDataManager.instance.UserData.MaxUnlockLevelId >= info.limit_level) MemoryHelper.SetContinuousVictoryCycle(info.cycling);
    }

    /// <summary>The wins stay until the next run: a wrong clock may have said that this one is over.</summary>
    protected override void TimeOver() => Tell();
}
