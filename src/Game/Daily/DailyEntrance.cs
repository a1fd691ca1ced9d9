namespace Hedgerow;

/// <summary>The home page button of a feature that resets daily. It shows the time left today; the server's days end at midnight UTC.</summary>
public abstract class DailyEntrance<TPage> : HomeEntrance<TPage> where TPage : UIBase
{
    protected sealed override string? Countdown => "DAY_END_COUNTDOWN";

    protected override void OnBegin() => CountDay();

    void CountDay()
    {
        long left = TimeSpan.SecondsPerDay - ServerTimeManager.instance.CurrrentTimeStamp % TimeSpan.SecondsPerDay;
        CustomTimer.instance.SetTimerListener(Countdown!, left, () =>
        {
            CountDay();
            HttpWrapper.instance.RequestDay();
        });
    }
}
