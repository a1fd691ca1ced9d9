namespace Hedgerow;

/// <summary>Leads to the endless treasure, and opens it by itself when a new one has begun.</summary>
public sealed class TreasureEntrance : HomeEntrance<Page_EndlessTreasure>
{
    static EndlessTreasure Treasure => TimedEvents.instance.EndlessTreasure;

    static bool IsRunning => Treasure.State == EEndlessTreasureActivityTimeState.Countdown;

    static bool IsUnseen => IsRunning && !UserDataManager.instance.GetEndlessTreasureIsOpenedPage();

    protected override bool IsOpen => IsRunning || Treasure.State == EEndlessTreasureActivityTimeState.CompleteOver;

    protected override string? PlateText => IsRunning ? null : "common_complete";

    /// <summary>Every step is free: as long as one is left, it waits for the player.</summary>
    protected override bool HasNews => IsRunning;

    protected override TimedEvent Event => Treasure;

    protected override IReadOnlyList<ECityActionId> Actions => [ECityActionId.ShowEndlessTreasureWindow];

    protected override IReadOnlyList<string> Heard => [DispatcherName.UPDATE_ENDLESSTREASURE_REDDOT];

    protected override void OnLoad()
    {
        if (IsUnseen) Home.OpenInTurn(ECityActionId.ShowEndlessTreasureWindow, Page, static () => IsUnseen);
    }
}
