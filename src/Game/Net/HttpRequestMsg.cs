namespace Hedgerow;

/// <summary>A request on its way.</summary>
public sealed class HttpRequestMsg(ProtoReqBase data, Type responseType)
{
    public ProtoReqBase RequestData => data;
    public string ProtoId => data.ProtoId;
    public Type ResponseType => responseType;

    /// <summary>Gets the reply, or nothing if there is none.</summary>
    public Action<ProtoResponseBase?>? HandleResponse;

    /// <summary>Whether the request waits for its turn and is sent again until it succeeds.</summary>
    public bool IsEnqueue;

    /// <summary>Whether the player waits for it.</summary>
    public bool IsShowLoading;

    /// <summary>Whether the player is told when it fails, and what follows that message.</summary>
    public bool IsShowDefaultRequestFailedTips;
    public Action? HandleRequestFailedTipsConfirm;

    /// <summary>Whether this is the first attempt.</summary>
    public bool IsNewRequest = true;
    public EHttpRequestResult ResultCode;

    /// <summary>Where it goes, and what is sent and comes back, in the attempt that runs.</summary>
    public string? Url;
    public byte[] RequestDatas = [];
    public ProtoResponseBase? Reply;

    public override string ToString() => $"{ProtoId} ({ResultCode})";
}
