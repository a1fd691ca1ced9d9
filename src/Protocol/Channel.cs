namespace Hedgerow;

/// <summary>A message of the game over the channel, a web socket that stays open.</summary>
/// <param name="action">Its name.</param>
public abstract class SocketProtoReqBase(string action)
{
    public string action { get; } = action;
}

/// <summary>A message that is answered with a <typeparamref name="TReply"/>.</summary>
public abstract class SocketProtoReqBase<TReply>(string action) : SocketProtoReqBase(action) where TReply : SocketProtoRespBase;

/// <summary>A message of the server: the answer to one of the game's.</summary>
public abstract class SocketProtoRespBase(string action)
{
    public string action { get; } = action;
    public bool isok;

    /// <summary>Why it was refused.</summary>
    public ErrorInfo? error;

    /// <summary>Says that the request is not granted, and why.</summary>
    public virtual void Refuse(int code) => error = new ErrorInfo { error_code = code };
}

/// <summary>A message that the server sends by itself.</summary>
public abstract class SocketBroadcastProtoBase(string action) : SocketProtoRespBase(action);

public sealed class ErrorInfo
{
    /// <summary>Who asked to join has a team by now, or the team has no room left.</summary>
    public const int HasTeam = 113, TeamFull = 115;

    /// <summary>A request to join has come to nothing. The player may ask again.</summary>
    public const int RequestIsOver = 119;

    /// <summary>The player is signed in on another machine.</summary>
    public const int Elsewhere = 116;

    public const int NoSuchTeam = 118;

    public int error_code;
}

/// <summary>Shows that the game is still there.</summary>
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

    /// <summary>The last line of the team's chat that the game has.</summary>
    public int chat_index;
}

/// <summary>Who the player is among others, and what happened in their team. Who has none gets no team's id.</summary>
public sealed class Proto_LoginSocketResp() : SocketProtoRespBase("login_resp")
{
    public string? team_id, team_name, member_id, member_name;
    public int badge = 1;
    public long join_team_ts;

    /// <summary>What was said, the newest first.</summary>
    public List<ChatWordsData> chat_history = [];
    public List<EnergyRequestData> energy_request_history = [];
    public List<RequestJoinTeamData> request_team_history = [];
    public List<EventTeamData> event_history = [];
    public List<BattlePassGiftData> iapbox_history = [];
    public List<TipsData> tips = [];
    public List<MemberData> member_list = [];

    /// <summary>Whether the player's record has changed on another machine since this one signed in.</summary>
    public bool is_outdated;

    /// <summary>Milliseconds since 1970.</summary>
    public long cur_ts;

    /// <summary>How often the player has joined a team.</summary>
    public int joined_team_count;

    /// <summary>Milliseconds between two requests for lives.</summary>
    public long energy_request_cd;
}

/// <summary>The messages by their names, for those who read them.</summary>
public static class ChannelMessages
{
    static readonly Dictionary<string, Type> Replies = Find<SocketProtoRespBase>(reply => reply.action),
        Requests = Find<SocketProtoReqBase>(request => request.action);

    public static SocketProtoRespBase? ReadReply(string text) => (SocketProtoRespBase?)Read(text, Replies);

    public static SocketProtoReqBase? ReadRequest(string text) => (SocketProtoReqBase?)Read(text, Requests, JsonHelper.MostOddInRequest);

    /// <summary>None for a message that nobody knows.</summary>
    static object? Read(string text, Dictionary<string, Type> types, int mostOdd = JsonHelper.MostOdd) =>
        JsonHelper.DeserializeObject<Head>(text) is { action: { } action }
            && types.TryGetValue(action, out Type? type) ? JsonHelper.DeserializeObject(text, type, mostOdd) : null;

    static Dictionary<string, Type> Find<T>(Func<T, string> action) =>
        typeof(T).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
            .ToDictionary(type => action((T)Activator.CreateInstance(type)!));

    sealed record Head(string? action);
}
