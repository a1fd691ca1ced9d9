using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Hedgerow;

/// <summary>One connection that stays open and carries texts both ways. What it hears, it tells on workers.</summary>
public sealed class WebSocketClient : IDisposable
{
    const int LongestMessage = 4 << 20;

    readonly ClientWebSocket socket = new() { Options = { Proxy = OutwardProxy.Instance } };
    readonly CancellationTokenSource end = new();
    readonly Channel<string> toSend = Channel.CreateUnbounded<string>();

    /// <summary>Called once when it is open, with each text, and once when it is over, whatever the reason.</summary>
    public required Action HandleOnConnected, HandleOnWebSocketClosed;
    public required Action<string> HandleOnMessageReceived;

    /// <summary>Opens it in the background.</summary>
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

    /// <summary>Sends a text as soon as it is open.</summary>
    public void SendMessage(string text) => toSend.Writer.TryWrite(text);

    /// <summary>Ends it.</summary>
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
            if (part.MessageType == WebSocketMessageType.Close || text.Length > LongestMessage) return;
            if (!part.EndOfMessage) continue;
            HandleOnMessageReceived(Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length));
            text.SetLength(0);
        }
    }
}
