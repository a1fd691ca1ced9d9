using System.Reflection;
using MatchThree;

namespace Hedgerow;

/// <summary>All events. The battle only notifies this class about levels and refers to no event by name.
/// "Add an event" in DEVELOPERS.md shows how to add one.
/// <see cref="ActivityInfo.FindError"/> and <see cref="ActivityInfo.FindWarning"/> should name what an operator can get wrong in its data.
/// Its pages must call <see cref="TimedEvent{TInfo}.Show"/> first, which closes them when the next run starts.
/// An event with a final award stays until that is claimed, as <see cref="SeasonPass"/> does;
/// the server keeps it in the list for the time set in its calendar (claim_days).</summary>
[AutoCreateAfterResourcesInit(Priority = 50)]
public sealed class TimedEvents : SingletonBehaviour<TimedEvents>
{
    /// <summary>Seconds between two attempts to cache a changed list.</summary>
    const float SaveRate = 5;

    List<ActivityInfo> running = [];
    bool _isActivityDirty;
    float sinceSave;

    public WinStreak WinStreak { get; } = new();

    public SeasonPass SeasonPass { get; } = new();

    public MedalCup MedalCup { get; } = new();

    public LimitPack LimitPack { get; } = new();

    public NewcomerPack NewcomerPack { get; } = new();

    public TeamTreasure TeamTreasure { get; } = new();

    public EndlessTreasure EndlessTreasure { get; } = new();

    public DessertKitchen DessertKitchen { get; } = new();

    /// <summary>The collection to show: the one with the most new items, so that a collection that has ended can still show them.</summary>
    public Collection? Collection => All.OfType<Collection>().Where(each => each.IsShown).MaxBy(each => each.NewCount);

    /// <summary>What the player would lose by leaving the current level.</summary>
    public LevelStakes Stakes => new([.. All.Select(each => each.AtStake).OfType<Stake>()],
        All.Select(each => each.WithinReach).FirstOrDefault(award => award is not null));

    /// <summary>The item that the player collects in levels that start now, if an event needs one.</summary>
    public CollectionItemType CollectedItem => All.Select(each => each.CollectedItem).FirstOrDefault(item => item != CollectionItemType.None);

    /// <summary>Whether an item counts for an event.
    /// During a level, this may be the item of a collection that has ended, while the next one is running.</summary>
    public bool Collects(CollectionItemType item) => item != CollectionItemType.None && Array.Exists(All, each => each.CollectedItem == item);

    /// <summary>Runs whose final award the player hasn't claimed yet, by event id.</summary>
    internal Dictionary<string, ActivityUserData> UnclaimedRuns => All.Where(each => each.UnclaimedRun is not null)
        .ToDictionary(each => $"{(int)each.Type}", each => each.CreateRunData(each.UnclaimedRun!.Value));

    /// <summary>Every event, in the order in which pages show their items and awards.</summary>
    TimedEvent[] All => field ??=
        [WinStreak, .. Collection.CreateAll(), MedalCup, SeasonPass, TeamTreasure, EndlessTreasure, DessertKitchen, LimitPack, NewcomerPack];

    /// <summary>Applies the list of running events. An empty list is ignored, and every event stays as it is.</summary>
    public void LoadActivityList(List<ActivityInfo> list, bool fromServer)
    {
        if (list.Count > 0)
        {
            bool hadGift = Running<Activity_RebornGift>() is not null;
            // An error in the calendar mustn't end an event for those who are playing it, nor take their pass away: it continues with its previous data.
            running = [.. list.Select(entry => CanRun(entry) ? entry : running.Find(known => known.event_id == entry.event_id)).OfType<ActivityInfo>()];
            if (fromServer) ReportMissing();
            foreach (TimedEvent each in All)
                World.Guard(() => each.Apply(running.Find(entry => entry.event_id == (int)each.Type), fromServer), $"The event {each.Type}");
            if (hadGift != Running<Activity_RebornGift>() is not null) MessageDispatcher.SendMessage(DispatcherName.REBORN_ACTIVITY_UPDATE);
            UserDataManager.instance.OnActivityListLoaded();
        }
        MessageDispatcher.SendMessage(DispatcherName.GET_ACTIVITY_LIST);
    }

