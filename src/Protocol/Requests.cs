using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>A request: who asks, on which machine and with which build. Requests add what they ask for.</summary>
/// <param name="protoId">Its name in the server's list of addresses.</param>
public abstract class ProtoReqBase(string protoId)
{
    [JsonIgnore]
    public string ProtoId { get; } = protoId;

    /// <summary>The player's id on the server. It counts only together with the device or account that it belongs to.</summary>
    public string? user_id;

    /// <summary>The player for whom it is sent, where that is not yet the one of the record.</summary>
    [JsonIgnore]
    public string? AsPlayer;
    public string? device_id;

    /// <summary>Seconds since 1970.</summary>
    public long client_time;
    public string? packagename, appversion, platform, country, systemversion, devicemodle, channel, appname, res_version;
    public string? social_id, social_type;

    /// <summary>Proves that the account is the player's. Its id alone is known to others and counts for nothing.</summary>
    public string? social_token;
}

/// <summary>A request that is answered with a <typeparamref name="TReply"/>.</summary>
public abstract class ProtoReqBase<TReply>(string protoId) : ProtoReqBase(protoId) where TReply : ProtoResponseBase;

/// <summary>How a request went.</summary>
public enum EHttpRequestResult { None, Requesting, Failed, Success, TimeOut, NoURL, NoInternet }

/// <summary>A reply. One that has nothing more to tell is this one.</summary>
public class ProtoResponseBase
{
    /// <summary>The status for somebody whom the server does not know, or who has no right to it.</summary>
    public const int NotAllowed = 403;

    /// <summary>0 when all is well; other numbers say why not.</summary>
    public int status = -1;

    /// <summary>How the request went, for those who want to hear of failures too.</summary>
    [JsonIgnore]
    public EHttpRequestResult RequestResult;
}
