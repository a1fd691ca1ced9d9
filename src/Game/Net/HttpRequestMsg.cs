namespace Hedgerow;

/// <summary>A request and its current state.</summary>
public sealed class HttpRequestMsg(ProtoReqBase data, Type responseType)
{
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

    /// <summary>The address, body and reply of the current attempt.</summary>
    public string? Url;
    public byte[] RequestDatas = [];
    public ProtoResponseBase? Reply;

    public override string ToString() => $"{ProtoId} ({ResultCode})";
}