    /// <summary>Forgets the running events, because the server's data about them includes the player's progress.</summary>
    public void Logout()
    {
        running = [];
        foreach (TimedEvent each in All) each.ClearRun();
    }

    /// <summary>Marks the list as changed, so that it is cached soon.</summary>
    public void SetActivityDirty() => _isActivityDirty = true;

    /// <summary>Caches the current list for the next start.</summary>
    public void SaveActivity()
    {
        _isActivityDirty = false;
        MemoryHelper.SetActivityInfo(JsonHelper.SerializeObject(running));
    }

    /// <summary>Finds the server's data about an entry that has no <see cref="TimedEvent"/>. Returns null while it isn't running.</summary>
    public T? Running<T>() where T : ActivityInfo => running.OfType<T>().FirstOrDefault();

    /// <summary>Same as above, for entries whose class is shared by several types.</summary>
    public T? Running<T>(EActivityType type) where T : ActivityInfo => running.Find(entry => entry.event_id == (int)type) as T;

    /// <summary>Removes an event that has ended, so that it isn't treated as running again.</summary>
    public void Forget(ActivityInfo entry)
    {
        if (running.Remove(entry)) SetActivityDirty();
    }

    public void LevelStarted(EnterBattleData level) => NotifyAll(each => each.LevelStarted(level));

    public void PiecesMatched(PiecesType type, int count)
    {
        foreach (TimedEvent each in All) each.PiecesMatched(type, count);
    }

    public void LevelWon(EnterBattleData level)
    {
        NotifyAll(each => each.LevelWon(level));
        NotifyAll(static each => each.LevelEnded());
    }

    public void LevelLost()
    {
        NotifyAll(static each => each.LevelLost());
        NotifyAll(static each => each.LevelEnded());
    }

    protected override void Created()
    {
        base.Created();
        CommonHelper.DoubleBuffItems.Clear();
        CommonHelper.DoubleBuffItems.AddRange(All.Select(each => new Func<(string, float)?>(() => each.MultipliedItemIcon)));
        // The player's team can also change during a level, or while the connection is lost.
        this.Subscribe(DispatcherName.TEAM_PAGETEAM_REFERSH, TeamTreasure.FollowTeam);
        this.Subscribe(DispatcherName.SOCKET_LOGIN_SUCCESS, TeamTreasure.FollowTeam);
    }

    protected override void Update()
    {
        if ((sinceSave += World.StepTime) < SaveRate) return;
        sinceSave = 0;
        if (_isActivityDirty && running.Count > 0) SaveActivity();
    }

    /// <summary>Whether an event can run. If not, logs what the operator has to correct.</summary>
    static bool CanRun(ActivityInfo entry)
    {
        if (entry.FindError() is not { } error) return true;
        LogUtil.LogError($"{(EActivityType)entry.event_id} can't run. In the server's calendar, {error}");
        return false;
    }

    /// <summary>Logs which events the server's list doesn't contain, and which ones can't start because <see cref="All"/> lacks them.</summary>
    void ReportMissing()
    {
        foreach (PropertyInfo each in GetType().GetProperties().Where(each => each.PropertyType.IsSubclassOf(typeof(TimedEvent))))
            if (each.GetValue(this) is TimedEvent added && !All.Contains(added))
                LogUtil.LogError($"{added.Type} can't start: add {each.Name} to {nameof(TimedEvents)}.{nameof(All)}");
        string missing = string.Join(", ", All.Where(each => !running.Exists(entry => entry.event_id == (int)each.Type)).Select(each => each.Type));
        if (missing.Length > 0) LogUtil.Log($"Not in the list of events: {missing}");
    }

    /// <summary>Notifies every event. An exception in one event must not keep the others from counting the level.</summary>
    void NotifyAll(Action<TimedEvent> news)
    {
        foreach (TimedEvent each in All) World.Guard(() => news(each), $"The event {each.Type}");
    }
}
