using System.Net.WebSockets;
using System.Text;

namespace Hedgerow;

/// <summary>A WebSocket connection, which can be opened again after it was closed. Its callbacks run on worker threads.
/// Without an address, all operations do nothing.</summary>
public sealed class WebSocketClient : IDisposable
{
    const int MaxMessageLength = 4 << 20;

    /// <summary>The codes of a connection that was closed without a code, and of one that was lost or could not be opened.</summary>
    const ushort NoCode = 1005, ConnectionLost = 1006;

    /// <summary>A confirmation that some servers send for each message. It is ignored.</summary>
    const string Confirmation = "Data sent.";

    /// <summary>The time that a server has to confirm the end of a connection.</summary>
    static readonly TimeSpan CloseTime = TimeSpan.FromSeconds(5);

    Connection? _webSocket;
    Action? _handleConnectCallback;

    public WebSocketClient(string? url)
    {
        Url = url ?? "";
        if (Url.Length == 0) LogUtil.LogError("A WebSocket connection needs an address");
    }

    public string Url { get; }

    public bool IsConnected => _webSocket is { IsOpen: true };

    public Action<string>? HandleOnMessageReceived { get; set; }

    /// <summary>Called for each part of a long message, except the last one.</summary>
    public Action? HandleOnPartReceived { get; set; }

    /// <summary>Receives the message of an error that ends the connection.</summary>
    public Action<string>? HandleOnErrorOccurred { get; set; }

    /// <summary>Called with the close code when the connection has ended for any reason, or could not be opened.</summary>
    public Action<ushort>? HandleOnWebSocketClosed { get; set; }

    /// <summary>Connects and waits until the connection is open or has failed.</summary>
    public void Connect() => ConnectAsync().Wait();

    /// <summary>Connects in the background.</summary>
    /// <param name="callback">Called when the connection is open.</param>
    public Task ConnectAsync(Action? callback = null)
    {
        if (Url.Length == 0) return Task.CompletedTask;
        _handleConnectCallback = callback;
        _webSocket?.End.Cancel();
        Connection connection = _webSocket = new();
        connection.Ended = Task.Run(() => Run(connection));
        return connection.Opened.Task;
    }

    public void Reconnect() => ReconnectAsync().Wait();

    public Task ReconnectAsync() => IsConnected ? Task.CompletedTask : ConnectAsync();

    /// <summary>Calls the callback of <see cref="ConnectAsync"/>, once.</summary>
    public void InvokeConnectAsyncCompletedCallback() => Interlocked.Exchange(ref _handleConnectCallback, null)?.Invoke();

    /// <summary>Sends a message and waits until it has been sent.</summary>
    public void SendMessage(string text) => SendMessageAsync(text).Wait();

    public void SendMessage(byte[] data) => SendMessageAsync(data).Wait();

    /// <summary>Sends a message in the background.</summary>
    /// <param name="callback">Receives whether it was sent. Without an open connection, it is not sent later either.</param>
    public Task SendMessageAsync(string text, Action<bool>? callback = null) => Send(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, callback);

    public Task SendMessageAsync(byte[] data, Action<bool>? callback = null) => Send(data, WebSocketMessageType.Binary, callback);

    /// <summary>Closes the connection and waits until it has ended.</summary>
    public void Close(WebSocketCloseStatus? code = null, string reason = "") => CloseAsync(code, reason).Wait();

    public async Task CloseAsync(WebSocketCloseStatus? code = null, string reason = "")
    {
        if (_webSocket is not { } connection) return;
        connection.CloseCode = (ushort?)code ?? NoCode;
        if (connection.IsOpen)
        {
            connection.End.CancelAfter(CloseTime);
            // The platform's socket always sends a code.
            await connection.Write(socket => socket.CloseOutputAsync(code ?? WebSocketCloseStatus.NormalClosure, reason, connection.End.Token))
                .ConfigureAwait(false);
        }
        else connection.End.Cancel();
        await connection.Ended.ConfigureAwait(false);
    }

