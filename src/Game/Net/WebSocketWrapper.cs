using System.Collections.Concurrent;
using System.Net.WebSockets;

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

    /// <summary>The time in each frame after which further messages wait for the next one.</summary>
    static readonly TimeSpan MaxHandlingTime = TimeSpan.FromMilliseconds(4);

    readonly Dictionary<Type, Action<SocketProtoRespBase>> _responseHandlers = [];

    /// <summary>Requests that had to wait for the reply to another one of the same type. They are sent after the next reply.</summary>
    readonly HashSet<Action> postponed = [];

    /// <summary>Events from worker threads, queued for the main thread.</summary>
    readonly ConcurrentQueue<Action> events = [];
    WebSocketClient? _socket;
    Tween? retry;
    volatile bool _isWaitingForResp;
    bool isPlayerWaiting;
    float _waitingForRespTimer, sincePing;

    /// <summary>How often the connection was lost since it was last open.</summary>
    int _reconnectCount;

    /// <summary>The player for whom the connection was opened; null if the server has refused them.</summary>
    string? userId;

    /// <summary>Whether the player is signed in on this connection.</summary>
    public bool IsLogined { get; private set; }

    /// <summary>Whether the player is signed in on another machine.</summary>
    public bool IsElsewhere { get; private set; }

    /// <summary>Whether a message from the server is expected.</summary>
    internal bool IsReplyPending => _isWaitingForResp && events.IsEmpty;

    /// <summary>Whether a sign-in of the player should open a new connection, because there is none or it belongs to another player.</summary>
    public bool IsNeedConnect => _socket is null || (!_socket.IsConnected && _reconnectCount == 0) || userId != UserDataManager.instance.UserData.UserId;

    public void Connect()
    {
        ClearAllWebSocketData();
        string? url = GameConfig.Current.WebSocketUrl is { Length: > 0 } own ? own : HttpWrapper.instance.GetProtoUrl("channel");
        if (url is null) return;
        userId = UserDataManager.instance.UserData.UserId;
        WebSocketClient socket = _socket = new WebSocketClient(url);
        socket.HandleOnWebSocketClosed = _ => Enqueue(OnDisconnected);
        // With a slow connection, the history of the team can take longer than the time limit.
        socket.HandleOnPartReceived = () => _waitingForRespTimer = 0;
        socket.HandleOnMessageReceived = text =>
        {
            _isWaitingForResp = false;
            if (ChannelMessages.ReadReply(text) is { } message) Enqueue(() => Receive(message));
        };
        (_waitingForRespTimer, _isWaitingForResp) = (0, true);
        socket.ConnectAsync(() => Enqueue(() =>
        {
            // After a restart of the server, the machine on which the player was playing signs in first.
            if (IsElsewhere && _reconnectCount > 0) (_isWaitingForResp, retry) = (false, Delay(RECONNECT_INTERVAL + 1, Login));
            else Login();
            _reconnectCount = 0;
        }));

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
        if (_socket is not { IsConnected: true } || (onReply is not null && !IsLogined && typeof(TReply) != typeof(Proto_LoginSocketResp)))
        {
            if (showLoading) Permanent_FloatTips.Say("common_no_network");
            return false;
        }
        if (onReply is not null && !_responseHandlers.TryAdd(typeof(TReply), reply => onReply((TReply)reply))) return false;
        if (showLoading)
        {
            isPlayerWaiting = true;
            Permanent_CircleLoading.instance.ShowDelay(LoadingDelay);
        }
        if (!_isWaitingForResp) (_waitingForRespTimer, _isWaitingForResp) = (0, true);
        _socket.SendMessageAsync(JsonHelper.SerializeObject(request));
        return true;
    }

    /// <summary>Signs the player in on the open connection.</summary>
    public void Login()
    {
        UserData player = UserDataManager.instance.UserData;
        (string? social_id, string? social_type, string? social_token) = RequestEnvelope.Account;
        SendMessage(new Proto_LoginSocketReq
        {
            user_id = player.UserId,
            device_id = HttpWrapper.instance.Server?.DeviceId,
            social_id = social_id,
            social_type = social_type,
            social_token = social_token,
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
                // The server no longer knows the player, so sign in again. The page would hold back the reply.
                window.GetUIBase<Page_AccountClash>()?.ReturnBack();
                userId = null;
                retry = Delay(LoginInterval, static () => HttpWrapper.instance.RenewLogin());
                return;
            }
            Teams.OnLoginSuccess(reply);
            MessageDispatcher.SendMessage(DispatcherName.SOCKET_LOGIN_SUCCESS);
            // Get the progress that was made on the other machine.
            if (wasElsewhere || reply.is_outdated) HttpWrapper.instance.RenewLogin();
        });
    }

    /// <summary>Shows the server that the game is still connected.</summary>
    public void Ping() => SendMessage(new Proto_PingReq());

    /// <summary>Closes the connection in the background. If the player is signed in, the game then connects again.</summary>
    public void CloseWebSocket() => _socket?.CloseAsync();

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
        postponed.Clear();
    }

    protected override void Update()
    {
        // At least one message per frame, and others as long as they don't block the game. None while the scene is changing.
        long start = Device.Clock.GetTimestamp();
        while (!GameManager.instance.Scene.IsLoadingScene && events.TryDequeue(out Action? action))
        {
            World.Guard(action, "Handling a message of the channel");
            if (Device.Clock.GetElapsedTime(start) > MaxHandlingTime) break;
        }
        if (_socket is null) return;
        RefreshLeaderboards();
        if ((sincePing += World.StepTime) >= PingInterval)
        {
            sincePing = 0;
            Ping();
        }
        if (_isWaitingForResp && (_waitingForRespTimer += World.StepTime) > WAITING_FOR_RESP_MAXTIME) OnDisconnected();
    }

    protected override void Destroyed()
    {
        _socket?.CloseAsync(WebSocketCloseStatus.NormalClosure);
        ClearAllWebSocketData();
    }

    void Receive(SocketProtoRespBase message)
    {
        if (message is SocketBroadcastProtoBase broadcast) DispatchBroadcast(broadcast);
        else if (_responseHandlers.Remove(message.GetType(), out Action<SocketProtoRespBase>? handler))
        {
            HideLoading();
            handler(message);
            Action[] next = [.. postponed];
            postponed.Clear();
            foreach (Action request in next) request();
        }
        // Even a reply without a handler can be the first to show that the operator has removed the team.
        else LeaveLostTeam(message);
    }

    void OnDisconnected()
    {
        bool wasLogined = IsLogined;
        ClearAllWebSocketData();
        _reconnectCount++;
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
