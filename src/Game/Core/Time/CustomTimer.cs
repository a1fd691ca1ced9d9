namespace Hedgerow;

/// <summary>Returns the server time in seconds since 1970.</summary>
public delegate long GetServerTimestampHandler();

/// <summary>Named countdowns in whole seconds that continue while the game is closed. They are stored on this machine only;
/// for cooldowns that apply on all of the player's machines, use <see cref="UserDataManager.StartCooldown"/>.</summary>
public sealed class CustomTimer : SingletonBehaviourWhenNeed<CustomTimer>
{
    const float UPDATE_RATE = 1;
    const float SaveRate = 5;
    internal const string CacheKey = "TimerDataCache";
    internal const string LAST_CLOSE_GAME_ELAPSED_TIME_KEY = nameof(LAST_CLOSE_GAME_ELAPSED_TIME_KEY);
    internal const string LAST_CLOSE_GAME_TIME_KEY = nameof(LAST_CLOSE_GAME_TIME_KEY);
    internal const string LAST_CLOSE_GAME_LOCAL_TIME_KEY = nameof(LAST_CLOSE_GAME_LOCAL_TIME_KEY);

    /// <summary>More seconds than a tick can take. A larger step means that the game was closed, the machine slept, or its clock was changed.</summary>
    const long Jump = 5;

    Countdowns timers = [];

    /// <summary>The countdowns before the last jump of the clock, except those changed since, and the names of those that the jump ended.</summary>
    Countdowns before = [];
    string[] ended = [];

    GetServerTimestampHandler? getServerTimestamp;
    float sinceTick, sinceSave;
    long elapsedRealtime;

    /// <summary>The machine's clock at the last save of the previous run, in seconds since 1970.</summary>
    public long LastCloseGameElapsedTime { get; private set; }

    /// <summary>Network time at the last save of the previous run, in seconds since 1970, or the machine's time if it wasn't known.</summary>
    public long LastCloseGameTime { get; private set; }

    /// <summary>The machine's time at the last save of the previous run, in seconds since 1970; 0 on the first run.</summary>
    public long LastCloseGameLocalTime { get; private set; }

    /// <summary>Starts a countdown, or sets the time left of an existing one. Callbacks that are null stay unchanged.</summary>
    public void SetTimerListener(string flag, long time, Action? onComplete = null, Action<long>? onTimeChanged = null)
    {
        if (string.IsNullOrEmpty(flag))
        {
            LogUtil.LogError("A countdown needs a name");
            return;
        }
        TimerData? data = GetTimer(flag);
        if (data is null) timers.Add(data = new TimerData { Flag = flag });
        // The same time may come from a cached list that has read this countdown, and is then as old as the last tick.
        if (data.LeftTime != time)
        {
            Changed(flag);
            Set(data, time);
        }
        data.OnTimeChanged = onTimeChanged ?? data.OnTimeChanged;
        data.OnComplete = onComplete ?? data.OnComplete;
        Fire(data);
    }

    public bool ExistTimer(string flag) => GetTimer(flag) is not null;

    public long GetLeftTime(string flag) => GetTimer(flag)?.LeftTime ?? 0;

    public TimerData? GetTimer(string flag) => timers.Find(flag);

    /// <summary>Removes a countdown, either silently or as if its time had run out.</summary>
    public void RemoveTimer(string flag, bool invokeComplete = false)
    {
        if (!timers.Take(flag, out TimerData? data)) return;
        Changed(flag);
        if (!invokeComplete) return;
        data.LeftTime = 0;
        Fire(data);
    }

    /// <summary>Subscribes to an existing countdown under a key of the subscriber's own.</summary>
    public void AddListenerToExistTimer(string flag, string posFlag, Action<long>? onTimeChanged, Action? onComplete = null)
    {
        if (GetTimer(flag) is not { } data)
        {
            LogUtil.LogError($"'{posFlag}' can't subscribe to the countdown '{flag}': it is not running");
            return;
        }
        data.Follow(posFlag, onTimeChanged, onComplete);
        Fire(data);
    }

    public void RemoveTimerListerner(string flag, string posFlag)
    {
        if (GetTimer(flag) is { } data) data.Unfollow(posFlag);
    }

    /// <summary>Sets the time left. Callbacks are notified at the next tick.</summary>
    public void SetLeftTime(string flag, long time)
    {
        if (GetTimer(flag) is not { } data)
        {
            LogUtil.LogError($"The countdown '{flag}' can't be set to {time} s: it is not running");
            return;
        }
        Set(data, time);
        Changed(flag);
    }

    public void AddTime(string flag, long time)
    {
        if (GetTimer(flag) is not { } data)
        {
            LogUtil.LogError($"The countdown '{flag}' can't be extended by {time} s: it is not running");
            return;
        }
        data.LeftTime += time;
        Changed(flag);
    }

