namespace Hedgerow;

/// <summary>The game server's clock, or the machine's until the server has told its time. It knows when a new day begins.</summary>
public sealed class TimeManager : SingletonBehaviour<TimeManager>
{
    const float UPDATE_RATE = 1;

    readonly SteadyClock clock = new();
    float _timer;

    /// <summary>Whether the server has told its time.</summary>
    public bool IsStartServerTime { get; private set; }

    /// <summary>The local date and time.</summary>
    public DateTime Now => TimeHelper.ConvertTimestampToDateTime(NowTimestamp);

    /// <summary>Seconds since 1970.</summary>
    public long NowTimestamp => clock.Seconds;

    /// <summary>Whether the server should be asked for its time, for the first time or again.</summary>
    public bool IsServerTimeNeeded => !IsStartServerTime || clock.IsDoubted;

    /// <summary>Takes the server's time, which also becomes that of all named countdowns.</summary>
    public void SetServerTimestamp(long timestamp)
    {
        clock.Set(DateTimeOffset.FromUnixTimeSeconds(timestamp));
        IsStartServerTime = true;
        CustomTimer.instance.SetServerTimestamp(() => NowTimestamp);
    }

    public bool CheckIsToday(long timestamp) => TimeHelper.CheckIsTheSameDay(NowTimestamp, timestamp);

    /// <summary>Seconds until midnight.</summary>
    public long GetTodayTimeRemaining() => TimeHelper.ConvertDateTimeToTimestamp(Now.Date.AddDays(1)) - NowTimestamp;

    /// <summary>Lets the player's day end when another has begun, here or on the machine that the record comes from.</summary>
    public void DoNewDayCheck()
    {
        if (!UserDataManager.instance.Exists()) return;
        int today = DayOf(NowTimestamp), last = MemoryHelper.GetDay();
        if (today == last) return;
        MemoryHelper.SetDay(today);
        // A record without a day of its own is from before it had one: the machine knows when it was used last.
        if (last == 0) last = DayOf(CustomTimer.instance.LastCloseGameLocalTime);
        if (today != last) MemoryHelper.ChangeDay(last, today);

        static int DayOf(long timestamp) => DateOnly.FromDateTime(TimeHelper.ConvertTimestampToDateTime(timestamp)).DayNumber;
    }

    protected override void Update()
    {
        if ((_timer += World.StepTime) < UPDATE_RATE) return;
        _timer = 0;
        DoNewDayCheck();
    }
}
