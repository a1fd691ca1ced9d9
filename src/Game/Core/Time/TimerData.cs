using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>One named countdown and those who follow it. Only its times are kept from run to run.</summary>
public sealed class TimerData
{
    /// <summary>Seconds left; it is over at 0.</summary>
    public long LeftTime;

    [JsonIgnore] public Action<long>? OnTimeChanged;
    [JsonIgnore] public Action? OnComplete;

    /// <summary>Callbacks of pages, each by a key of its own.</summary>
    [JsonIgnore] public readonly OrderedDictionary<string, Action<long>?> OnTimeChangedDic = [];
    [JsonIgnore] public readonly OrderedDictionary<string, Action?> OnCompleteDic = [];

    /// <summary>The timer's name.</summary>
    public string Flag = "";

    /// <summary>The machine's clock at the last update.</summary>
    public long ElapsedRealtime;

    /// <summary>The server's time at the last update; 0 until it is known.</summary>
    public long ServerTimestamp;

    [JsonIgnore] public bool IsTimerOver => LeftTime <= 0;

    /// <summary>Lets somebody follow it under a key of their own.</summary>
    public void Follow(string posFlag, Action<long>? onTimeChanged, Action? onComplete) =>
        (OnTimeChangedDic[posFlag], OnCompleteDic[posFlag]) = (onTimeChanged, onComplete);

    public void Leave(string posFlag)
    {
        OnTimeChangedDic.Remove(posFlag);
        OnCompleteDic.Remove(posFlag);
    }

    /// <summary>Tells everybody the time left. Who fails is told no more.</summary>
    public void TellTime()
    {
        if (!Try(OnTimeChanged)) OnTimeChanged = null;
        foreach ((string key, Action<long>? callback) in OnTimeChangedDic.ToArray())
        {
            if (callback is not null && Try(callback)) continue;
            OnTimeChangedDic.Remove(key);
            if (callback is not null) OnCompleteDic.Remove(key);
        }
    }

    /// <summary>Tells everybody that the time is over.</summary>
    public void TellEnd()
    {
        Try(OnComplete);
        foreach ((_, Action? callback) in OnCompleteDic.ToArray()) Try(callback);
    }

    bool Try(Action<long>? callback) => Try(() => callback?.Invoke(LeftTime));

    bool Try(Action? callback)
    {
        try
        {
            callback?.Invoke();
            return true;
        }
        catch (Exception error)
        {
            LogUtil.LogError($"Who follows the countdown '{Flag}' failed and is told no more: {error}");
            return false;
        }
    }
}
