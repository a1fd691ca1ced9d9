using System.Net.NetworkInformation;

namespace Hedgerow;

/// <summary>The network's time, or the machine's until a time server has answered. Lives and all that lasts for a time go by it.</summary>
public sealed class ServerTimeManager : SingletonBehaviourWhenNeed<ServerTimeManager>
{
    /// <summary>Seconds until it asks again when no answer came.</summary>
    const float syncInterval = 5;

    readonly SteadyClock clock = new(MemoryHelper.GetClockError());
    Task<DateTime?>? request;
    float syncTimeCutDown;

    /// <summary>Called when the network's time is known for the first time.</summary>
    public Action? HandleOnServerRequestSuccess { get; set; }

    public bool IsTimeAvailable { get; private set; }

    /// <summary>Whether anybody but the player's machine stands for the time: a time server, or the game's own.</summary>
    public bool IsVouchedFor => IsTimeAvailable || HttpWrapper.instance is { IsLogin: true };

    /// <summary>Seconds since 1970.</summary>
    public long CurrrentTimeStamp => clock.Seconds;

    /// <summary>The server's day, which begins at midnight UTC: days since 1970.</summary>
    public int Today => (int)(CurrrentTimeStamp / TimeSpan.SecondsPerDay);

    /// <summary>Seconds by which it was set right since the start.</summary>
    public long Corrected => (long)clock.Corrected.TotalSeconds;

    /// <summary>Asks the time server, unless that is going on.</summary>
    public void ReqestServerTime()
    {
        if (request is not null) return;
        request = NTPDate.Ask(GameConfig.Current.TimeServer);
    }

    protected override void Update()
    {
        if (request is { IsCompleted: true }) Take(request.Result);
        if (request is not null || (syncTimeCutDown -= World.StepTime) > 0) return;
        syncTimeCutDown = syncInterval;
        if (IsNeeded && CanAsk) ReqestServerTime();
    }

    bool IsNeeded => !IsTimeAvailable || clock.IsDoubted;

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
