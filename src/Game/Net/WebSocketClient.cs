using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Hedgerow;

/// <summary>A WebSocket connection for text messages. Its callbacks run on worker threads.</summary>
public sealed class WebSocketClient : IDisposable
{
    const int MaxMessageLength = 4 << 20;

    readonly ClientWebSocket socket = new() { Options = { Proxy = ExternalProxy.Instance } };
    readonly CancellationTokenSource end = new();
    readonly Channel<string> toSend = System.Threading.Channels.Channel.CreateUnbounded<string>();

    /// <summary>Called once when the connection is open, for each message, and once when the connection is closed for any reason.</summary>
    public required Action HandleOnConnected, HandleOnWebSocketClosed;
    public required Action<string> HandleOnMessageReceived;

    /// <summary>Connects in the background.</summary>
    public void ConnectAsync(string url) => Task.Run(async () =>
    {
        try
        {
            await socket.ConnectAsync(new Uri(url), end.Token);
            HandleOnConnected();
            await Task.WhenAny(Send(), Receive());
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or UriFormatException or ArgumentException)
        {
            if (!end.IsCancellationRequested) LogUtil.LogWarning($"The channel to {url} can't be opened: {error.Message}");
        }
        HandleOnWebSocketClosed();
    });

    /// <summary>Queues a text, which is sent as soon as the connection is open.</summary>
    public void SendMessage(string text) => toSend.Writer.TryWrite(text);

    /// <summary>Closes the connection.</summary>
    public void Dispose()
    {
        end.Cancel();
        socket.Dispose();
    }

    async Task Send()
    {
        await foreach (string text in toSend.Reader.ReadAllAsync(end.Token))
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, end.Token);
    }

    async Task Receive()
    {
        byte[] block = new byte[16 << 10];
        using var text = new MemoryStream();
        while (true)
        {
            WebSocketReceiveResult part = await socket.ReceiveAsync(block, end.Token);
            text.Write(block, 0, part.Count);
            if (part.MessageType == WebSocketMessageType.Close || text.Length > MaxMessageLength) return;
            if (!part.EndOfMessage) continue;
            HandleOnMessageReceived(Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length));
            text.SetLength(0);
        }
    }
}
