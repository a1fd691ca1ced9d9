namespace Hedgerow;

/// <summary>What the player collects in levels: fish that are created, or red pieces that are matched.</summary>
public enum CollectionItemType { None = 0, Fish = 1, RedChess = 2 }

/// <summary>The state of a collection and of the player's participation.</summary>
public enum ECollectionActivityTimeState
{
    None = 0,

    /// <summary>The collection is running, but the player hasn't collected anything yet.</summary>
    NoJoin = 1,
    Join = 2,

    /// <summary>The collection has ended.</summary>
    Finish = 3,

    /// <summary>The player has received all awards.</summary>
    Claimed = 4,
}

/// <summary>The images and texts of a collection.</summary>
/// <param name="Icon">Image of a single collected item.</param>
/// <param name="Colour">Suffix of the names of its images.</param>
/// <param name="Name">Localisation key of the items' name as used within a sentence.
/// The other keys are the collection's title, its invitation, and the text for a stage that is still locked.</param>
public sealed record CollectionLook(string Icon, string Colour, string Name, string Title, string Invitation, string Closed);

/// <summary>A collection event. Items collected in won levels fill one stage after another, and each full stage gives its award.</summary>
/// <param name="rival">The collection that takes precedence if the calendar contains both at the same time.</param>
public sealed class Collection(EActivityType type, CollectionItemType item, CollectionLook look, Collection? rival = null)
    : TimedEvent<Activity_CollectionBase>
{
    /// <summary>Creates the two collections, of which at most one is running.</summary>
    public static Collection[] CreateAll()
    {
        Collection fish = new(EActivityType.CollectionA, CollectionItemType.Fish,
            new("sj_add_feiji", "purple", "collectactivity_007", "collect_title_fish", "collectactivity_004", "collectactivity_001"));
        Collection berries = new(EActivityType.CollectionB, CollectionItemType.RedChess,
            new("sj_qizi_red", "red", "collectactivity_006", "collect_title_berry", "collectactivity_008", "collectactivity_009"), rival: fish);
        return [fish, berries];
    }

    public override EActivityType Type => type;

    public override string Countdown => $"{type}_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA;

    public CollectionLook Look => look;

    public CollectionLadder Ladder { get; private set; } = new([]);

    /// <summary>The number of items that the home page has already counted, and of new ones won since then.</summary>
    public int Count => User.GetCollectionCollectionCount(type);

    public int NewCount => User.GetCollectionCollectionAdd(type);

    public ECollectionActivityTimeState State =>
        !IsOn || Ladder.Length == 0 ? ECollectionActivityTimeState.None
        : CustomTimer.instance.GetLeftTime(Countdown) <= 0 ? ECollectionActivityTimeState.Finish
        : Count >= Ladder.Length ? ECollectionActivityTimeState.Claimed
        : Count + NewCount > 0 ? ECollectionActivityTimeState.Join : ECollectionActivityTimeState.NoJoin;

    /// <summary>The number of items that each level earns during a test, or 0.</summary>
    public int TestItems { get; private set; }

    /// <summary>The stages that the new items will fill.</summary>
    public IEnumerable<CollectionStep> NewSteps => Steps(User.IsDuringInfiniteDoubleBuff());

    /// <summary>Whether the home page shows the collection. After its end, it stays until all new items have been shown.</summary>
    public bool IsShown => CountsLevels || (State != ECollectionActivityTimeState.None && NewCount > 0);

    public override CollectionItemType CollectedItem => CountsLevels || IsLevelInTime ? item : CollectionItemType.None;

    public override Stake? AtStake => FoundInLevel(isWon: false) is > 0 and int found ? new Stake(look.Icon, found, look.Name) : null;

    public override ReachableAward? WithinReach =>
        FoundInLevel(isWon: false) is > 0 and int found
            && Ladder.Steps(Count + NewCount, Count + NewCount + found).FirstOrDefault() is { Stage: { } stage, IsFull: true }
            ? new ReachableAward(look.Icon, stage.collection_count, stage, look.Name) : null;

    public override (string Icon, float Scale)? MultipliedItemIcon => CountsLevels ? (look.Icon, 0.75f) : null;

    internal override int? UnclaimedRun =>
        User.GetCollectionActivityData(type) is { cycling: > 0 } record
            && (record.CollectionAdd > 0 || record.cycling == RunOfLevel) ? record.cycling : null;

    protected override bool EndsWithAward => UnclaimedRun is not null;

    static UserDataManager User => UserDataManager.instance;

    protected override bool CountsLevels => State is ECollectionActivityTimeState.NoJoin or ECollectionActivityTimeState.Join;

    /// <summary>A level started during the collection counts, even if the collection has ended in the meantime.</summary>
    public override void LevelWon(EnterBattleData level) =>
        User.AddCollectionCollectionAdd(TestItems > 0 && IsLevelInTime ? TestItems : FoundInLevel(isWon: true), type);

    public override void LevelEnded()
    {
        base.LevelEnded();
        EndIfSettled();
    }

    /// <summary>Marks new items as shown by the home page, and returns the stages that they fill. A double bonus adds them once more.
    /// The awards of all stages that become full are granted immediately.</summary>
    public List<CollectionStep> TakeGain(bool isDoubled)
    {
        List<CollectionStep> steps = [.. Steps(isDoubled)];
        User.SetCollectionCollectionCount(CountWith(isDoubled), type);
        User.SetCollectionCollectionAdd(0, type);
        string awards = string.Join('+', steps.Where(step => step.IsFull).Select(step => step.Stage.award));
        if (awards.Length > 0) User.ChangePropCount(awards, ERecordSundryType.来源_收集活动_进度奖励, isBroadcastMessage: false);
        EndIfSettled();
        return steps;
    }

    /// <summary>Sets the number of items that each level earns, for developers. 0 restores the number found in the level.</summary>
    public void ChangeCollectionAddCount(int count) => TestItems = Math.Max(count, 0);

    /// <summary>Adds the items of <see cref="ChangeCollectionAddCount"/> once.</summary>
    public void TestCollectionComplete()
    {
        if (TestItems > 0) User.AddCollectionCollectionAdd(TestItems, type);
    }

    /// <summary>Moves the player to a stage, for developers.</summary>
    /// <param name="lv">Zero-based index of the stage.</param>
    /// <param name="count">The number of items collected for that stage.</param>
    public void ChangeCollectionData(int lv, int count)
    {
        if (State is ECollectionActivityTimeState.None or ECollectionActivityTimeState.Finish)
            LogUtil.LogWarning($"The collection can't be changed in the state {State}");
        else if (lv < 0 || lv >= Ladder.Stages.Count)
            LogUtil.LogWarning($"The collection has no stage {lv}: the last one is {Ladder.Stages.Count - 1}");
        else if (count < 0 || count >= Ladder.Stages[lv].collection_count)
            LogUtil.LogWarning($"Stage {lv} of the collection is complete with {Ladder.Stages[lv].collection_count} items, so it can't have {count}");
        else
        {
            User.SetCollectionCollectionCount(count + (lv > 0 ? Ladder.Stages[lv - 1].collection_count_total : 0), type);
            User.SetCollectionCollectionAdd(0, type);
            NotifyChanged();
        }
    }

    /// <summary>Treats the collection as ended while its rival is running. Items that the player has already found still count.</summary>
    internal override void Apply(ActivityInfo? entry, bool fromServer)
    {
        if (entry is not null && rival is { IsRunning: true }) entry.end_ts = Math.Min(entry.end_ts, ServerTimeManager.instance.CurrrentTimeStamp);
        base.Apply(entry, fromServer);
    }

    protected override void RunUpdated(Activity_CollectionBase info)
    {
        Ladder = new CollectionLadder(info.collection_config.collection_targets);
        info.collection_config.TargetType = (int)item;
        if (User.GetCollectionActivityData(info.cycling, type).cycling != info.cycling)
            User.SetCollectionActivityData(new UserActivityInfo_CollectionBase { cycling = info.cycling, event_id = info.event_id });
        NotifyChanged();
    }

    protected override void TimeOver()
    {
        EndIfSettled();
        NotifyChanged();
    }

    /// <summary>Returns the total number of items, including the new ones.</summary>
    int CountWith(bool isDoubled) => Count + NewCount * (isDoubled ? 2 : 1);

    IEnumerable<CollectionStep> Steps(bool isDoubled) => Ladder.Steps(Count, CountWith(isDoubled));

    /// <summary>Closes a collection that has ended, once all new items have been shown and their awards granted. The next one can then start.</summary>
    void EndIfSettled()
    {
        if (State != ECollectionActivityTimeState.Finish || UnclaimedRun is not null) return;
        End();
        HttpWrapper.instance?.RequestActivityList();
    }

    /// <summary>Returns the number of items collected in the current level, or 0 if it was started in another run.</summary>
    int FoundInLevel(bool isWon) => IsLevelInTime && BattleManager.instance is { } battle ? battle.GetCollectItemCount(isWon) : 0;
}
