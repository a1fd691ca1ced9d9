using System.Collections;

namespace Hedgerow;

/// <summary>The state of the player's sign-in.</summary>
public enum ELoginState { None, Loging, ArchieveDeletedAndRelogin, ArchieveReplace, ArchieveConflict, LoginSuccess, LoginFailed }

/// <summary>The connection to the game's server: sends requests and stores their addresses. Each feature adds its own part.</summary>
[AutoCreateOnGameStart(Priority = 130)]
public sealed partial class HttpWrapper : SingletonBehaviour<HttpWrapper>
{
    /// <summary>Seconds between checks of the clock, and between the regular requests while the player is signed in.</summary>
    const float ClockRate = 5, ServerTimeRate = 600, UserInfoRate = 120, DayRate = 300, MailRate = 60, FilmRate = 20;

    /// <summary>The start of the years 2020 and 2200, in seconds since 1970. A server whose clock shows another time is wrong.</summary>
    const long EarliestTime = 1_577_836_800, LatestTime = 7_258_118_400;

    Dictionary<string, string> _protoId2UrlDic = [];
    string _routerUrl = "";

    /// <summary>What the server has sent about the player. Each feature adds its own fields. Replaced when the player changes.</summary>
    ServerState serverState = new();

    /// <summary>The server that the game is connected to; null until it has replied.</summary>
    internal KnownServer? Server { get; private set; }

    public ELoginState LoginState { get; private set; }

    public bool IsLogin => LoginState == ELoginState.LoginSuccess;

    static HttpClient Http => GameManager.instance.Http;

    static UserData Player => UserDataManager.instance.UserData;

    /// <summary>Connects to a server and signs in. Other requests can't be sent before that.</summary>
    /// <param name="routerUrl">The address that returns the addresses of all other requests.</param>
    /// <param name="isOwn">Whether the game has started this server itself.</param>
    public void UseServer(string routerUrl, bool isOwn = false)
    {
        ClearQueue();
        (_routerUrl, Server) = (routerUrl, null);
        string question = Guid.NewGuid().ToString("N");
        HttpRequest(new Proto_GetRouterReq { question = question }, reply =>
        {
            SetProtoId2UrlDic(UrlsOf(reply));
            Server = new KnownServer(routerUrl, isOwn || ServerIdentity.IsSigned(reply.server, reply.proof, question) ? reply.server : null, isOwn);
            SignInTo(Server);
        }, enqueue: true);
    }

    /// <summary>Requests the addresses from this build's server before the player signs in. Returns false without a server or a network.</summary>
    public bool FindServer()
    {
        if (!GameConfig.Current.HasServer) return false;
        _routerUrl = GameConfig.Current.RouterUrl;
        if (!HasNetwork()) return false;
        HttpRequest(new Proto_GetRouterReq(), reply => SetProtoId2UrlDic(UrlsOf(reply)), enqueue: true);
        return true;
    }

    /// <summary>Asks if the game must be updated. Returns false if the address for that is not known yet. Only calls back if the server replies.</summary>
    public bool RequestUpdateCheck(Action<Proto_UpdateABResp> onAnswer)
    {
        var question = new Proto_UpdateABReq();
        if (GetProtoUrl(question.ProtoId) is null) return false;
        HttpRequest(question, onAnswer, enqueue: true);
        return true;
    }

    /// <summary>The address for a request; null until the server has sent it.</summary>
    public string? GetProtoUrl(string protoId) => protoId == Proto_GetRouterReq.PROTO_ID_ROUTER ? _routerUrl : _protoId2UrlDic.GetValueOrDefault(protoId);

    /// <summary>Sends a request and passes on its reply. If other save data is loaded in the meantime, the reply is dropped
    /// as if it had been lost.</summary>
    /// <param name="enqueue">Whether to queue the request and retry it until it succeeds.</param>
    /// <param name="showLoading">Whether to show a loading indicator, so that the player has to wait.</param>
    /// <param name="showTips">Whether to show an error message if the request fails.</param>
    /// <param name="onTipsConfirmed">Called when the player closes that message.</param>
    /// <param name="alsoFailed">Whether to call back on failure too, with an empty reply whose status is negative.</param>
    public void HttpRequest<T>(ProtoReqBase<T> request, Action<T>? onReply = null, bool enqueue = false,
        bool showLoading = false, bool showTips = false, Action? onTipsConfirmed = null, bool alsoFailed = false)
        where T : ProtoResponseBase, new()
    {
        var message = new HttpRequestMsg(request, typeof(T))
        {
            IsEnqueue = enqueue,
            IsShowLoading = showLoading,
            IsShowDefaultRequestFailedTips = showTips,
            HandleRequestFailedTipsConfirm = onTipsConfirmed,
        };
        UserData? sender = Server is null ? null : Player;
        message.HandleResponse = reply =>
        {
            if (sender is not null && sender != Player) return;
            if (reply is not null) onReply?.Invoke((T)reply);
            else if (alsoFailed) onReply?.Invoke(new T { RequestResult = message.ResultCode, status = -(int)message.ResultCode });
        };
        Http.Request(message);
    }

