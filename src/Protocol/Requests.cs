using System.Text.Json.Serialization;

namespace Hedgerow;

/// <summary>The base class of all requests: it identifies the player, the device and the build.</summary>
/// <param name="protoId">The name under which the server lists the request's URL.</param>
public abstract class ProtoReqBase(string protoId)
{
    [JsonIgnore]
    public string ProtoId { get; } = protoId;

    /// <summary>The player's id on the server. It is only valid together with the device or account that it belongs to.</summary>
    public string? user_id;

    /// <summary>The player to send the request for, if that is not yet the player of the current save.</summary>
    [JsonIgnore]
    public string? UserIdOverride;
    public string? device_id;

    /// <summary>Seconds since 1970.</summary>
    public long client_time;
    public string? packagename, appversion, platform, country, systemversion, devicemodle, channel, appname, res_version;
    public string? social_id, social_type;

    /// <summary>Proves that the account is the player's. The account's id alone proves nothing, because others know it.</summary>
    public string? social_token;

    /// <summary>The ids of the device in advertising services.</summary>
    public string? adjust_adid, adjust_gpsadid, adjust_idfa;

    /// <summary>The profile of the player's account, as far as it is known.</summary>
    public string? fb_name, fb_email, fb_gender;
    public int fb_age;

    /// <summary>The ids of the device in push notification services. The game doesn't use such services.</summary>
    public string onsignal_playerid = "", push_id = "", push_type = "Firebase";

    /// <summary>Seconds between UTC and the time zone of the server's statistics, which is the same for all players.</summary>
    public long timezone_offset = 28800;
}

/// <summary>A request that the server answers with a <typeparamref name="TReply"/>.</summary>
public abstract class ProtoReqBase<TReply>(string protoId) : ProtoReqBase(protoId) where TReply : ProtoResponseBase;

/// <summary>The outcome of a request.</summary>
public enum EHttpRequestResult { None, Requesting, Failed, Success, TimeOut, NoURL, NoInternet }

/// <summary>A reply. Requests without a result of their own are answered with this base class.</summary>
public class ProtoResponseBase
{
    /// <summary>Status: the request is invalid, so it would also fail if it were repeated.</summary>
    public const int Invalid = 400;

    /// <summary>Status: the player is unknown to the server, or has no permission.</summary>
    public const int NotAllowed = 403;

    /// <summary>0 for success; other values are error codes.</summary>
    public int status = -1;

    /// <summary>The outcome of the request, for callers that also handle failures.</summary>
    [JsonIgnore]
    public EHttpRequestResult RequestResult;
}
