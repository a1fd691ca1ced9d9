using System.Collections.Concurrent;

namespace Hedgerow;

/// <summary>The persistent connection to the server while the player is signed in, for everything that other players do. Reconnects automatically.</summary>
[AutoCreateOnGameStart(Priority = 120)]
public sealed partial class WebSocketWrapper : SingletonBehaviour<WebSocketWrapper>
{
    /// <summary>Seconds before a reconnect, before another sign-in attempt while the player is signed in on another machine,
    /// between pings, and before a server that does not reply is considered disconnected.</summary>
    const float RECONNECT_INTERVAL = 5, LoginInterval = 3, PingInterval = 15, WAITING_FOR_RESP_MAXTIME = 15;

    /// <summary>Seconds before a loading indicator appears.</summary>
    const float LoadingDelay = 1;

    readonly Dictionary<Type, Action<SocketProtoRespBase>> _responseHandlers = [];

    /// <summary>Events from worker threads, queued for the main thread.</summary>
    readonly ConcurrentQueue<Action> events = [];
    WebSocketClient? _socket;
    Tween? retry;
    volatile bool _isWaitingForResp;
    bool isPlayerWaiting;
    float _waitingForRespTimer, sincePing;

    /// <summary>Whether the player is signed in on this connection.</summary>
    public bool IsLogined { get; private set; }

    /// <summary>Whether the player is signed in on another machine.</summary>
    public bool IsElsewhere { get; private set; }

    /// <summary>Whether a message from the server is expected.</summary>
    internal bool IsReplyPending => _isWaitingForResp && events.IsEmpty;

    public void Connect()
    {
        ClearAllWebSocketData();
        string? url = GameConfig.Current.WebSocketUrl is { Length: > 0 } own ? own : HttpWrapper.instance.GetProtoUrl("channel");
        if (url is null) return;
        WebSocketClient socket = null!;
        socket = _socket = new WebSocketClient
        {
            HandleOnConnected = () => Enqueue(Login),
            HandleOnWebSocketClosed = () => Enqueue(OnDisconnected),
            HandleOnMessageReceived = text =>
            {
                _isWaitingForResp = false;
                if (ChannelMessages.ReadReply(text) is { } message) Enqueue(() => Receive(message));
            },
        };
        (_waitingForRespTimer, _isWaitingForResp) = (0, true);
        socket.ConnectAsync(url);

        // Events of an earlier connection are ignored.
        void Enqueue(Action action) => events.Enqueue(() =>
        {
            if (socket == _socket) action();
        });
    }

    /// <summary>Sends a message and passes on its reply. Only one message of each type can wait for its reply at a time.</summary>
    /// <param name="showLoading">Whether to show a loading indicator, so that the player has to wait.</param>
    /// <returns>Whether the message was sent.</returns>
    public bool SendMessage<TReply>(SocketProtoReqBase<TReply> request, Action<TReply>? onReply = null, bool showLoading = false)
        where TReply : SocketProtoRespBase
    {
        // The server does not reply before the player is signed in. The callback would wait forever and block later messages of its type.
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

    /// <summary>Closes the connection until the player signs in again.</summary>
    public void ClearAllWebSocketData()
    {
        IsLogined = false;
        if (!IsGone) HideLoading();
        retry?.Kill();
        _socket?.Dispose();
        _socket = null;
        _isWaitingForResp = false;
        _responseHandlers.Clear();
    }

    protected override void Update()
    {
        // One message per frame, so that a long chat does not block the game, and none while the scene is changing.
        if (!GameManager.instance.Scene.IsLoadingScene && events.TryDequeue(out Action? action)) World.Guard(action, "Handling a message of the channel");
        if (_socket is null) return;
        RefreshLeaderboards();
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
            HideLoading();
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
            IsElsewhere = reply.error?.error_code == ErrorInfo.SignedInElsewhere;
            if (IsElsewhere)
            {
                if (!window.ExistWindow(nameof(Page_AccountClash)) && !window.IsWaiting(nameof(Page_AccountClash)))
                    window.ShowWindow(nameof(Page_AccountClash));
                retry = Delay(LoginInterval, Login);
                return;
            }
            window.RemoveWillOpenWindow(nameof(Page_AccountClash));
            if (!reply.isok)
            {
                // The server no longer knows the player, so sign in again.
                retry = Delay(LoginInterval, static () => HttpWrapper.instance.RequestLogin());
                return;
            }
            Teams.OnLoginSuccess(reply);
            MessageDispatcher.SendMessage(DispatcherName.SOCKET_LOGIN_SUCCESS);
            // Get the progress that was made on the other machine.
            if (wasElsewhere || reply.is_outdated) HttpWrapper.instance.RequestLogin();
        });
    }

    void OnDisconnected()
    {
        bool wasLogined = IsLogined;
        ClearAllWebSocketData();
        if (wasLogined) MessageDispatcher.SendMessage(DispatcherName.SOCKET_DISCONNECT);
        // Without a server, the game can't detect when the other machine is done: the player continues here, and chooses between the two later.
        if (IsElsewhere) GameManager.instance.Window.GetUIBase<Page_AccountClash>()?.ReturnBack();
        if (HttpWrapper.instance.IsLogin) retry = Delay(RECONNECT_INTERVAL, Connect);
    }

    void HideLoading()
    {
        if (isPlayerWaiting) Permanent_CircleLoading.instance.Close();
        isPlayerWaiting = false;
    }
}
