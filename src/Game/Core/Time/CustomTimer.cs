namespace Hedgerow;

/// <summary>The server's time in seconds since 1970.</summary>
public delegate long GetServerTimestampHandler();

/// <summary>Named countdowns in whole seconds that go on while the game is closed. They count for this machine;
/// what the player waits for on every machine is a pause of the record: <see cref="UserDataManager.SetPause"/>.</summary>
public sealed class CustomTimer : SingletonBehaviourWhenNeed<CustomTimer>
{
    const float UPDATE_RATE = 1;
    const float SaveRate = 5;
    internal const string CacheKey = "TimerDataCache";
    internal const string LAST_CLOSE_GAME_ELAPSED_TIME_KEY = nameof(LAST_CLOSE_GAME_ELAPSED_TIME_KEY);
    internal const string LAST_CLOSE_GAME_TIME_KEY = nameof(LAST_CLOSE_GAME_TIME_KEY);
    internal const string LAST_CLOSE_GAME_LOCAL_TIME_KEY = nameof(LAST_CLOSE_GAME_LOCAL_TIME_KEY);

    /// <summary>More seconds than a tick can take: the game was closed, the machine has slept, or its clock was set.</summary>
    const long Jump = 5;

    Countdowns timers = [];

    /// <summary>The countdowns before the last jump, but for those that somebody has changed since; and which of them it has ended.</summary>
    Countdowns before = [];
    string[] ended = [];

    GetServerTimestampHandler? getServerTimestamp;
    float sinceTick, sinceSave;
    long elapsedRealtime;

    /// <summary>The machine's clock when the run before was saved last.</summary>
    public long LastCloseGameElapsedTime { get; private set; }

    /// <summary>The network's time when the run before was saved last, as far as it was known.</summary>
    public long LastCloseGameTime { get; private set; }

    /// <summary>The machine's time when the run before was saved last, in seconds since 1970; 0 for a first run.</summary>
    public long LastCloseGameLocalTime { get; private set; }

    /// <summary>Starts a countdown, or gives the one of that name a new time. Callbacks that are not given stay as they were.</summary>
    public void SetTimerListener(string flag, long time, Action? onComplete = null, Action<long>? onTimeChanged = null)
    {
        if (string.IsNullOrEmpty(flag))
        {
            LogUtil.LogError("A countdown needs a name");
            return;
        }
        TimerData? data = GetTimer(flag);
        if (data is null)
        {
            data = new TimerData { Flag = flag, ElapsedRealtime = elapsedRealtime, ServerTimestamp = getServerTimestamp?.Invoke() ?? 0 };
            timers.Add(data);
        }
        if (data.LeftTime != time) Changed(flag);
        data.LeftTime = time;
        data.OnTimeChanged = onTimeChanged ?? data.OnTimeChanged;
        data.OnComplete = onComplete ?? data.OnComplete;
        Fire(data);
    }

    public bool ExistTimer(string flag) => GetTimer(flag) is not null;

    public long GetLeftTime(string flag) => GetTimer(flag)?.LeftTime ?? 0;

    public TimerData? GetTimer(string flag) => timers.Find(flag);

    /// <summary>Ends a countdown, silently or as if its time were over.</summary>
    public void RemoveTimer(string flag, bool invokeComplete = false)
    {
        if (!timers.Take(flag, out TimerData? data)) return;
        Changed(flag);
        if (!invokeComplete) return;
        data.LeftTime = 0;
        Fire(data);
    }

    /// <summary>Lets a page follow a countdown that is there, under a key of its own.</summary>
    public void AddListenerToExistTimer(string flag, string posFlag, Action<long>? onTimeChanged, Action? onComplete = null)
    {
        if (GetTimer(flag) is not { } data)
        {
            LogUtil.LogError($"'{posFlag}' can't follow the countdown '{flag}': it does not run");
            return;
        }
        data.Follow(posFlag, onTimeChanged, onComplete);
        Fire(data);
    }

    public void RemoveTimerListerner(string flag, string posFlag)
    {
        if (GetTimer(flag) is { } data) data.Leave(posFlag);
    }

    /// <summary>Changes the time left; callbacks hear of it at the next tick.</summary>
    public void SetLeftTime(string flag, long time)
    {
        if (GetTimer(flag) is not { } data)
        {
            LogUtil.LogError($"The countdown '{flag}' can't be set to {time} s: it does not run");
            return;
        }
        data.LeftTime = time;
        Changed(flag);
    }

    public void AddTime(string flag, long time)
    {
        if (GetTimer(flag) is not { } data)
        {
            LogUtil.LogError($"The countdown '{flag}' can't get {time} s more: it does not run");
            return;
        }
        data.LeftTime += time;
        Changed(flag);
    }

    /// <summary>Measures by the server's clock from now on.</summary>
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
        // At once, so that nobody reads a time that does not know how long the game was closed.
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

    /// <summary>What the player has just gained must outlive a crash.</summary>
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
        // The machine's clock in UTC goes on while the game is closed and does not jump in summer.
        long now = Device.UnixTime;
        bool isJump = now - elapsedRealtime > Jump;
        if (isJump) before = [.. timers.Select(data => new TimerData { Flag = data.Flag, LeftTime = data.LeftTime, ElapsedRealtime = data.ElapsedRealtime })];
        else if (now < elapsedRealtime) GiveBack(now);
        elapsedRealtime = now;
        foreach (TimerData data in timers) TakeOffPassed(data);
        // Callbacks may end this timer and others; those that they start have their turn in the next tick.
        for (int i = timers.Count - 1; i >= 0; i--)
        {
            i = Math.Min(i, timers.Count - 1);
            if (i >= 0) Fire(timers[i]);
        }
        if (isJump) ended = [.. before.Select(data => data.Flag).Where(flag => !ExistTimer(flag))];
    }

    /// <summary>The clock was ahead and is right now: countdowns lose only the time that has truly passed.</summary>
    void GiveBack(long now)
    {
        // A time from before the jump is no right one.
        foreach (TimerData data in before.Where(data => now >= data.ElapsedRealtime))
        {
            long left = data.LeftTime - (now - data.ElapsedRealtime);
            if (GetTimer(data.Flag) is { } running) running.LeftTime = Math.Max(running.LeftTime, left);
            else if (left > 0 && ended.Contains(data.Flag))
                timers.Add(new TimerData { Flag = data.Flag, LeftTime = left, ElapsedRealtime = now, ServerTimestamp = getServerTimestamp?.Invoke() ?? 0 });
        }
    }

    void TakeOffPassed(TimerData data)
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
        data.TellTime();
        if (!data.IsTimerOver) return;
        // Gone before its callbacks run, so that they may start one of the same name.
        timers.Remove(data);
        data.TellEnd();
    }
}
