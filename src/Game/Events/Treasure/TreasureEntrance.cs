namespace Hedgerow;

/// <summary>The home page button of the endless treasure. Opens the page by itself when a new run has started.</summary>
public sealed class TreasureEntrance : HomeEntrance<Page_EndlessTreasure>
{
    static EndlessTreasure Treasure => TimedEvents.instance.EndlessTreasure;

    static bool IsRunning => Treasure.State == EEndlessTreasureActivityTimeState.Countdown;

    static bool IsUnseen => IsRunning && !UserDataManager.instance.GetEndlessTreasureIsOpenedPage();

    protected override bool IsOpen => IsRunning || Treasure.State == EEndlessTreasureActivityTimeState.CompleteOver;

    protected override string? PlateText => IsRunning ? null : "common_complete";

    /// <summary>Whether a step is left, because every step is free and can be claimed right away.</summary>
    protected override bool HasNews => IsRunning;

    protected override TimedEvent Event => Treasure;

    protected override IReadOnlyList<string> UpdateMessages => [DispatcherName.UPDATE_ENDLESSTREASURE_REDDOT];

    protected override void OnLoad()
    {
        if (IsUnseen) OpenInTurn(ECityActionId.ShowEndlessTreasureWindow, Page, static () => IsUnseen);
    }
}
