using System.Net.NetworkInformation;

namespace Hedgerow;

/// <summary>Network time, or the machine's time until a time server has replied. Used for lives and everything with a time limit.</summary>
public sealed class ServerTimeManager : SingletonBehaviourWhenNeed<ServerTimeManager>
{
    /// <summary>Seconds between two checks whether a request is needed.</summary>
    const float syncInterval = 5;

    readonly SteadyClock clock = new(MemoryHelper.GetClockError());
    Task<DateTime?>? request;
    float syncTimeCutDown;

    /// <summary>Called when network time becomes available for the first time.</summary>
    public Action? HandleOnServerRequestSuccess { get; set; }

    public bool IsTimeAvailable { get; private set; }

    /// <summary>Whether the time is confirmed by a time server or the game server, and not only by the player's machine.</summary>
    public bool IsConfirmed => IsTimeAvailable || HttpWrapper.instance is { IsLogin: true };

    /// <summary>The date and time in UTC.</summary>
    public DateTime CurrentTime => clock.Now.UtcDateTime;

    /// <summary>Seconds since 1970.</summary>
    public long CurrrentTimeStamp => clock.Seconds;

    /// <summary>The server's current day, in days since 1970. It starts at midnight UTC.</summary>
    public int Today => (int)(CurrrentTimeStamp / TimeSpan.SecondsPerDay);

    /// <summary>Total seconds by which the clock has been corrected since the start.</summary>
    public long Corrected => (long)clock.Corrected.TotalSeconds;

    /// <summary>Sends a request to the time server unless one is pending.</summary>
    public void ReqestServerTime()
    {
        if (request is not null) return;
        request = NTPDate.RefreshNetworkTimeAsync(GameConfig.Current.TimeServer);
    }

    protected override void Update()
    {
        if (request is { IsCompleted: true }) Take(request.Result);
        if (request is not null || (syncTimeCutDown -= World.StepTime) > 0) return;
        syncTimeCutDown = syncInterval;
        if (IsNeeded && CanAsk) ReqestServerTime();
    }

    bool IsNeeded => !IsTimeAvailable || clock.NeedsSync;

    static bool CanAsk => GameConfig.Current is { EnableNetwork: true, TimeServer.Length: > 0 } config
        && (NetworkInterface.GetIsNetworkAvailable() || config.TimeServer.StartsWith("127.", StringComparison.Ordinal));

    void Take(DateTime? answer)
    {
        request = null;
        syncTimeCutDown = syncInterval;
        if (answer is not { } time) return;
        clock.Set(time);
        MemoryHelper.SetClockError(clock.MachineAhead);
        bool isFirst = !IsTimeAvailable;
        IsTimeAvailable = true;
        if (isFirst) HandleOnServerRequestSuccess?.Invoke();
    }
}
