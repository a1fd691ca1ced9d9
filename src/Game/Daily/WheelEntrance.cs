namespace Hedgerow;

/// <summary>Leads to the lucky wheel while it has turns left. After the last one it says good-bye for today.</summary>
public sealed class WheelEntrance : DailyEntrance<Page_Wheel>
{
    const float LastLookTime = 3;

    bool isLastLook;

    static bool CanTurn => HttpWrapper.instance.IsCanShowWheel();

    static bool IsLastLookDue => TimedEvents.instance.Running<Activity_Wheel>() is { } wheel
        && UserDataManager.instance.UserData.WheelData is { isOpenLast: false } today && today.TurnCount >= wheel.day_max_count;

    /// <summary>Whether it opens by itself. That of another day would close at once, when the server has said what day it is.</summary>
    static bool IsShownToday => CanTurn && !MemoryHelper.GetWheelFirstOpen()
        && UserDataManager.instance.UserData.WheelData.Day == ServerTimeManager.instance.Today;

    protected override bool IsOpen => IsUnlocked && (CanTurn || isLastLook || IsLastLookDue);

    protected override bool HasNews => CanTurn && AdsSDKManager.instance.IsPreloadRewardAds();

    protected override IReadOnlyList<string> Heard =>
        [DispatcherName.GET_WHEEL_INFO, DispatcherName.REWARD_ADS_PLAYEDCOMPLETE, DispatcherName.PRELOAD_REWARD_ADS_SUCCESS];

    protected override void OnLoad()
    {
        if (isLastLook) return;
        if (!CanTurn)
        {
            isLastLook = true;
            UserDataManager.instance.SetWheelOpenLast();
            Delay(LastLookTime, () =>
            {
                isLastLook = false;
                Load();
            });
        }
        else if (IsShownToday) Home.OpenInTurn(ECityActionId.ShowWheel, nameof(Page_Wheel), static () => IsShownToday);
    }
}
