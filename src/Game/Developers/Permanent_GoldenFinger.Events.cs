/*
 * Lists the panel's entries for timed events and carries out their changes. Event builds the
 * switches that decide which events may run, while Running, Kitchen and Season look up the event
 * objects at each use and give null if there is none to work on. Labels then fall back to 0 or
 * "off". Changes to progress pass through Change, which skips a null event and otherwise relies on
 * RunAndRefreshHome from the general entries.
 */
namespace Hedgerow;

/// <summary>The entries for events: which ones may run, and the player's progress in them.</summary>
public sealed partial class Permanent_GoldenFinger
{
    /// <summary>
    /// Created on first read and kept. TimedEvents with its TeamTreasure, and HttpWrapper, must
    /// exist by then, because SetTeamCollectTestData and RequestActivityList are bound to their
    /// objects at that moment.
    /// </summary>
    internal DeveloperEntry[] Events => field ??=
    [
        Event("Btn_ContinuousVictoryState", "Win streak", EActivityType.ContinueVictory, DispatcherName.CONTINUOUS_VICTORY_ACTIVITY_UPDATE),
        Event("Btn_MedalState", "Medal cup", EActivityType.Medal, DispatcherName.UPDATE_MEDALACTIVITY_DATA),
        Event("Btn_EndlessTreasureState", "Endless treasure", EActivityType.EndlessTreasure, DispatcherName.UPDATE_ENDLESSTREASURE_ACTIVITY_DATA),
        Event("Btn_TeamCollectionState", "Team treasure", EActivityType.TeamCollection, DispatcherName.UPDATE_TEAM_COLLECT_ACTIVITY_DATA),
        Event("Btn_CollectionState", "Fish collection", EActivityType.CollectionA, DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA),
        Event("Btn_CollectionBState", "Berry collection", EActivityType.CollectionB, DispatcherName.UPDATE_COLLECTIONACTIVITY_DATA),
        Event("Btn_SpeedRaceState", "Speed race", EActivityType.SpeedRace, DispatcherName.UPDATE_SPEEDRACEACTIVITY_DATA),
        Event("Btn_AnHourPKState", "Hour's contest", EActivityType.AnHourPK, DispatcherName.UPDATE_ANHOURPK_ACTIVITY_DATA),
        Event("Btn_EndlessModeState", "Endless mode", EActivityType.EndlessMode, DispatcherName.UPDATE_ENDLESSMODE_ACTIVITY_DATA),
        Event("Btn_BattlePassState", "Season pass", EActivityType.BattlePass, DispatcherName.UPDATE_BATTLEPASSACTIVITY_DATA),
        DeveloperEntry.Switch("Btn_KitchenState", "Dessert kitchen", () => GameConfig.Current.EnableKitchen, isOn =>
        {
            // The kitchen's switch lives in GameConfig and not among the states that Event
            // handles, so it has an entry of its own. The flag is set first, so that receivers of
            // the message find the new value.
            GameConfig.Current.EnableKitchen = isOn;
            MessageDispatcher.SendMessage(DispatcherName.UPDATE_DESSERTACTIVITY_DATA);
            HttpWrapper.instance.RequestActivityList();
        }),

        DeveloperEntry.Number("Ipt_CollectionLv", "Collection stage", () => StageNumber,
            level => Change(Running, found => found.ChangeCollectionData(Math.Max(level, 0), 0))),
        DeveloperEntry.Number("Ipt_CollectionCount", "Stage items", () => Running?.Ladder.StageAt(Running.Count).To ?? 0,
            count => Change(Running, found => found.ChangeCollectionData(StageNumber, Math.Max(count, 0)))),
        DeveloperEntry.Number("Ipt_CollectionAddCount", "Items per level", () => Running?.TestItems ?? 0, count => Running?.ChangeCollectionAddCount(count)),
        DeveloperEntry.Press("Btn_CollectionTestAddCount", "Add these items", () => Change(Running, found => found.TestCollectionComplete())),
        DeveloperEntry.Number("Ipt_BattlePassLv", "Season level", () => Level.Level,
            level => Change(Season, season => season.ChangeBattlePassData(level, 0))),
        DeveloperEntry.Number("Ipt_BattlePassCount", "Level keys", () => Level.Keys,
            keys => Change(Season, season => season.ChangeBattlePassData(Level.Level, Math.Max(keys, 0)))),
        DeveloperEntry.Number("Ipt_BattlePassAddCount", "Keys per level", () => Season?.TestKeys ?? 0, keys => Season?.ChangeBattlePassAddCount(keys)),
        DeveloperEntry.Press("Btn_BattlePassTestAddCount", "Add these keys", () => Change(Season, season => season.TestBattlePassAddCount())),
        DeveloperEntry.Switch("Btn_BattlePassPassCycling", "Second season row", () => Season?.IsBattlePassActivate ?? false, isOn => Change(Season, season =>
        {
            // On stores the current season's cycling number, off stores -1. SetEnergyRecoverMax
            // follows, so that a maximum that depends on the second row is brought up to date.
            MemoryHelper.SetBattlePassActivityPassCycling(isOn ? season.Info!.cycling : -1);
            User.SetEnergyRecoverMax();
        })),
        DeveloperEntry.Number("Ipt_TeamCollectionAddCount", "Gems per level", () => TimedEvents.instance.TeamTreasure.TestGems,
            TimedEvents.instance.TeamTreasure.SetTeamCollectTestData),
        DeveloperEntry.Number("Ipt_TeamCollectionNewCount", "New team gems", MemoryHelper.GetTeamCollectActivityGetScore,
            gems => Change(TimedEvents.instance.TeamTreasure is { Room: not null } open ? open : null, treasure => treasure.AddGems(Math.Max(gems, 0)))),
        DeveloperEntry.Number("Ipt_KitchenAddCount", "New kitchen fruit", () => Kitchen?.NewPieces ?? 0, pieces =>
            Change(Kitchen, open => open.AddPieces(
                open.Book.Foods.DistinctBy(food => food.Colour).ToDictionary(food => food.Colour, _ => Math.Max(pieces, 0))))),
        DeveloperEntry.Number("Ipt_KitchenCount", "Kitchen fruit", () => Kitchen?.Book.Foods is [var food, ..] ? Kitchen.CountOf(food.Colour) : 0,
            pieces => Change(Kitchen, open =>
            {
                // Goes through foods, not colours, so a colour that two foods share receives the
                // same number twice. Ipt_KitchenAddCount has to remove such repeats, because
                // ToDictionary throws on a second equal key.
                foreach (DessertFood food in open.Book.Foods) open.ChangeDessertItemCount(food.Colour, Math.Max(pieces, 0));
            })),
        DeveloperEntry.Press("Btn_KitchenReset", "Invite to the kitchen", () => Change(Kitchen, open => open.ResetDessertDataScore())),

        DeveloperEntry.Switch("Btn_Activity", "All events, quits", MemoryHelper.GetActivityState, SetEvents),
        DeveloperEntry.Press("Btn_RequestActivity", "Reload events", HttpWrapper.instance.RequestActivityList),
    ];

