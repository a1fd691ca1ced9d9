/*
 * Plays the part of a game that is connected to the channel. SignIn logs in over HTTP if needed,
 * opens a socket and starts Listen, which runs in the background and puts each message into a
 * shared list. Ask sends a request and then takes the reply from that list through Receive. A test
 * has to sign in before it asks for anything.
 */
using System.Net.WebSockets;
using System.Text;

namespace Hedgerow.Tests;

/// <summary>A player on a server's channel, who sends what a test asks for and stores the received messages.</summary>
sealed class ChannelPlayer(string routerUrl, string name) : IDisposable
{
    readonly TestClient machine = new(routerUrl, name);
    /// <summary>
    /// Shared by the listener and the test, so it is only used under a lock on itself.
    /// </summary>
    readonly List<SocketProtoRespBase> received = [];
    /// <summary>
    /// Released once for each stored message, to wake a waiting Receive.
    /// </summary>
    readonly SemaphoreSlim arrivals = new(0);
    ClientWebSocket socket = new();

    public string Id => machine.UserId!;

    /// <summary>The server's reply to the sign-in.</summary>
    public Proto_LoginSocketResp Welcome { get; private set; } = null!;

    public TestClient Machine => machine;

    /// <summary>
    /// Can be called again: it replaces the connection but keeps the player id, so the server sees
    /// the same player return.
    /// </summary>
    public async Task SignIn(int level = 50)
    {
        if (machine.UserId is null) await machine.Login();
        socket.Dispose();
        socket = new ClientWebSocket();
        foreach ((string header, string value) in machine.Headers) socket.Options.SetRequestHeader(header, value);
        await socket.ConnectAsync(new Uri(routerUrl.Replace("http", "ws").Replace("get_router", "channel")), CancellationToken.None);
        // Must run before the sign-in request, as Ask waits for a message that only the listener
        // can store.
        _ = Listen(socket);
        Welcome = await Ask(new Proto_LoginSocketReq
        {
            user_id = machine.UserId, device_id = name, social_token = machine.Token, member_name = name, avatar = "Head_fox", lv = level,
        });
    }

    /// <summary>Signs in as soon as the account is no longer in use on another machine.</summary>
    public Task SignInWhenFree() => TestClient.Until(async () =>
    {
        await SignIn();
        return Welcome.isok;
    }, static isHere => isHere);

    /// <summary>
    /// The reply is recognised by its type alone: the oldest stored message of type TReply is
    /// returned.
    /// </summary>
    public async Task<TReply> Ask<TReply>(SocketProtoReqBase<TReply> request) where TReply : SocketProtoRespBase
    {
        await socket.SendAsync(Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(request)),
            WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);
        return await Receive<TReply>();
    }

    /// <summary>Waits for a message, and removes it from the received ones.</summary>
    public async Task<T> Receive<T>(Func<T, bool>? isMeant = null) where T : SocketProtoRespBase
    {
        while (true)
        {
            lock (received)
            {
                // The list is searched before waiting, because the message may have arrived
                // earlier. A release can also belong to a message that was already taken or has
                // another type, so each wake-up leads to a new search.
                if (received.OfType<T>().FirstOrDefault(message => isMeant?.Invoke(message) ?? true) is { } found)
                {
                    received.Remove(found);
                    return found;
                }
            }
            if (!await arrivals.WaitAsync(TestClient.MaxWaiting)) throw new TimeoutException($"{name} received no {typeof(T).Name}");
        }
    }

    /// <summary>
    /// Counts what is stored now, without waiting or removing anything.
    /// </summary>
    public int Count<T>() where T : SocketProtoRespBase
    {
        lock (received) return received.OfType<T>().Count();
    }

    public void Dispose() => socket.Dispose();

    async Task Listen(ClientWebSocket connection)
    {
        byte[] block = new byte[1 << 20];
        try
        {
            while (true)
            {
                int length = 0;
                WebSocketReceiveResult part;
                // A message can arrive in several parts. Each is written behind the previous one
                // until EndOfMessage, and length is then the size of the whole.
                do length += (part = await connection.ReceiveAsync(new ArraySegment<byte>(block, length, block.Length - length), CancellationToken.None)).Count;
                while (!part.EndOfMessage);
                if (part.MessageType != WebSocketMessageType.Text) return;
                // The message is stored before the release, so whoever wakes up finds it.
                lock (received) received.Add(ChannelMessages.ReadReply(Encoding.UTF8.GetString(block, 0, length))!);
                arrivals.Release();
            }
        }
        catch (Exception error) when (error is WebSocketException or ObjectDisposedException or OperationCanceledException)
        {
            // The connection is closed.
        }
    }
}
