using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>The channels that stay open to games. Who speaks on one is known by it, never by what a message says.</summary>
sealed class Channels(Store store) : IDisposable
{
    const int LongestMessage = 64 << 10, MostEachSecond = 20;

    readonly ConcurrentDictionary<string, Session> sessions = [];
    readonly CancellationTokenSource end = new();

    /// <summary>Ends all of them.</summary>
    public void Dispose() => end.Cancel();

    /// <summary>Listens to a game until it goes.</summary>
    public async Task Serve(HttpContext http)
    {
        using WebSocket socket = await http.WebSockets.AcceptWebSocketAsync();
        var session = new Session(socket, end.Token);
        try
        {
            while (await session.Receive() is { } text)
                if (ChannelMessages.ReadRequest(text) is { } message) await Answer(session, message);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException)
        {
            // The game has gone without a word.
        }
        finally
        {
            if (session.Player is { } player) sessions.TryRemove(new(player, session));
        }
    }

    async Task Answer(Session session, SocketProtoReqBase message)
    {
        switch (message)
        {
            case Proto_PingReq: await session.Send(new Proto_PingResp { isok = true, ts = Clock.Now.ToUnixTimeMilliseconds() }); break;
            case Proto_LoginSocketReq login: await session.Send(await Login(session, login)); break;
        }
    }

    /// <summary>A game takes over its own earlier channel; that of another machine keeps the player.</summary>
    async Task<Proto_LoginSocketResp> Login(Session session, Proto_LoginSocketReq login)
    {
        string device = Accounts.DigestOf(login.device_id);
        if (string.IsNullOrEmpty(login.user_id) || await store.Do(db => Accounts.CurrentOf(db, device)) != login.user_id) return new();
        (session.Player, session.Device) = (login.user_id, device);
        if (sessions.GetOrAdd(login.user_id, session) is var other && other != session)
        {
            if (other.Device != device) return new() { error = new ErrorInfo { error_code = ErrorInfo.Elsewhere } };
            sessions[login.user_id] = session;
            other.End();
        }
        return new() { isok = true, cur_ts = Clock.Now.ToUnixTimeMilliseconds() };
    }

    /// <summary>One game's channel.</summary>
    sealed class Session(WebSocket socket, CancellationToken endOfAll)
    {
        readonly byte[] text = new byte[LongestMessage];
        readonly SemaphoreSlim turn = new(1);
        readonly CancellationTokenSource end = CancellationTokenSource.CreateLinkedTokenSource(endOfAll);
        int messages;
        long second;

        /// <summary>Who speaks here, once they have signed in.</summary>
        public string? Player;
        public string? Device;

        /// <summary>The next text; none when the game has left, or says too much.</summary>
        public async Task<string?> Receive()
        {
            int length = 0;
            WebSocketReceiveResult part;
            do
            {
                part = await socket.ReceiveAsync(new ArraySegment<byte>(text, length, text.Length - length), end.Token);
                length += part.Count;
                if (part.MessageType != WebSocketMessageType.Text || length == text.Length) return null;
            }
            while (!part.EndOfMessage);
            if (Environment.TickCount64 / 1000 is var now && now != second) (second, messages) = (now, 0);
            return ++messages <= MostEachSecond ? Encoding.UTF8.GetString(text, 0, length) : null;
        }

        public async Task Send(SocketProtoRespBase message)
        {
            await turn.WaitAsync(end.Token);
            try
            {
                await socket.SendAsync(Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(message)), WebSocketMessageType.Text, endOfMessage: true, end.Token);
            }
            finally
            {
                turn.Release();
            }
        }

        public void End() => end.Cancel();
    }
}
