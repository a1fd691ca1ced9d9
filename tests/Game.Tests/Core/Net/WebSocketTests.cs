/*
 * Connects a WebSocketClient to a real listener on this machine and checks how it opens, closes,
 * sends and receives. The client's callbacks fill two blocking collections, from which Next takes
 * one entry at a time. Accept has to be started before the client connects, as the handshake needs
 * both sides.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;

namespace Hedgerow.Tests;

public sealed class WebSocketTests : IDisposable
{
    readonly LocalListener listener = new();
    readonly WebSocketClient client;
    readonly BlockingCollection<string> received = [];
    readonly BlockingCollection<int> closed = [];

    public WebSocketTests() =>
        client = new($"ws://{listener.Address}") { HandleOnMessageReceived = received.Add, HandleOnWebSocketClosed = code => closed.Add(code) };

    public void Dispose()
    {
        client.Dispose();
        listener.Dispose();
    }

    [Fact]
    public async Task A_connection_reports_why_it_has_ended_and_can_be_opened_again()
    {
        // Nothing listens yet, so the attempt ends with 1006, the code for a connection that was
        // lost without a closing message.
        client.Connect();
        Assert.Equal((1006, false), (Next(closed), client.IsConnected));

        listener.Http.Start();
        Task<WebSocket> accepted = Accept();
        client.Connect();
        WebSocket server = await accepted;
        // Sends only the server's half of the closing handshake, with a code from the range for
        // private use, which must reach the callback unchanged.
        await server.CloseOutputAsync((WebSocketCloseStatus)4000, "", CancellationToken.None);
        Assert.Equal((4000, false), (Next(closed), client.IsConnected));

        accepted = Accept();
        client.Reconnect();
        server = await accepted;
        Assert.True(client.IsConnected);
        // The server doesn't confirm the end, but stops.
        Task closing = client.CloseAsync(WebSocketCloseStatus.NormalClosure, "Good night");
        WebSocketReceiveResult end = await server.ReceiveAsync(new byte[100], CancellationToken.None);
        // CloseAsync must finish although its confirmation never comes, and still report 1000.
        server.Dispose();
        await closing;
        Assert.Equal((WebSocketCloseStatus.NormalClosure, "Good night", 1000), (end.CloseStatus, end.CloseStatusDescription, Next(closed)));
    }

    [Fact]
    public async Task Messages_arrive_in_order_and_only_while_the_connection_is_open()
    {
        var sent = new List<bool>();
        await client.SendMessageAsync("too early", sent.Add);
        listener.Http.Start();
        Task<WebSocket> accepted = Accept();
        client.Connect();
        using WebSocket server = await accepted;
        // Both sends start without waiting for each other, yet the server must receive two whole
        // messages in this order.
        await Task.WhenAll(client.SendMessageAsync("one", sent.Add), client.SendMessageAsync("two", sent.Add));
        Assert.Equal([false, true, true], sent);
        byte[] block = new byte[100];
        foreach (string expected in (string[])["one", "two"])
            Assert.Equal(expected, Encoding.UTF8.GetString(block, 0, (await server.ReceiveAsync(block, CancellationToken.None)).Count));

        // The first text only confirms a message.
        foreach (string text in (string[])["Data sent.", "three"])
            await server.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
        // Taking the first entry is enough: had the confirmation been passed on, it would come out
        // before "three".
        Assert.Equal("three", Next(received));
    }

    /// <summary>
    /// The time limit turns a callback that never comes into a failed test instead of an endless
    /// wait.
    /// </summary>
    static T Next<T>(BlockingCollection<T> items) => items.TryTake(out T? item, TestClient.MaxWaiting) ? item : throw new TimeoutException();

    async Task<WebSocket> Accept() => (await (await listener.Http.GetContextAsync()).AcceptWebSocketAsync(null)).WebSocket;
}
