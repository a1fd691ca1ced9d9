namespace Hedgerow;

/// <summary>The home page button of the lucky wheel, shown while turns are left. After the last turn, it stays for a few more seconds.</summary>
public sealed class WheelEntrance : DailyEntrance<Page_Wheel>
{
    const float LastLookTime = 3;

    bool isLastLook;

    static bool CanTurn => HttpWrapper.instance.IsCanShowWheel();

    static bool IsLastLookDue => TimedEvents.instance.Running<Activity_Wheel>() is { } wheel
        && UserDataManager.instance.UserData.WheelData is { isOpenLast: false } today && today.TurnCount >= wheel.day_max_count;

    /// <summary>Whether the wheel should open by itself. Data of another day doesn't count:
    /// the page would close again as soon as the server has reported the current day.</summary>
    static bool IsShownToday => CanTurn && !MemoryHelper.GetWheelFirstOpen()
        && UserDataManager.instance.UserData.WheelData.Day == ServerTimeManager.instance.Today;

    protected override bool IsOpen => IsUnlocked && (CanTurn || isLastLook || IsLastLookDue);

    protected override bool HasNews => CanTurn && AdsSDKManager.instance.IsPreloadRewardAds();

    protected override IReadOnlyList<string> UpdateMessages =>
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
        else if (IsShownToday) OpenInTurn(ECityActionId.ShowWheel, nameof(Page_Wheel), static () => IsShownToday);
    }
}
