using System.Buffers;
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>The web sockets that stay open to games. Who speaks on one is known by it, never by what a message says.
/// Each feature adds what it knows to answer.</summary>
sealed class Channels(Store store) : IDisposable
{
    /// <summary>Bytes of a message, before and after its sender is known, and messages in a second.</summary>
    const int LongestGreeting = 2 << 10, LongestMessage = 16 << 10, MostEachSecond = 20;

    /// <summary>Channels from one address whose players are not known yet, and how long they may stay so.</summary>
    const int MostStrangers = 500;
    static readonly TimeSpan TimeToSignIn = TimeSpan.FromSeconds(10);

    readonly PartitionedRateLimiter<string> strangers = PartitionedRateLimiter.Create<string, string>(static address =>
        RateLimitPartition.GetConcurrencyLimiter(address, static _ => new() { PermitLimit = MostStrangers }));

    readonly ConcurrentDictionary<string, Session> sessions = [];
    readonly Dictionary<Type, Func<Call, SocketProtoReqBase, SocketProtoRespBase>> answers = [];
    readonly CancellationTokenSource end = new();

    /// <summary>Completes the welcome of a player who has signed in.</summary>
    public Action<Call, Proto_LoginSocketReq, Proto_LoginSocketResp>? Came { get; set; }

    /// <summary>Told when a player has gone.</summary>
    public Action<Call>? Left { get; set; }

    /// <summary>The players who are here.</summary>
    public ICollection<string> Players => sessions.Keys;

    public bool IsHere(string player) => sessions.ContainsKey(player);

    /// <summary>Whether a player is here with another machine.</summary>
    public bool IsElsewhere(string player, string device) => sessions.TryGetValue(player, out Session? session) && session.Device != device;

    /// <summary>Answers a kind of message. A <see cref="Refusal"/> undoes what was done, and becomes the error of the answer.</summary>
    public void Answer<TRequest, TReply>(Func<Call, TRequest, TReply> answer)
        where TRequest : SocketProtoReqBase<TReply> where TReply : SocketProtoRespBase, new() =>
        answers.Add(typeof(TRequest), (call, request) =>
        {
            TReply reply;
            try
            {
                reply = call.Db.Part(() => answer(call, (TRequest)request));
                reply.isok = reply.error is null;
            }
            catch (Exception error)
            {
                if (error is not Refusal) ServerLog.Fail($"The server can't answer '{request.action}'", $"{error}");
                call.Post.Clear();
                reply = new TReply();
                reply.Refuse((error as Refusal)?.Status ?? Refusal.Nonsense);
            }
            return reply;
        });

    /// <summary>Does something by itself, and tells players of it.</summary>
    public Task Do(Action<Database, Post> work) => store.Do(db =>
    {
        var post = new Post();
        work(db, post);
        return post;
    }, Deliver);

    /// <summary>Closes all channels.</summary>
    public void Dispose()
    {
        end.Cancel();
        strangers.Dispose();
    }

