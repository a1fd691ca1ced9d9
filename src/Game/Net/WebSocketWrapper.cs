using System.Collections.Concurrent;

namespace Hedgerow;

/// <summary>The channel to the server that stays open while the player is signed in: for all that others do. It comes back by itself.</summary>
public sealed partial class WebSocketWrapper : SingletonBehaviour<WebSocketWrapper>
{
    /// <summary>Seconds until it connects again, signs in again while the player is signed in elsewhere,
    /// shows that it is there, and gives up on a silent server.</summary>
    const float RECONNECT_INTERVAL = 5, LoginInterval = 3, PingInterval = 15, WAITING_FOR_RESP_MAXTIME = 15;

    /// <summary>Seconds before a player who has to wait sees it.</summary>
    const float LoadingDelay = 1;

    readonly Dictionary<Type, Action<SocketProtoRespBase>> _responseHandlers = [];

    /// <summary>What workers have heard, for the main thread.</summary>
    readonly ConcurrentQueue<Action> heard = [];
    WebSocketClient? _socket;
    Tween? later;
    volatile bool _isWaitingForResp;
    bool isPlayerWaiting;
    float _waitingForRespTimer, sincePing;

    /// <summary>Whether the player is signed in on it.</summary>
    public bool IsLogined { get; private set; }

    /// <summary>Whether the player is signed in with another machine.</summary>
    public bool IsElsewhere { get; private set; }

    /// <summary>Whether it is the server's turn to say something.</summary>
    internal bool IsServerAsked => _isWaitingForResp && heard.IsEmpty;

    public void Connect()
    {
        ClearAllWebSocketData();
        string? url = GameConfig.Current.WebSocketUrl is { Length: > 0 } own ? own : HttpWrapper.instance.GetProtoUrl("channel");
        if (url is null) return;
        WebSocketClient socket = null!;
        socket = _socket = new WebSocketClient
        {
            HandleOnConnected = () => Hand(Login),
            HandleOnWebSocketClosed = () => Hand(OnDisconnected),
            HandleOnMessageReceived = text =>
            {
                _isWaitingForResp = false;
                if (ChannelMessages.ReadReply(text) is { } message) Hand(() => Receive(message));
            },
        };
        (_waitingForRespTimer, _isWaitingForResp) = (0, true);
        socket.ConnectAsync(url);

        // What an earlier connection had to say means nothing any more.
        void Hand(Action action) => heard.Enqueue(() =>
        {
            if (socket == _socket) action();
        });
    }

    /// <summary>Sends a message and hands over its answer. Of each kind one can wait for its answer at a time.</summary>
    /// <param name="showLoading">Whether the player has to wait for the answer.</param>
    /// <returns>Whether the message was sent.</returns>
    public bool SendMessage<TReply>(SocketProtoReqBase<TReply> request, Action<TReply>? onReply = null, bool showLoading = false)
        where TReply : SocketProtoRespBase
    {
        // Before the player is signed in nobody answers: who asks would wait, and could never ask again.
        if (onReply is not null && !IsLogined && typeof(TReply) != typeof(Proto_LoginSocketResp))
        {
            if (showLoading) Permanent_FloatTips.Say("common_no_network");
            return false;
        }
        if (_socket is null || onReply is not null && !_responseHandlers.TryAdd(typeof(TReply), reply => onReply((TReply)reply))) return false;
        if (showLoading)
        {
            isPlayerWaiting = true;
            Permanent_CircleLoading.instance.ShowDelay(LoadingDelay);
        }
        if (!_isWaitingForResp) (_waitingForRespTimer, _isWaitingForResp) = (0, true);
        _socket.SendMessage(JsonHelper.SerializeObject(request));
        return true;
    }

    /// <summary>Ends it until the player signs in again.</summary>
    public void ClearAllWebSocketData()
    {
        IsLogined = false;
        if (!IsGone) LetPlayerGoOn();
        later?.Kill();
        _socket?.Dispose();
        _socket = null;
        _isWaitingForResp = false;
        _responseHandlers.Clear();
    }

    protected override void Update()
    {
        // One message a frame: a long chat streams in, and a page that is being replaced hears nothing.
        if (!GameManager.instance.Scene.IsLoadingScene && heard.TryDequeue(out Action? action)) World.Guard(action, "Handling a message of the channel");
        if (_socket is null) return;
        KeepRanksFresh();
        if ((sincePing += World.StepTime) >= PingInterval)
        {
            sincePing = 0;
            SendMessage(new Proto_PingReq());
        }
        if (_isWaitingForResp && (_waitingForRespTimer += World.StepTime) > WAITING_FOR_RESP_MAXTIME) OnDisconnected();
    }

    protected override void Destroyed() => ClearAllWebSocketData();

    void Receive(SocketProtoRespBase message)
    {
        if (message is SocketBroadcastProtoBase broadcast) DispatchBroadcast(broadcast);
        else if (_responseHandlers.Remove(message.GetType(), out Action<SocketProtoRespBase>? handler))
        {
            LetPlayerGoOn();
            handler(message);
        }
    }

    void Login()
    {
        UserData player = UserDataManager.instance.UserData;
        SendMessage(new Proto_LoginSocketReq
        {
            user_id = player.UserId,
            device_id = HttpWrapper.instance.Server?.DeviceId,
            social_token = MemoryHelper.GetSocialToken(),
            lv = player.MaxPassLevelId + 1,
            chat_index = MemoryHelper.GetChatIndex(),
            member_name = player.UserName,
            avatar = player.Head.CurrentHead,
            appversion = GameConfig.Current.VersionName,
        }, reply =>
        {
            WindowHandler window = GameManager.instance.Window;
            bool wasElsewhere = IsElsewhere;
            IsLogined = reply.isok;
            IsElsewhere = reply.error?.error_code == ErrorInfo.Elsewhere;
            if (IsElsewhere)
            {
                if (!window.ExistWindow(nameof(Page_AccountClash)) && !window.IsWaiting(nameof(Page_AccountClash)))
                    window.ShowWindow(nameof(Page_AccountClash));
                later = Delay(LoginInterval, Login);
                return;
            }
            window.RemoveWillOpenWindow(nameof(Page_AccountClash));
            if (!reply.isok)
            {
                // The server has forgotten the player, and is told anew.
                later = Delay(LoginInterval, static () => HttpWrapper.instance.RequestLogin());
                return;
            }
            Teams.OnLoginSuccess(reply);
            MessageDispatcher.SendMessage(DispatcherName.SOCKET_LOGIN_SUCCESS);
            // What was played there goes on here.
            if (wasElsewhere || reply.is_outdated) HttpWrapper.instance.RequestLogin();
        });
    }

    void OnDisconnected()
    {
        bool wasLogined = IsLogined;
        ClearAllWebSocketData();
        if (wasLogined) MessageDispatcher.SendMessage(DispatcherName.SOCKET_DISCONNECT);
        // Without a server nobody can tell when the other machine is done: the player goes on here, and chooses when it is back.
        if (IsElsewhere) GameManager.instance.Window.GetUIBase<Page_AccountClash>()?.ReturnBack();
        if (HttpWrapper.instance.IsLogin) later = Delay(RECONNECT_INTERVAL, Connect);
    }

    void LetPlayerGoOn()
    {
        if (isPlayerWaiting) Permanent_CircleLoading.instance.Close();
        isPlayerWaiting = false;
    }
}
