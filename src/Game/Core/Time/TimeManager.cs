namespace Hedgerow;

/// <summary>The game server's time, or the machine's time until the server has sent it. Also detects when a new day starts.</summary>
[AutoCreateOnGameStart(Priority = 50)]
public sealed class TimeManager : SingletonBehaviour<TimeManager>
{
    const float UPDATE_RATE = 1;

    readonly SteadyClock clock = new();
    float _timer;

    /// <summary>Whether the server has sent its time.</summary>
    public bool IsStartServerTime { get; private set; }

    /// <summary>The local date and time.</summary>
    public DateTime Now => TimeHelper.ConvertTimestampToDateTime(NowTimestamp);

    /// <summary>Seconds since 1970.</summary>
    public long NowTimestamp => clock.Seconds;

    /// <summary>Whether the server should be asked for its time, initially or again.</summary>
    public bool IsServerTimeNeeded => !IsStartServerTime || clock.NeedsSync;

    /// <summary>Sets the server's time, which all named countdowns then use too.</summary>
    public void SetServerTimestamp(long timestamp)
    {
        clock.Set(DateTimeOffset.FromUnixTimeSeconds(timestamp));
        IsStartServerTime = true;
        CustomTimer.instance.SetServerTimestamp(GetServerTimestamp);
    }

    /// <summary>The server's time in seconds since 1970, or -1 before the server has sent it.</summary>
    public long GetServerTimestamp() => IsStartServerTime ? NowTimestamp : -1;

    public bool CheckIsToday(long timestamp) => TimeHelper.CheckIsTheSameDay(NowTimestamp, timestamp);

    /// <summary>Seconds until midnight.</summary>
    public long GetTodayTimeRemaining() => TimeHelper.ConvertDateTimeToTimestamp(Now.Date.AddDays(1)) - NowTimestamp;

    /// <summary>Ends the player's day if the date has changed, on this machine or since another one stored the save data.</summary>
    public void DoNewDayCheck()
    {
        if (!UserDataManager.instance.Exists()) return;
        int today = DayOf(NowTimestamp), last = MemoryHelper.GetDay();
        if (today == last) return;
        MemoryHelper.SetDay(today);
        // New save data has no day yet: use the day on which the game was last saved on this machine.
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