    /// <summary>Downloads a text from any address while the player waits. Does not call back on failure.</summary>
    public IEnumerator DoGetRequest(string url, Action<string> onComplete)
    {
        string? text = null;
        Permanent_CircleLoading.instance.ShowDelay();
        yield return Http.DoGetRequest(url, received => text = received);
        Permanent_CircleLoading.instance.Close();
        if (text is not null) onComplete(text);
    }

    /// <summary>Clears the sign-in, everything that the server has sent about the player, and all queued requests.</summary>
    public void Logout()
    {
        LoginState = ELoginState.None;
        (_login, serverState) = (null, new ServerState());
        ClearQueue();
    }

    public void ClearQueue() => Http.ClearQueue();

    /// <summary>Whether there is a network connection to the server.</summary>
    public bool HasNetwork() => Http.HasNetwork();

    /// <summary>Sends a new name or avatar to the server immediately.</summary>
    public void OnUserInfoChanged() => RequestUpdateUserInfo();

    /// <summary>Sends the player's name, avatar and level. Repeated regularly, because a request may be lost.</summary>
    public void RequestUpdateUserInfo()
    {
        if (!IsLogin) return;
        UserData player = UserDataManager.instance.UserData;
        HttpRequest(new Proto_UpdateUserInfoReq { name = player.UserName, avatar = player.Head.CurrentHead });
        WebSocketWrapper.instance.RequestSetMyMemberInfo();
    }

    /// <summary>Requests the server's time. Skipped if the server runs on this machine, because it has the same clock with the same errors.</summary>
    public void RequestServerTime()
    {
        if (Uri.TryCreate(_routerUrl, UriKind.Absolute, out Uri? server) && server.IsLoopback) return;
        HttpRequest(new Proto_ServerTimeReq(), reply =>
        {
            long time = reply.server_timestamp / 1000;
            // An impossible time would end everything that has a time limit.
            if (reply.status != 0 || !IsPossible(time)) LogUtil.LogWarning($"The server's time is not used: {time} s since 1970");
            else TimeManager.instance.SetServerTimestamp(time);
        });
    }

    protected override void Created()
    {
        base.Created();
        Run(Every(ServerTimeRate, RequestServerTime));
        Run(Every(UserInfoRate, RequestUpdateUserInfo));
        Run(Every(DayRate, RequestDay));
        Run(Every(MailRate, RequestGetEmail));
        Run(Every(FilmRate, SettleFilms));
        Run(Every(ClockRate, () =>
        {
            if (TimeManager.instance.IsServerTimeNeeded) RequestServerTime();
            UpdateAfterCorrection();
        }));
        this.Subscribe(DispatcherName.SCENE_LOAD_COMPLETE, RequestActivityList);
        this.OnResume(HandleOnResume_Activity);
    }

    /// <summary>Whether a time from the server can be correct.</summary>
    /// <param name="time">Seconds since 1970.</param>
    static bool IsPossible(long time) => time is >= EarliestTime and <= LatestTime;

    static Dictionary<string, string> UrlsOf(Proto_GetRouterResp reply) =>
        reply.GetProtoId2UrlDic(GameConfig.Current.InternalServer, GameConfig.Current.InternalServerName);

    /// <summary>Replaces the addresses of all requests, except that of the router.</summary>
    void SetProtoId2UrlDic(Dictionary<string, string> map)
    {
        _protoId2UrlDic = map.Where(request => KnownServer.IsAllowedAddress(_routerUrl, request.Value)).ToDictionary();
        if (map.Values.Except(_protoId2UrlDic.Values).FirstOrDefault() is { } elsewhere)
            LogUtil.LogError($"Ignoring the address {elsewhere} from the server at {_routerUrl}. If the server is behind a proxy, start it with --proxy");
    }

    /// <summary>Repeats an action while the player is signed in.</summary>
    IEnumerator Every(float seconds, Action action)
    {
        while (true)
        {
            yield return Wait.Real(seconds);
            if (IsLogin) action();
        }
    }

    void SetLoginState(ELoginState state)
    {
        LogUtil.Log($"Sign-in: {LoginState} -> {state}");
        LoginState = state;
    }

    sealed partial class ServerState;
}
