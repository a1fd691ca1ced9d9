using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>A named countdown and its subscribers. Only its name and times are saved between runs.</summary>
public sealed class TimerData
{
    /// <summary>Seconds left. The countdown is over at 0.</summary>
    public long LeftTime;

    [JsonIgnore] public Action<long>? OnTimeChanged;
    [JsonIgnore] public Action? OnComplete;

    /// <summary>Callbacks of subscribers, by the subscriber's key.</summary>
    [JsonIgnore] public readonly OrderedDictionary<string, Action<long>?> OnTimeChangedDic = [];
    [JsonIgnore] public readonly OrderedDictionary<string, Action?> OnCompleteDic = [];

    /// <summary>The countdown's name.</summary>
    public string Flag = "";

    /// <summary>The machine's clock at the last update, in seconds since 1970.</summary>
    public long ElapsedRealtime;

    /// <summary>The server time at the last update; 0 if not yet known.</summary>
    public long ServerTimestamp;

    [JsonIgnore] public bool IsTimerOver => LeftTime <= 0;

    /// <summary>Adds a subscriber under its own key, or replaces its callbacks.</summary>
    public void Follow(string posFlag, Action<long>? onTimeChanged, Action? onComplete) =>
        (OnTimeChangedDic[posFlag], OnCompleteDic[posFlag]) = (onTimeChanged, onComplete);

    public void Unfollow(string posFlag)
    {
        OnTimeChangedDic.Remove(posFlag);
        OnCompleteDic.Remove(posFlag);
    }

    /// <summary>Notifies all subscribers of the time left. Callbacks that throw are removed.</summary>
    public void NotifyTime()
    {
        if (!Try(OnTimeChanged)) OnTimeChanged = null;
        foreach ((string key, Action<long>? callback) in OnTimeChangedDic.ToArray())
        {
            if (callback is not null && Try(callback)) continue;
            OnTimeChangedDic.Remove(key);
            if (callback is not null) OnCompleteDic.Remove(key);
        }
    }

    /// <summary>Notifies all subscribers that the time has run out.</summary>
    public void NotifyEnd()
    {
        Try(OnComplete);
        foreach ((_, Action? callback) in OnCompleteDic.ToArray()) Try(callback);
    }

    public override string ToString() => LogUtil.CanShowLog()
        ? $"Flag = {Flag},LeftTime = {LeftTime},ElapsedRealtime = {ElapsedRealtime},ServerTimestamp = {ServerTimestamp}"
        : "";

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
            LogUtil.LogError($"A subscriber of the countdown '{Flag}' failed and was removed: {error}");
            return false;
        }
    }
}
