namespace Hedgerow;

/// <summary>A message of the game over the channel that stays open.</summary>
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
}

/// <summary>A message that the server sends by itself.</summary>
public abstract class SocketBroadcastProtoBase(string action) : SocketProtoRespBase(action);

public sealed class ErrorInfo
{
    /// <summary>The player is signed in on another machine.</summary>
    public const int Elsewhere = 116;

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
    public string? user_id, device_id, social_type, social_id, member_name, avatar, appversion;

    /// <summary>The level that the player has reached.</summary>
    public int lv;

    /// <summary>The last line of the team's chat that the game has.</summary>
    public int chat_index;
}

public sealed class Proto_LoginSocketResp() : SocketProtoRespBase("login_resp")
{
    /// <summary>Milliseconds since 1970.</summary>
    public long cur_ts;
}

/// <summary>The messages by their names, for those who read them.</summary>
public static class ChannelMessages
{
    static readonly Dictionary<string, Type> Replies = Find<SocketProtoRespBase>(reply => reply.action), Requests = Find<SocketProtoReqBase>(request => request.action);

    public static SocketProtoRespBase? ReadReply(string text) => (SocketProtoRespBase?)Read(text, Replies);

    public static SocketProtoReqBase? ReadRequest(string text) => (SocketProtoReqBase?)Read(text, Requests);

    /// <summary>None for a message that nobody knows.</summary>
    static object? Read(string text, Dictionary<string, Type> types) =>
        JsonHelper.DeserializeObject<Head>(text) is { action: { } action } && types.TryGetValue(action, out Type? type) ? JsonHelper.DeserializeObject(text, type) : null;

    static Dictionary<string, Type> Find<T>(Func<T, string> action) =>
        typeof(T).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract).ToDictionary(type => action((T)Activator.CreateInstance(type)!));

    sealed record Head(string? action);
}