    /// <summary>Removes the callbacks and ends the connection, unless it is already being closed.</summary>
    public void Dispose()
    {
        (HandleOnMessageReceived, HandleOnPartReceived, HandleOnErrorOccurred, HandleOnWebSocketClosed, _handleConnectCallback) =
            (null, null, null, null, null);
        if (_webSocket is { CloseCode: null } connection) connection.End.Cancel();
    }

    async Task Send(byte[] data, WebSocketMessageType type, Action<bool>? callback)
    {
        bool isSent = _webSocket is { IsOpen: true } connection
            && await connection.Write(socket => socket.SendAsync(data, type, endOfMessage: true, connection.End.Token)).ConfigureAwait(false);
        callback?.Invoke(isSent);
    }

    async Task Run(Connection connection)
    {
        ushort code = ConnectionLost;
        try
        {
            await connection.Socket.ConnectAsync(new Uri(Url), connection.End.Token);
            connection.IsOpen = true;
            InvokeConnectAsyncCompletedCallback();
            connection.Opened.SetResult();
            code = await Receive(connection);
        }
        catch (Exception error)
        {
            if (connection is { CloseCode: null, End.IsCancellationRequested: false })
            {
                LogUtil.LogWarning($"The connection to {Url} has failed: {error.Message}");
                HandleOnErrorOccurred?.Invoke(error.Message);
            }
        }
        finally
        {
            connection.IsOpen = false;
            connection.Opened.TrySetResult();
            connection.Socket.Dispose();
        }
        if (connection == _webSocket) HandleOnWebSocketClosed?.Invoke(connection.CloseCode ?? code);
    }

    /// <summary>Passes on all messages until the server closes the connection. Returns the close code.</summary>
    async Task<ushort> Receive(Connection connection)
    {
        byte[] block = new byte[16 << 10];
        using var message = new MemoryStream();
        while (true)
        {
            WebSocketReceiveResult part = await connection.Socket.ReceiveAsync(block, connection.End.Token);
            if (part.MessageType == WebSocketMessageType.Close) return (ushort?)part.CloseStatus ?? NoCode;
            message.Write(block, 0, part.Count);
            if (message.Length > MaxMessageLength) return (ushort)WebSocketCloseStatus.MessageTooBig;
            if (!part.EndOfMessage)
            {
                HandleOnPartReceived?.Invoke();
                continue;
            }
            string text = Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length);
            if (text != Confirmation) HandleOnMessageReceived?.Invoke(text);
            message.SetLength(0);
        }
    }

    /// <summary>One connection. The platform's sockets can be opened only once.</summary>
    sealed class Connection
    {
        readonly SemaphoreSlim writing = new(1);

        public ClientWebSocket Socket { get; } = new() { Options = { Proxy = ExternalProxy.Instance } };

        /// <summary>Ends the connection immediately.</summary>
        public CancellationTokenSource End { get; } = new();

        /// <summary>Completes when the connection is open or has failed.</summary>
        public TaskCompletionSource Opened { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public Task Ended { get; set; } = Task.CompletedTask;

        /// <summary>The code with which this side closes the connection, or null if it doesn't.</summary>
        public ushort? CloseCode { get; set; }

        public volatile bool IsOpen;

        /// <summary>Writes in the order of the calls, because a socket accepts only one message at a time. Returns whether it succeeded.</summary>
        public async Task<bool> Write(Func<ClientWebSocket, Task> write)
        {
            await writing.WaitAsync().ConfigureAwait(false);
            try
            {
                await write(Socket).ConfigureAwait(false);
                return true;
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException or ObjectDisposedException or InvalidOperationException)
            {
                // The connection has ended, which the receiving side reports.
                return false;
            }
            finally
            {
                writing.Release();
            }
        }
    }
}