    /// <summary>Uses the server's clock from now on.</summary>
    public void SetServerTimestamp(GetServerTimestampHandler serverTimestampHandler)
    {
        getServerTimestamp = serverTimestampHandler;
        foreach (TimerData data in timers)
            if (!data.IsTimerOver) data.ServerTimestamp = serverTimestampHandler();
    }

    protected override void Created()
    {
        LastCloseGameElapsedTime = MemoryHelper.GetLong(LAST_CLOSE_GAME_ELAPSED_TIME_KEY);
        LastCloseGameTime = MemoryHelper.GetLong(LAST_CLOSE_GAME_TIME_KEY);
        LastCloseGameLocalTime = MemoryHelper.GetLong(LAST_CLOSE_GAME_LOCAL_TIME_KEY);
        timers = JsonHelper.DeserializeObject<Countdowns>(MemoryHelper.GetString(CacheKey)) ?? [];
        if (GameManager.instance.Exists()) GameManager.instance.HandleOnQuit += SaveTimers;
        // Tick at once, so that no caller reads a time that ignores how long the game was closed.
        Tick();
        SaveTimers();
    }

    protected override void Update()
    {
        float seconds = Node.World.Delta;
        if ((sinceTick += seconds) >= UPDATE_RATE)
        {
            sinceTick = 0;
            Tick();
        }
        if ((sinceSave += seconds) >= SaveRate)
        {
            sinceSave = 0;
            SaveTimers();
        }
    }

    /// <summary>Sets the time that is left from now on. The last tick may have been long ago, for example if the game was minimised.</summary>
    void Set(TimerData data, long time) =>
        (data.LeftTime, data.ElapsedRealtime, data.ServerTimestamp) = (time, Device.UnixTime, getServerTimestamp?.Invoke() ?? 0);

    /// <summary>Saves in the next frame, so that time the player has just gained survives a crash.</summary>
    void Changed(string flag)
    {
        sinceSave = SaveRate;
        before.Take(flag, out _);
    }

    void SaveTimers()
    {
        MemoryHelper.SetValue(CacheKey, JsonHelper.SerializeObject(timers));
        MemoryHelper.SetValue(LAST_CLOSE_GAME_ELAPSED_TIME_KEY, elapsedRealtime);
        MemoryHelper.SetValue(LAST_CLOSE_GAME_TIME_KEY, ServerTimeManager.instance.CurrrentTimeStamp);
        MemoryHelper.SetValue(LAST_CLOSE_GAME_LOCAL_TIME_KEY, Device.UnixTime);
    }

    void Tick()
    {
        // The machine's UTC clock continues while the game is closed and is not affected by daylight saving time.
        long now = Device.UnixTime;
        bool isJump = now - elapsedRealtime > Jump;
        if (isJump) before = [.. timers.Select(data => new TimerData { Flag = data.Flag, LeftTime = data.LeftTime, ElapsedRealtime = data.ElapsedRealtime })];
        else if (now < elapsedRealtime) UndoJump(now);
        elapsedRealtime = now;
        foreach (TimerData data in timers) SubtractElapsed(data);
        // Callbacks may remove this countdown and others. Countdowns that they start are first updated in the next tick.
        for (int i = timers.Count - 1; i >= 0; i--)
        {
            i = Math.Min(i, timers.Count - 1);
            if (i >= 0) Fire(timers[i]);
        }
        if (isJump) ended = [.. before.Select(data => data.Flag).Where(flag => !ExistTimer(flag))];
    }

    /// <summary>Undoes a jump after the clock was ahead and has been corrected: countdowns lose only the time that has really passed.</summary>
    void UndoJump(long now)
    {
        // A time from before the jump can't be the correct one.
        foreach (TimerData data in before.Where(data => now >= data.ElapsedRealtime))
        {
            long left = data.LeftTime - (now - data.ElapsedRealtime);
            if (GetTimer(data.Flag) is { } running) running.LeftTime = Math.Max(running.LeftTime, left);
            else if (left > 0 && ended.Contains(data.Flag))
                timers.Add(new TimerData { Flag = data.Flag, LeftTime = left, ElapsedRealtime = now, ServerTimestamp = getServerTimestamp?.Invoke() ?? 0 });
        }
    }

    void SubtractElapsed(TimerData data)
    {
        if (getServerTimestamp is not null)
        {
            long now = getServerTimestamp();
            data.LeftTime -= Math.Max(now - data.ServerTimestamp, 0);
            data.ServerTimestamp = now;
        }
        else data.LeftTime -= Math.Max(elapsedRealtime - data.ElapsedRealtime, 0);
        data.ElapsedRealtime = elapsedRealtime;
    }

    void Fire(TimerData data)
    {
        data.NotifyTime();
        if (!data.IsTimerOver) return;
        // Removed before its callbacks run, so that they can start another countdown with the same name.
        timers.Remove(data);
        data.NotifyEnd();
    }
}
