using System.Collections;
using System.Text;

namespace Hedgerow;

/// <summary>How far the player's sign-in has come.</summary>
public enum ELoginState { None, Loging, ArchieveDeletedAndRelogin, ArchieveReplace, ArchieveConflict, LoginSuccess, LoginFailed }

/// <summary>The game's way to its server: sends requests and knows where they go. Each feature adds its own part.</summary>
public sealed partial class HttpWrapper : SingletonBehaviour<HttpWrapper>
{
    /// <summary>Seconds between looks at the clock, and between what is told and asked while the player is signed in.</summary>
    const float ClockRate = 5, ServerTimeRate = 600, UserInfoRate = 120, DayRate = 300, MailRate = 60, FilmRate = 20;

    Dictionary<string, string> _protoId2UrlDic = [];
    string _routerUrl = "";

    /// <summary>What the server has said of the player. Each feature keeps its part here: another player begins with nothing of it.</summary>
    Told told = new();

    /// <summary>Who answers; none until it has said so.</summary>
    internal KnownServer? Server { get; private set; }

    public ELoginState LoginState { get; private set; }

    public bool IsLogin => LoginState == ELoginState.LoginSuccess;

    static HttpClient Http => GameManager.instance.Http;

    static UserData Player => UserDataManager.instance.UserData;

    /// <summary>Signs in with a server. Nothing is sent before there is one.</summary>
    /// <param name="routerUrl">Where it tells the addresses of all requests.</param>
    /// <param name="isOwn">Whether the game has started it itself.</param>
    public void UseServer(string routerUrl, bool isOwn = false)
    {
        ClearQueue();
        (_routerUrl, Server) = (routerUrl, null);
        string question = Guid.NewGuid().ToString("N");
        HttpRequest(new Proto_GetRouterReq { question = question }, reply =>
        {
            TakeAddresses(reply);
            Server = new KnownServer(routerUrl, isOwn || ServerName.IsSigned(reply.server, reply.proof, question) ? reply.server : null, isOwn);
            Meet(Server);
        }, enqueue: true);
    }

    /// <summary>Asks the server of this build for its addresses, before anybody signs in there. False without one, and without a network.</summary>
    public bool FindServer()
    {
        if (!GameConfig.Current.HasServer || !Http.Transport.HasNetwork(GameConfig.Current.RouterUrl)) return false;
        _routerUrl = GameConfig.Current.RouterUrl;
        HttpRequest(new Proto_GetRouterReq(), TakeAddresses, enqueue: true);
        return true;
    }

    /// <summary>Asks whether the game must be updated. False while nobody knows where to ask; only an answer calls back.</summary>
    public bool RequestUpdateCheck(Action<Proto_UpdateABResp> onAnswer)
    {
        var question = new Proto_UpdateABReq();
        if (GetProtoUrl(question.ProtoId) is null) return false;
        HttpRequest(question, onAnswer, enqueue: true);
        return true;
    }

    /// <summary>Where a request goes; none until the server has told it.</summary>
    public string? GetProtoUrl(string protoId) => protoId == "get_router" ? _routerUrl : _protoId2UrlDic.GetValueOrDefault(protoId);

    /// <summary>Sends a request and hands over its reply. Another garden that goes on here meanwhile hears nothing:
    /// for the one that has asked, the answer got lost.</summary>
    /// <param name="enqueue">Whether the request waits for those before it, and is sent until it succeeds.</param>
    /// <param name="showLoading">Whether the player has to wait for it.</param>
    /// <param name="showTips">Whether the player is told when it fails.</param>
    /// <param name="onTipsConfirmed">What follows when the player has read that.</param>
    /// <param name="alsoFailed">Whether a failure calls back too, with an empty reply whose status is below 0.</param>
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
        UserData? asker = Server is null ? null : Player;
        message.HandleResponse = reply =>
        {
            if (asker is not null && asker != Player) return;
            if (reply is not null) onReply?.Invoke((T)reply);
            else if (alsoFailed) onReply?.Invoke(new T { RequestResult = message.ResultCode, status = -(int)message.ResultCode });
        };
        Http.Request(message);
    }

    /// <summary>Fetches a text from anywhere while the player waits. Nobody is called back when that fails.</summary>
    public IEnumerator DoGetRequest(string url, Action<string> onComplete)
    {
        Permanent_CircleLoading.instance.Show();
        Task<HttpReply> answer = Http.Transport.HasNetwork(url) ? Http.Transport.Get(url) : Task.FromResult(new HttpReply(EHttpRequestResult.NoInternet, []));
        yield return Wait.Until(() => answer.IsCompleted);
        Permanent_CircleLoading.instance.Close();
        if (answer.Result is (EHttpRequestResult.Success, var bytes)) onComplete(Encoding.UTF8.GetString(bytes));
        else LogUtil.LogWarning($"Nothing comes from {url}: {answer.Result.Result}");
    }

    /// <summary>Forgets the sign-in, what the server has said of the player, and all that was to be sent.</summary>
    public void Logout()
    {
        LoginState = ELoginState.None;
        (_login, told) = (null, new Told());
        ClearQueue();
    }

    public void ClearQueue() => Http.ClearQueue();

    /// <summary>Tells the server a new name or head at once.</summary>
    public void OnUserInfoChanged()
    {
        if (!IsLogin) return;
        UserData player = UserDataManager.instance.UserData;
        HttpRequest(new Proto_UpdateUserInfoReq { name = player.UserName, avatar = player.Head.CurrentHead });
        WebSocketWrapper.instance.RequestSetMyMemberInfo();
    }

    /// <summary>Asks for the server's time. One on this machine is not asked: it knows no other than the machine, and takes over all its mistakes.</summary>
    public void RequestServerTime()
    {
        if (Uri.TryCreate(_routerUrl, UriKind.Absolute, out Uri? server) && server.IsLoopback) return;
        HttpRequest(new Proto_ServerTimeReq(), reply =>
        {
            if (reply.status == 0) TimeManager.instance.SetServerTimestamp(reply.server_timestamp / 1000);
        });
    }

    protected override void Created()
    {
        base.Created();
        Run(Every(ServerTimeRate, RequestServerTime));
        Run(Every(UserInfoRate, OnUserInfoChanged));
        Run(Every(DayRate, RequestDay));
        Run(Every(MailRate, RequestGetEmail));
        Run(Every(FilmRate, SettleFilms));
        Run(Every(ClockRate, () =>
        {
            if (TimeManager.instance.IsServerTimeNeeded) RequestServerTime();
        }));
        this.Hear(DispatcherName.SCENE_LOAD_COMPLETE, RequestActivityList);
    }

    void TakeAddresses(Proto_GetRouterResp reply)
    {
        Dictionary<string, string> named = reply.GetProtoId2UrlDic();
        _protoId2UrlDic = named.Where(request => KnownServer.MaySend(_routerUrl, request.Value)).ToDictionary();
        if (named.Values.Except(_protoId2UrlDic.Values).FirstOrDefault() is { } elsewhere)
            LogUtil.LogError($"Nothing is sent to {elsewhere}, which the server at {_routerUrl} names. If that stands behind a proxy, it has to know it");
    }

    /// <summary>Does something again and again while the player is signed in.</summary>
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

    sealed partial class Told;
}