    /// <summary>
    /// Null without a collection event; the stage and item entries then show 0 and change nothing.
    /// </summary>
    static Collection? Running => TimedEvents.instance.Collection;

    /// <summary>
    /// An event object that exists but is not on counts as none, so callers only test for null.
    /// </summary>
    static DessertKitchen? Kitchen => TimedEvents.instance.DessertKitchen is { IsOn: true } kitchen ? kitchen : null;

    static SeasonPass? Season => TimedEvents.instance.SeasonPass is { IsOn: true } season ? season : null;

    /// <summary>
    /// Counts the stages whose total has been reached. With totals of 10, 25 and 50, a count of 24
    /// gives 1, and 25 gives 2. Without a collection it is 0.
    /// </summary>
    static int StageNumber => Running is { } found ? found.Ladder.Stages.Count(stage => stage.collection_count_total <= found.Count) : 0;

    /// <summary>
    /// Finds the step that belongs to the season's CurCount. Without a season that is on, the
    /// default step makes the level and its keys show as 0.
    /// </summary>
    static SeasonStep Level => Season?.Road.GetLevelDataByCount(Season.Progress.CurCount) ?? default;

    /// <summary>
    /// The state is kept under the name of the enum value, such as "Medal", so renaming a value
    /// changes the key it is looked up by.
    /// </summary>
    static DeveloperEntry Event(string name, string words, EActivityType type, string news) =>
        DeveloperEntry.Switch(name, words, () => MemoryHelper.GetActivityOpenState($"{type}"), isOn =>
        {
            // Set before the message goes out, so that receivers that ask for the state get the
            // new one.
            MemoryHelper.SetActivityOpenState($"{type}", isOn);
            MessageDispatcher.SendMessage(news);
        });

    /// <summary>Changes a running event. The home page shows the change as if it came from a level.</summary>
    static void Change<T>(T? running, Action<T> change) where T : TimedEvent
    {
        // The action receives the same object that was tested, so it needs no null check. Without
        // an event, the home page is not rebuilt either.
        if (running is not null) RunAndRefreshHome(() => change(running));
    }

    /// <summary>Switches all events on or off. The game must restart for that, because it reads the list of running events at the start.</summary>
    static void SetEvents(bool isOn)
    {
        MemoryHelper.SetActivityState(isOn);
        // Switching off also blanks the stored activity info; switching on leaves it alone.
        // Quitting comes last, once both are written.
        if (!isOn) MemoryHelper.SetActivityInfo("");
        GameManager.instance.QuitGame();
    }
}
