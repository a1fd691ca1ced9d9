using System.Net.NetworkInformation;

namespace Hedgerow;

/// <summary>The network's time, or the machine's until a time server has answered. Lives and all that lasts for a time go by it.</summary>
public sealed class ServerTimeManager : SingletonBehaviourWhenNeed<ServerTimeManager>
{
    /// <summary>Seconds until it asks again when no answer came.</summary>
    const float syncInterval = 5;

    /// <summary>A machine that slept: its clock went on, the time that the game counts did not.</summary>
    static readonly TimeSpan MostDrift = TimeSpan.FromMinutes(1);

    Task<DateTime?>? request;
    float syncTimeCutDown;
    DateTime ntpDate;
    long updateTime;
    TimeSpan machineAhead;

    /// <summary>Called when the network's time is known for the first time.</summary>
    public Action? HandleOnServerRequestSuccess { get; set; }

    public bool IsTimeAvailable { get; private set; }

    /// <summary>The time in UTC.</summary>
    public DateTime CurrentTime => IsTimeAvailable ? ntpDate + Device.Clock.GetElapsedTime(updateTime) : MachineTime;

    /// <summary>Seconds since 1970.</summary>
    public long CurrrentTimeStamp => (long)(CurrentTime - DateTime.UnixEpoch).TotalSeconds;

    static DateTime MachineTime => Device.Clock.GetUtcNow().UtcDateTime;

    /// <summary>Asks the time server, unless that is going on.</summary>
    public void ReqestServerTime()
    {
        if (request is not null) return;
        LogUtil.Log("ServerTime ReqestServerTime");
        request = NTPDate.Ask(GameConfig.Current.TimeServer);
    }

    protected override void Update()
    {
        if (request is { IsCompleted: true }) Take(request.Result);
        if (request is not null || (syncTimeCutDown -= World.StepTime) > 0) return;
        syncTimeCutDown = syncInterval;
        if (IsNeeded && CanAsk) ReqestServerTime();
    }

    bool IsNeeded => !IsTimeAvailable || (MachineTime - CurrentTime - machineAhead).Duration() > MostDrift;

    static bool CanAsk => GameConfig.Current.EnableNetwork && GameConfig.Current.TimeServer.Length > 0 && NetworkInterface.GetIsNetworkAvailable();

    void Take(DateTime? answer)
    {
        request = null;
        syncTimeCutDown = syncInterval;
        if (answer is not { } time)
        {
            LogUtil.Log("ServerTime OnTimeRequestFailed");
            return;
        }
        (ntpDate, updateTime, machineAhead) = (time, Device.Clock.GetTimestamp(), MachineTime - time);
        bool isFirst = !IsTimeAvailable;
        IsTimeAvailable = true;
        LogUtil.Log($"ServerTime OnTimeRequestSuccess:{CurrrentTimeStamp}");
        if (isFirst) HandleOnServerRequestSuccess?.Invoke();
    }
}
