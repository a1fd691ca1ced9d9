namespace Hedgerow;

/// <summary>Leads to something that begins anew each day. Its plate says how long today lasts: the server's days end at midnight UTC.</summary>
public abstract class DailyEntrance<TPage> : HomeEntrance<TPage> where TPage : UIBase
{
    const int SecondsPerDay = 86400;

    protected sealed override string? Countdown => "DAY_END_COUNTDOWN";

    protected override void OnBegin() => CountDay();

    void CountDay()
    {
        long left = SecondsPerDay - ServerTimeManager.instance.CurrrentTimeStamp % SecondsPerDay;
        CustomTimer.instance.SetTimerListener(Countdown!, left, () =>
        {
            CountDay();
            HttpWrapper.instance.RequestDay();
        });
    }
}
