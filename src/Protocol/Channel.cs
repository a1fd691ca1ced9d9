namespace Hedgerow;

/// <summary>A message from the game to the server over the channel, a WebSocket that stays open.</summary>
/// <param name="action">The name of the message type.</param>
public abstract class SocketProtoReqBase(string action)
{
    public string action { get; } = action;
}

/// <summary>A message that the server answers with a <typeparamref name="TReply"/>.</summary>
public abstract class SocketProtoReqBase<TReply>(string action) : SocketProtoReqBase(action) where TReply : SocketProtoRespBase;

/// <summary>A message from the server: the reply to one from the game.</summary>
public abstract class SocketProtoRespBase(string action)
{
    public string action { get; } = action;
    public bool isok;

    /// <summary>Why the request was refused.</summary>
    public ErrorInfo? error;

    /// <summary>Marks the request as refused, with an error code.</summary>
    public virtual void Refuse(int code) => error = new ErrorInfo { error_code = code };
}

/// <summary>A message that the server sends without being asked.</summary>
public abstract class SocketBroadcastProtoBase(string action) : SocketProtoRespBase(action);

public sealed class ErrorInfo
{
    /// <summary>The player who asked to join already has a team, or the team is full.</summary>
    public const int HasTeam = 113, TeamFull = 115;

    /// <summary>The request to join was not accepted. The player may ask again.</summary>
    public const int RequestNotAccepted = 119;

    /// <summary>The player is signed in on another device.</summary>
    public const int SignedInElsewhere = 116;

    /// <summary>The team no longer exists, or the player has no team.</summary>
    public const int NoSuchTeam = 118;

    public int error_code;
}

/// <summary>Shows the server that the game is still connected.</summary>
public sealed class Proto_PingReq() : SocketProtoReqBase<Proto_PingResp>("ping");

public sealed class Proto_PingResp() : SocketProtoRespBase("pong")
{
    /// <summary>Milliseconds since 1970.</summary>
    public long ts;
}

/// <summary>Signs in on the channel.</summary>
public sealed class Proto_LoginSocketReq() : SocketProtoReqBase<Proto_LoginSocketResp>("login_req")
{
    public string? user_id, device_id, social_type, social_id, social_token, member_name, avatar, appversion;

    /// <summary>The level that the player has reached.</summary>
    public int lv;

    /// <summary>The index of the latest chat message that the game has.</summary>
    public int chat_index;
}

/// <summary>The player's public profile and the history of their team. A player without a team gets no team_id.</summary>
public sealed class Proto_LoginSocketResp() : SocketProtoRespBase("login_resp")
{
    public string? team_id, team_name, member_id, member_name;
    public int badge = 1;
    public long join_team_ts;

    /// <summary>Chat messages, newest first.</summary>
    public List<ChatWordsData> chat_history = [];
    public List<EnergyRequestData> energy_request_history = [];
    public List<RequestJoinTeamData> request_team_history = [];
    public List<EventTeamData> event_history = [];
    public List<BattlePassGiftData> iapbox_history = [];
    public List<TipsData> tips = [];
    public List<MemberData> member_list = [];

    /// <summary>Whether the player's save data was changed on another device since this one signed in.</summary>
    public bool is_outdated;

    /// <summary>Milliseconds since 1970.</summary>
    public long cur_ts;

    /// <summary>How many times the player has joined a team.</summary>
    public int joined_team_count;

    /// <summary>The minimum time between two requests for lives, in milliseconds.</summary>
    public long energy_request_cd;
}

/// <summary>Signs out, after which the server closes the channel. The game closes the channel itself, which has the same effect.</summary>
public sealed class Proto_LogoutSocketReq() : SocketProtoReqBase<Proto_LogoutSocketResp>("logout_req");

public sealed class Proto_LogoutSocketResp() : SocketProtoRespBase("logout_resp");

/// <summary>Parses channel messages, each as the class that belongs to its action.</summary>
public static class ChannelMessages
{
    static readonly Dictionary<string, Type> Replies = Find<SocketProtoRespBase>(reply => reply.action),
        Requests = Find<SocketProtoReqBase>(request => request.action);

    public static SocketProtoRespBase? ReadReply(string text) => (SocketProtoRespBase?)Read(text, Replies);

    public static SocketProtoReqBase? ReadRequest(string text) => (SocketProtoReqBase?)Read(text, Requests, maxInvalidValues: 0);

    /// <summary>Returns null for an unknown action.</summary>
    static object? Read(string text, Dictionary<string, Type> types, int maxInvalidValues = JsonHelper.MaxInvalidValues) =>
        JsonHelper.DeserializeObject(text, typeof(Head), maxInvalidValues) is Head { action: { } action }
            && types.TryGetValue(action, out Type? type) ? JsonHelper.DeserializeObject(text, type, maxInvalidValues) : null;

    static Dictionary<string, Type> Find<T>(Func<T, string> action) =>
        typeof(T).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
            .ToDictionary(type => action((T)Activator.CreateInstance(type)!));

    sealed record Head(string? action);
}