    /// <summary>Listens to a game until it goes.</summary>
    public async Task Serve(HttpContext http)
    {
        using RateLimitLease stranger = strangers.AttemptAcquire(Door.AddressOf(http));
        if (!stranger.IsAcquired)
        {
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        using WebSocket socket = await http.WebSockets.AcceptWebSocketAsync();
        var session = new Session(socket, stranger, end.Token);
        Task writing = session.Write();
        try
        {
            while (await session.Receive() is { } text)
                if (ChannelMessages.ReadRequest(text) is { } message) await Answer(session, message);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or NothingKept)
        {
            // The game has gone without a word, or shall come again when the disk takes what it says.
        }
        finally
        {
            session.End();
            await writing;
            session.Dispose();
            if (session.Player is { } player && sessions.TryRemove(new(player, session)) && !end.IsCancellationRequested)
                _ = Do((db, post) => Left?.Invoke(new Call(db, player, post)));
        }
    }

    async Task Answer(Session session, SocketProtoReqBase message)
    {
        switch (message)
        {
            case Proto_PingReq: session.Send(new Proto_PingResp { isok = true, ts = Now }); break;
            case Proto_LoginSocketReq login: await Login(session, login); break;
            case var _ when session.Player is { } player && answers.TryGetValue(message.GetType(), out var answer):
                await Do((db, post) => post.Answer(player, answer(new Call(db, player, post), message)));
                break;
        }
    }

    /// <summary>A game takes over its own earlier channel; that of another machine keeps the player.</summary>
    async Task Login(Session session, Proto_LoginSocketReq login)
    {
        if (session.Player is { } player && player != login.user_id)
        {
            // Who goes on as another player comes anew. Otherwise the first one would stay here for ever.
            session.End();
            return;
        }
        string device = Accounts.DigestOf(login.device_id);
        if (string.IsNullOrEmpty(login.user_id) || await store.Do(db => Accounts.CurrentOf(db, login.device_id, login.social_token)) != login.user_id)
        {
            session.Send(new Proto_LoginSocketResp());
            return;
        }
        session.Know(device);
        if (sessions.GetOrAdd(login.user_id, session) is var other && other != session)
        {
            if (other.Device != device)
            {
                session.Send(new Proto_LoginSocketResp { error = new ErrorInfo { error_code = ErrorInfo.Elsewhere } });
                return;
            }
            sessions[login.user_id] = session;
            other.End();
        }
        session.LetIn(login.user_id);
        await Do((db, post) =>
        {
            var welcome = new Proto_LoginSocketResp { isok = true, cur_ts = Now, is_outdated = !Accounts.HasSeen(db, login.user_id, device) };
            Came?.Invoke(new Call(db, login.user_id, post), login, welcome);
            post.Answer(login.user_id, welcome);
        });
    }

    void Deliver(Post post)
    {
        foreach ((SocketProtoRespBase message, IReadOnlyList<string> players) in post.Letters)
        {
            byte[]? text = null;
            foreach (string player in players)
                if (sessions.TryGetValue(player, out Session? session)) session.Send(text ??= Session.Pack(message));
        }
    }

    static long Now => Clock.Now.ToUnixTimeMilliseconds();

    /// <summary>One game's channel.</summary>
    sealed class Session : IDisposable
    {
        /// <summary>Bytes. A game that leaves more unread has stopped listening.</summary>
        const int MostWaiting = 1 << 20;

        readonly WebSocket socket;
        readonly IDisposable stranger;
        readonly Channel<byte[]> toSend = Channel.CreateUnbounded<byte[]>(new() { SingleReader = true });
        readonly CancellationTokenSource end;
        int messages, waiting;
        long second;

        /// <param name="stranger">The place that it takes until it is known who speaks.</param>
        public Session(WebSocket socket, IDisposable stranger, CancellationToken endOfAll)
        {
            (this.socket, this.stranger) = (socket, stranger);
            end = CancellationTokenSource.CreateLinkedTokenSource(endOfAll);
            end.CancelAfter(TimeToSignIn);
        }

        /// <summary>Who speaks here, once they have signed in.</summary>
        public string? Player { get; private set; }

        /// <summary>The machine on which they play, once it has shown that it may.</summary>
        public string? Device { get; private set; }

        public static byte[] Pack(SocketProtoRespBase message) => Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(message));

        /// <summary>It is known who speaks. As long as they play elsewhere they have to ask again and again.</summary>
        public void Know(string device)
        {
            Device = device;
            if (Player is null) end.CancelAfter(TimeToSignIn);
        }

        /// <summary>The player may stay.</summary>
        public void LetIn(string player)
        {
            Player = player;
            end.CancelAfter(Timeout.InfiniteTimeSpan);
            stranger.Dispose();
        }

        /// <summary>The next text; none when the game has left, or says too much.</summary>
        public async Task<string?> Receive()
        {
            // While nothing is said it takes no room.
            await socket.ReceiveAsync(Memory<byte>.Empty, end.Token);
            int most = Device is null ? LongestGreeting : LongestMessage, length = 0;
            byte[] text = ArrayPool<byte>.Shared.Rent(most);
            try
            {
                ValueWebSocketReceiveResult part;
                do
                {
                    part = await socket.ReceiveAsync(text.AsMemory(length, most - length), end.Token);
                    length += part.Count;
                    if (part.MessageType != WebSocketMessageType.Text || length == most) return null;
                }
                while (!part.EndOfMessage);
                if (Clock.Now.ToUnixTimeSeconds() is var now && now != second) (second, messages) = (now, 0);
                return ++messages <= MostEachSecond ? Encoding.UTF8.GetString(text, 0, length) : null;
            }
            finally
            {
                ArrayPool<byte>.Shared.Return(text);
            }
        }

        public void Send(SocketProtoRespBase message) => Send(Pack(message));

        /// <summary>Nobody waits for a slow game.</summary>
        public void Send(byte[] message)
        {
            if (Interlocked.Add(ref waiting, message.Length) > MostWaiting) End();
            else toSend.Writer.TryWrite(message);
        }

        /// <summary>Sends what there is to send, until the end.</summary>
        public async Task Write()
        {
            try
            {
                await foreach (byte[] message in toSend.Reader.ReadAllAsync(end.Token))
                {
                    await socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, end.Token);
                    Interlocked.Add(ref waiting, -message.Length);
                }
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException)
            {
                // Whoever listens notices it too.
            }
        }

        public void End()
        {
            try
            {
                end.Cancel();
            }
            catch (ObjectDisposedException)
            {
                // It has ended already.
            }
        }

        public void Dispose() => end.Dispose();
    }
}

/// <summary>A player speaks.</summary>
/// <param name="Db">What the server knows.</param>
/// <param name="Player">Who it is.</param>
/// <param name="Post">Takes what others shall hear of it.</param>
readonly record struct Call(Database Db, string Player, Post Post);

/// <summary>What a piece of work tells players. It is sent once the work is safely kept, in the order in which it was done.</summary>
sealed class Post
{
    readonly List<(SocketProtoRespBase Message, IReadOnlyList<string> Players)> letters = [];

    public IReadOnlyList<(SocketProtoRespBase Message, IReadOnlyList<string> Players)> Letters => letters;

    /// <summary>Tells players something by itself. Those who are away don't hear it.</summary>
    public void Tell(IReadOnlyList<string> players, SocketBroadcastProtoBase message)
    {
        message.isok = true;
        letters.Add((message, players));
    }

    /// <summary>The answer comes before what follows from it.</summary>
    internal void Answer(string player, SocketProtoRespBase reply) => letters.Insert(0, (reply, [player]));

    internal void Clear() => letters.Clear();
}
