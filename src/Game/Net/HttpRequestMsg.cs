using System.Text;

namespace Hedgerow;

/// <summary>How urgent a request is. For information only: all requests are sent in the order in which they were made.</summary>
public enum EHttpRequestPriority : byte { Router, Login, Normal, UpdateArchieve }

/// <summary>A request and its current state.</summary>
public sealed class HttpRequestMsg(ProtoReqBase data, Type responseType)
{
    static int count;

    /// <summary>The number of the request. The first request of the game has number 1.</summary>
    public int Index { get; } = Interlocked.Increment(ref count);

    public EHttpRequestPriority Priority { get; init; } = EHttpRequestPriority.Normal;

    public ProtoReqBase RequestData => data;
    public string ProtoId => data.ProtoId;
    public Type ResponseType => responseType;

    /// <summary>Receives the reply, or null if there is none.</summary>
    public Action<ProtoResponseBase?>? HandleResponse;

    /// <summary>Whether the request is queued and retried until it succeeds.</summary>
    public bool IsEnqueue;

    /// <summary>Whether to show a loading indicator until the request is complete.</summary>
    public bool IsShowLoading;

    /// <summary>Whether to show an error message if the request fails, and what to call when the player closes it.</summary>
    public bool IsShowDefaultRequestFailedTips;
    public Action? HandleRequestFailedTipsConfirm;

    /// <summary>Whether this is the first attempt.</summary>
    public bool IsNewRequest = true;
    public EHttpRequestResult ResultCode;

    /// <summary>The address and the body of the current attempt.</summary>
    public string? Url;
    public byte[] RequestDatas = [];

    /// <summary>The data received in the last attempt, empty if it has failed, and the reply that it contains.</summary>
    public byte[] ResponseDatas = [];
    public ProtoResponseBase? Reply;

    public string ResponseStr => Encoding.UTF8.GetString(ResponseDatas);

    /// <summary>Describes the request for the log. The address is left out, because that of the game's own server contains a secret.</summary>
    public override string ToString() => $"{Index}: {ProtoId} ({ResultCode}, {(IsEnqueue ? "queued" : "not queued")}, priority {Priority})";
}
