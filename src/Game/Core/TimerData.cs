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

    public override string ToString() => LogUtil.CanShowLog()
        ? GString.Format("Flag = {0},LeftTime = {1},ElapsedRealtime = {2},ServerTimestamp = {3}", Flag, LeftTime, ElapsedRealtime, ServerTimestamp)
        : "";
}
