namespace Hedgerow;

/// <summary>Events: which may run, and how far the player is in them.</summary>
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
        DeveloperEntry.Number("Ipt_CollectionAddCount", "Found in levels", () => Running?.NewCount ?? 0,
            count => Change(Running, found => User.SetCollectionCollectionAdd(Math.Max(count, 0), found.Type))),
        DeveloperEntry.Number("Ipt_BattlePassCount", "Season keys",
            () => Season?.Progress.CurCount ?? 0, keys => Change(Season, _ => SetKeys(Math.Max(keys, 0)))),
        DeveloperEntry.Number("Ipt_BattlePassAddCount", "New keys", () => Season is { Progress: var keys } ? keys.CurCount - keys.HomeCount : 0,
            keys => Change(Season, _ => User.AddBattlePassActivityCount(Math.Max(keys, 0)))),
        DeveloperEntry.Number("Ipt_TeamCollectionAddCount", "New team gems", MemoryHelper.GetTeamCollectActivityGetScore,
            gems => Change(TimedEvents.instance.TeamTreasure is { Room: not null } open ? open : null, treasure => treasure.Find(Math.Max(gems, 0)))),
        DeveloperEntry.Number("Ipt_KitchenAddCount", "New for desserts", () => Kitchen?.NewPieces ?? 0, pieces =>
            Change(Kitchen, open => open.Find(open.Book.Foods.DistinctBy(food => food.Colour).ToDictionary(food => food.Colour, _ => Math.Max(pieces, 0))))),

        DeveloperEntry.Switch("Btn_Activity", "All events, quits", MemoryHelper.GetActivityState, SetEvents),
        DeveloperEntry.Press("Btn_RequestActivity", "Ask the server again", HttpWrapper.instance.RequestActivityList),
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

    /// <summary>Changes an event that runs. The home page shows it as it shows what a level has brought.</summary>
    static void Change<T>(T? running, Action<T> change) where T : TimedEvent
    {
        if (running is not null) AtHome(() => change(running));
    }

    /// <summary>As if the player had seen all of them come.</summary>
    static void SetKeys(int keys)
    {
        User.SetBattlePassActivityCount(keys);
        Season!.Progress.HomeCount = keys;
    }

    /// <summary>Those that run are known from the last start on.</summary>
    static void SetEvents(bool isOn)
    {
        MemoryHelper.SetActivityState(isOn);
        if (!isOn) MemoryHelper.SetActivityInfo("");
        GameManager.instance.QuitGame();
    }
}
