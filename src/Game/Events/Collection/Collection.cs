namespace Hedgerow;

/// <summary>What a collection wants to be found in levels: fish that are made, or red pieces that are matched.</summary>
public enum CollectionItemType { None = 0, Fish = 1, RedChess = 2 }

/// <summary>How far a collection is, and the player in it.</summary>
public enum ECollectionActivityTimeState
{
    None = 0,

    /// <summary>It runs, and the player has found nothing yet.</summary>
    NoJoin = 1,
    Join = 2,

    /// <summary>Its time is over.</summary>
    Finish = 3,

    /// <summary>All its awards are the player's.</summary>
    Claimed = 4,
}

/// <summary>What a collection looks like, and what is said of it.</summary>
/// <param name="Icon">One of the things that are collected.</param>
/// <param name="Colour">End of the names of its pictures.</param>
/// <param name="Name">Key of what the things are called within a sentence;
/// the other keys are its title, its invitation and what a stage that is still closed says.</param>
public sealed record CollectionLook(string Icon, string Colour, string Name, string Title, string Invitation, string Closed);

/// <summary>A collection: what the player finds in levels that are won fills stage after stage, and each gives its award.</summary>
public sealed class Collection(EActivityType type, CollectionItemType item, CollectionLook look) : TimedEvent<Activity_CollectionBase>
{
    /// <summary>The two kinds; at most one of them runs.</summary>
    public static Collection[] Kinds =>
    [
        new(EActivityType.CollectionA, CollectionItemType.Fish,
            new("sj_add_feiji", "purple", "collectactivity_007", "collect_title_fish", "collectactivity_004", "collectactivity_001")),
        new(EActivityType.CollectionB, CollectionItemType.RedChess,
            new("sj_qizi_red", "red", "collectactivity_006", "collect_title_berry", "collectactivity_008", "collectactivity_009")),
    ];

    public override EActivityType Type => type;

    public override string Countdown => $"{type}_END_COUNTDOWN";

    public override string Message => DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA;

    public CollectionLook Look => look;

    public CollectionLadder Ladder { get; private set; } = new([]);

    /// <summary>Things that the home page has counted, and those that levels have brought since.</summary>
    public int Count => User.GetCollectionCollectionCount(type);

    public int NewCount => User.GetCollectionCollectionAdd(type);

    public ECollectionActivityTimeState State =>
        !IsOn || Ladder.Length == 0 ? ECollectionActivityTimeState.None
        : CustomTimer.instance.GetLeftTime(Countdown) <= 0 ? ECollectionActivityTimeState.Finish
        : Count >= Ladder.Length ? ECollectionActivityTimeState.Claimed
        : Count + NewCount > 0 ? ECollectionActivityTimeState.Join : ECollectionActivityTimeState.NoJoin;

    /// <summary>Where what levels have brought will go.</summary>
    public IEnumerable<CollectionStep> NewSteps => Steps(User.IsDuringInfiniteDoubleBuff());

    /// <summary>Whether the home page has a place for it: also after its end, as long as it has yet to show what levels have brought.</summary>
    public bool IsShown => CountsLevels || (State != ECollectionActivityTimeState.None && NewCount > 0);

    public override CollectionItemType Gathers => CountsLevels || IsLevelInTime ? item : CollectionItemType.None;

    public override Stake? AtStake => FoundInLevel(isWon: false) is > 0 and int found ? new Stake(look.Icon, found, look.Name) : null;

    public override NearAward? WithinReach =>
        FoundInLevel(isWon: false) is > 0 and int found
            && Ladder.Steps(Count + NewCount, Count + NewCount + found).FirstOrDefault() is { Stage: { } stage, IsFull: true }
            ? new NearAward(look.Icon, stage.collection_count, stage.award, look.Name) : null;

    public override (string Icon, float Scale)? Multiplied => CountsLevels ? (look.Icon, 0.75f) : null;

    internal override int? UnsettledRun =>
        User.GetCollectionActivityData(type) is { cycling: > 0 } record
            && (record.CollectionAdd > 0 || record.cycling == RunOfLevel) ? record.cycling : null;

    protected override bool EndsWithAward => UnsettledRun is not null;

    static UserDataManager User => UserDataManager.instance;

    protected override bool CountsLevels => State is ECollectionActivityTimeState.NoJoin or ECollectionActivityTimeState.Join;

    /// <summary>A level that began in time counts, even if the collection has ended meanwhile.</summary>
    public override void LevelWon(EnterBattleData level)
    {
        User.AddCollectionCollectionAdd(FoundInLevel(isWon: true), type);
        LevelLost();
    }

    public override void LevelLost()
    {
        base.LevelLost();
        EndIfSettled();
    }

    /// <summary>The home page shows what levels have brought; a double bonus brings it once more.
    /// The awards of all stages that this fills are the player's at once.</summary>
    public List<CollectionStep> TakeGain(bool isDoubled)
    {
        List<CollectionStep> steps = [.. Steps(isDoubled)];
        User.SetCollectionCollectionCount(CountWith(isDoubled), type);
        User.SetCollectionCollectionAdd(0, type);
        List<Award> awards = [.. steps.Where(step => step.IsFull).SelectMany(step => CommonHelper.ConvertAwards(step.Stage.award))];
        if (awards.Count > 0) User.ChangePropCount(awards, ERecordSundryType.来源_收集活动_进度奖励, isBroadcastMessage: false);
        EndIfSettled();
        return steps;
    }

    protected override void Began(Activity_CollectionBase info)
    {
        Ladder = new CollectionLadder(info.collection_config.collection_targets);
        if (User.GetCollectionActivityData(info.cycling, type).cycling != info.cycling)
            User.SetCollectionActivityData(new UserActivityInfo_CollectionBase { cycling = info.cycling, event_id = info.event_id });
        Tell();
    }

    protected override void TimeOver()
    {
        EndIfSettled();
        Tell();
    }

    /// <summary>All things, with those that levels have brought.</summary>
    int CountWith(bool isDoubled) => Count + NewCount * (isDoubled ? 2 : 1);

    IEnumerable<CollectionStep> Steps(bool isDoubled) => Ladder.Steps(Count, CountWith(isDoubled));

    /// <summary>What levels have found is shown and paid first. Then the next collection may begin.</summary>
    void EndIfSettled()
    {
        if (State != ECollectionActivityTimeState.Finish || UnsettledRun is not null) return;
        End();
        HttpWrapper.instance?.RequestActivityList();
    }

    /// <summary>A level that began in another run brings nothing.</summary>
    int FoundInLevel(bool isWon) => IsLevelInTime && BattleManager.instance is { } battle ? battle.GetCollectItemCount(isWon) : 0;
}
