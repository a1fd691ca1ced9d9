namespace Hedgerow;

/// <summary>The entries for events: which ones may run, and the player's progress in them.</summary>
public sealed partial class Permanent_GoldenFinger
{
    internal DeveloperEntry[] Events => field ??=
    [
        Event("Btn_ContinuousVictoryState", "Win streak", EActivityType.ContinueVictory, DispatcherName.CONTINUOUS_VICTORY_ACTIVITY_UPDATE),
        Event("Btn_MedalState", "Medal cup", EActivityType.Medal, DispatcherName.UPDATE_MEDALACTIVITY_DATA),
        Event("Btn_EndlessTreasureState", "Endless treasure", EActivityType.EndlessTreasure, DispatcherName.UPDATE_ENDLESSTREASURE_ACTIVITY_DATA),
        Event("Btn_TeamCollectionState", "Team treasure", EActivityType.TeamCollection, DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA),
        Event("Btn_CollectionState", "Fish collection", EActivityType.CollectionA, DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA),
        Event("Btn_CollectionBState", "Berry collection", EActivityType.CollectionB, DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA),
        Event("Btn_BattlePassState", "Season pass", EActivityType.BattlePass, DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA),
        DeveloperEntry.Switch("Btn_KitchenState", "Dessert kitchen", () => GameConfig.Current.EnableKitchen, isOn =>
        {
            GameConfig.Current.EnableKitchen = isOn;
            MessageDispatcher.SendMessage(DispatcherName.UPDATE_DESSERTACTIVITY_DATA);
            HttpWrapper.instance.RequestActivityList();
        }),

        DeveloperEntry.Number("Ipt_CollectionCount", "Collected", () => Running?.Count ?? 0,
            count => Change(Running, found => User.SetCollectionCollectionCount(Math.Max(count, 0), found.Type))),
        DeveloperEntry.Number("Ipt_CollectionAddCount", "New collected items", () => Running?.NewCount ?? 0,
            count => Change(Running, found => User.SetCollectionCollectionAdd(Math.Max(count, 0), found.Type))),
        DeveloperEntry.Number("Ipt_BattlePassCount", "Season keys",
            () => Season?.Progress.CurCount ?? 0, keys => Change(Season, _ => SetKeys(Math.Max(keys, 0)))),
        DeveloperEntry.Number("Ipt_BattlePassAddCount", "New keys", () => Season is { Progress: var keys } ? keys.CurCount - keys.HomeCount : 0,
            keys => Change(Season, _ => User.AddBattlePassActivityCount(Math.Max(keys, 0)))),
        DeveloperEntry.Number("Ipt_TeamCollectionAddCount", "New team gems", MemoryHelper.GetTeamCollectActivityGetScore,
            gems => Change(TimedEvents.instance.TeamTreasure is { Room: not null } open ? open : null, treasure => treasure.AddGems(Math.Max(gems, 0)))),
        DeveloperEntry.Number("Ipt_KitchenAddCount", "New dessert pieces", () => Kitchen?.NewPieces ?? 0, pieces =>
            Change(Kitchen, open => open.AddPieces(
                open.Book.Foods.DistinctBy(food => food.Colour).ToDictionary(food => food.Colour, _ => Math.Max(pieces, 0))))),

        DeveloperEntry.Switch("Btn_Activity", "All events, quits", MemoryHelper.GetActivityState, SetEvents),
        DeveloperEntry.Press("Btn_RequestActivity", "Reload events", HttpWrapper.instance.RequestActivityList),
    ];

    static Collection? Running => TimedEvents.instance.Collection;

    static DessertKitchen? Kitchen => TimedEvents.instance.DessertKitchen is { IsOn: true } kitchen ? kitchen : null;

    static SeasonPass? Season => TimedEvents.instance.SeasonPass is { IsOn: true } season ? season : null;

    static DeveloperEntry Event(string name, string words, EActivityType type, string news) =>
        DeveloperEntry.Switch(name, words, () => MemoryHelper.GetActivityOpenState($"{type}"), isOn =>
        {
            MemoryHelper.SetActivityOpenState($"{type}", isOn);
            MessageDispatcher.SendMessage(news);
        });

    /// <summary>Changes a running event. The home page shows the change as if it came from a level.</summary>
    static void Change<T>(T? running, Action<T> change) where T : TimedEvent
    {
        if (running is not null) RunAndRefreshHome(() => change(running));
    }

    /// <summary>Sets the number of season keys without an animation on the home page.</summary>
    static void SetKeys(int keys)
    {
        User.SetBattlePassActivityCount(keys);
        Season!.Progress.HomeCount = keys;
    }

    /// <summary>Switches all events on or off. The game must restart for that, because it reads the list of running events at the start.</summary>
    static void SetEvents(bool isOn)
    {
        MemoryHelper.SetActivityState(isOn);
        if (!isOn) MemoryHelper.SetActivityInfo("");
        GameManager.instance.QuitGame();
    }
}
