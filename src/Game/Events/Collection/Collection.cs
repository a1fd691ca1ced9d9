namespace Hedgerow;

/// <summary>What a collection wants to be found in levels: fish that are made, or red pieces that are matched.</summary>
public enum CollectionItemType { None = 0, Fish = 1, RedChess = 2 }

/// <summary>A collection: what the player finds in levels that are won counts towards its awards.</summary>
/// <param name="icon">Picture of what is collected.</param>
/// <param name="name">Key of what that is called within a sentence.</param>
public sealed class Collection(EActivityType type, CollectionItemType item, string icon, string name) : TimedEvent<Activity_CollectionBase>
{
    /// <summary>The run in which the level in play has begun; -1 for none.</summary>
    int cyclingOfLevel = -1;

    /// <summary>The two kinds; at most one of them runs.</summary>
    public static Collection[] Kinds =>
    [
        new(EActivityType.CollectionA, CollectionItemType.Fish, "sj_add_feiji", "collectactivity_007"),
        new(EActivityType.CollectionB, CollectionItemType.RedChess, "sj_qizi_red", "collectactivity_006"),
    ];

    public override EActivityType Type => type;

    public override string Countdown => $"{type}_END_COUNTDOWN";

    public override CollectionItemType Gathers => IsOn ? item : CollectionItemType.None;

    public override Stake? AtStake => FoundInLevel(isWon: false) is > 0 and int found ? new Stake(icon, found, name) : null;

    public override NearAward? WithinReach
    {
        get
        {
            int found = FoundInLevel(isWon: false), collected = User.GetCollectionCollectionCount(type), needed = 0;
            if (found == 0) return null;
            foreach (ActivityCollectionAwardConfigData stage in Info!.collection_config.collection_targets)
            {
                needed += stage.collection_count;
                if (needed > collected) return needed <= collected + found ? new NearAward(icon, stage.collection_count, stage.award, name) : null;
            }
            return null;
        }
    }

    public override (string Icon, float Scale)? Multiplied => IsOn ? (icon, 0.75f) : null;

    static UserDataManager User => UserDataManager.instance;

    public override void LevelStarted(EnterBattleData level) => cyclingOfLevel = IsOn ? Info!.cycling : -1;

    public override void LevelWon(EnterBattleData level) => User.AddCollectionCollectionAdd(FoundInLevel(isWon: true), type);

    protected override void Began(Activity_CollectionBase info)
    {
        if (User.GetCollectionActivityData(info.cycling, type).cycling != info.cycling)
            User.SetCollectionActivityData(new UserActivityInfo_CollectionBase { cycling = info.cycling, event_id = info.event_id });
    }

    protected override void Ended() => MessageDispatcher.SendMessage(DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA);

    /// <summary>A level that began in another run brings nothing.</summary>
    int FoundInLevel(bool isWon) => IsOn && Info!.cycling == cyclingOfLevel && BattleManager.instance is { } battle ? battle.GetCollectItemCount(isWon) : 0;
}
