namespace Hedgerow;

/// <summary>The home page button of a feature that resets daily. It shows the time left today; the server's days end at midnight UTC.</summary>
public abstract class DailyEntrance<TPage> : HomeEntrance<TPage> where TPage : UIBase
{
    const string DayEnd = "DAY_END_COUNTDOWN";

    protected sealed override string? Countdown => DayEnd;

    protected override void OnBegin() => CountDay();

    /// <summary>Static, because the countdown continues in a level, where it would keep the whole home page in memory.</summary>
    static void CountDay()
    {
        long left = TimeSpan.SecondsPerDay - ServerTimeManager.instance.CurrrentTimeStamp % TimeSpan.SecondsPerDay;
        CustomTimer.instance.SetTimerListener(DayEnd, left, static () =>
        {
            CountDay();
            // The new day's free gifts get a red dot again, as after a start.
            HttpWrapper.instance.HasShownFreeGiftWindow = false;
            GameManager.instance.Window.GetUIBase<Page_City>()?.StartDay();
            HttpWrapper.instance.RequestDay();
        });
    }
}
