using MatchThree;

namespace Hedgerow;

/// <summary>All events that may run. The battle tells this list of its levels and names none of them.
/// A new one is a <see cref="TimedEvent{TInfo}"/> in a folder of its own, a line here,
/// and its record in src/Protocol/Events: <see cref="WinStreak"/> shows all of it.
/// Its pages begin with <see cref="TimedEvent{TInfo}.Show"/>, which closes them when their run gives way to another.
/// One that ends with an award stays until that is claimed, as <see cref="SeasonPass"/> does;
/// the server waits for it as long as its calendar says (claim_days).</summary>
public sealed class TimedEvents : SingletonBehaviour<TimedEvents>
{
    List<ActivityInfo> running = [];

    public WinStreak WinStreak { get; } = new();

    public SeasonPass SeasonPass { get; } = new();

    public MedalCup MedalCup { get; } = new();

    public LimitPack LimitPack { get; } = new();

    public NewcomerPack NewcomerPack { get; } = new();

    public TeamTreasure TeamTreasure { get; } = new();

    public EndlessTreasure EndlessTreasure { get; } = new();

    public DessertKitchen DessertKitchen { get; } = new();

    /// <summary>The collection that the player sees; first one that is over, if it has yet to show what levels have brought.</summary>
    public Collection? Collection => All.OfType<Collection>().Where(each => each.IsShown).MaxBy(each => each.NewCount);

    /// <summary>What the player would lose by leaving the level in play.</summary>
    public LevelStakes Stakes =>
        new([.. All.Select(each => each.AtStake).OfType<Stake>()], All.Select(each => each.WithinReach).FirstOrDefault(award => award is not null));

    /// <summary>What the player finds in levels now, for the event that wants it.</summary>
    public CollectionItemType Gathers => All.Select(each => each.Gathers).FirstOrDefault(item => item != CollectionItemType.None);

    /// <summary>Runs that are over, but not for the player: by the number of their event.</summary>
    internal Dictionary<string, ActivityUserData> Unsettled => All.Where(each => each.UnsettledRun is not null)
        .ToDictionary(each => $"{(int)each.Type}", each => new ActivityUserData { cycling = each.UnsettledRun!.Value });

    /// <summary>Every event, in the order in which the server's list is handed round.</summary>
    TimedEvent[] All =>
        field ??= [WinStreak, SeasonPass, MedalCup, TeamTreasure, EndlessTreasure, DessertKitchen, LimitPack, NewcomerPack, .. Collection.Kinds];

    /// <summary>Takes the list of what runs now. An empty one says nothing: every event stays as it is.</summary>
    public void Load(List<ActivityInfo> list, bool fromServer)
    {
        if (list.Count > 0)
        {
            running = list;
            foreach (TimedEvent each in All)
                World.Guard(() => each.Take(list.Find(entry => entry.event_id == (int)each.Type), fromServer), $"The event {each.Type}");
        }
        MessageDispatcher.SendMessage(DispatcherName.GET_ACTIVITY_LIST);
    }

    /// <summary>Forgets what runs: the server says of it how far the player is.</summary>
    public void Logout()
    {
        running = [];
        foreach (TimedEvent each in All) each.Leave();
    }

    /// <summary>Keeps what is known now for the next start.</summary>
    public void Keep() => MemoryHelper.SetActivityInfo(JsonHelper.SerializeObject(running));

    /// <summary>What the server says of something that runs without an event of the game; none while it does not run.</summary>
    public T? Running<T>() where T : ActivityInfo => running.OfType<T>().FirstOrDefault();

    /// <summary>The same for kinds whose class serves others too.</summary>
    public T? Running<T>(EActivityType type) where T : ActivityInfo => running.Find(entry => entry.event_id == (int)type) as T;

    /// <summary>An event that is over is not taken for a running one again.</summary>
    public void Forget(ActivityInfo entry) => running.Remove(entry);

    public void LevelStarted(EnterBattleData level) => Tell(each => each.LevelStarted(level));

    public void PiecesMatched(PiecesType type, int count)
    {
        foreach (TimedEvent each in All) each.PiecesMatched(type, count);
    }

    public void LevelWon(EnterBattleData level) => Tell(each => each.LevelWon(level));

    public void LevelLost() => Tell(each => each.LevelLost());

    protected override void Created()
    {
        base.Created();
        CommonHelper.DoubleBuffItems.Clear();
        CommonHelper.DoubleBuffItems.AddRange(All.OfType<Collection>().Concat<TimedEvent>([MedalCup, SeasonPass, TeamTreasure])
            .Select(each => new Func<(string, float)?>(() => each.Multiplied)));
    }

    /// <summary>One that fails must not cost the others a level.</summary>
    void Tell(Action<TimedEvent> news)
    {
        foreach (TimedEvent each in All) World.Guard(() => news(each), $"The event {each.Type}");
    }
}
