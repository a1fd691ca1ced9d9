using System.Buffers;
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Hedgerow.Server;

/// <summary>The open WebSockets to games. The sender of a message is identified by its socket, never by the content of the message.
/// Each feature registers its own handlers.</summary>
sealed class Channels(Store store) : IDisposable
{
    /// <summary>The maximum size of a message in bytes, before and after its sender is known.</summary>
    const int MaxGreetingLength = 2 << 10, MaxMessageLength = 16 << 10;

    /// <summary>The maximum number of members and values in a message. The longest list that games send is that of a player's friends.</summary>
    const int MaxParts = 500;

    /// <summary>The maximum number of channels per address. A school with a thousand players may share one.</summary>
    const int MaxOfAddress = 2500;

    /// <summary>The time limit for signing in.</summary>
    static readonly TimeSpan TimeToSignIn = TimeSpan.FromSeconds(10);

    readonly PartitionedRateLimiter<string> places = RateLimits.PlacesPerAddress(MaxOfAddress * Clock.RateLimitFactor);

    /// <summary>Limits the bytes that wait until the clients of an address have received them. They stay in memory meanwhile.
    /// If the thousand players of a school sign in at once, they need a quarter of that.</summary>
    readonly PartitionedRateLimiter<string> unsent = RateLimits.PlacesPerAddress(100_000_000);

    readonly ConcurrentDictionary<string, Session> sessions = [];
    readonly Dictionary<Type, Func<MessageContext, SocketProtoReqBase, SocketProtoRespBase>> answers = [];
    readonly CancellationTokenSource end = new();

    /// <summary>Called when a player has signed in, to complete the reply.</summary>
    public Action<MessageContext, Proto_LoginSocketReq, Proto_LoginSocketResp>? SignedIn { get; set; }

    /// <summary>Called with the id of a player who has disconnected.</summary>
    public Action<string>? Disconnected { get; set; }

    /// <summary>The number of players who are online.</summary>
    public int Count => sessions.Count;

    /// <summary>Chooses some of the players who are online.</summary>
    public IEnumerable<string> SomePlayers(int count)
    {
        // Unlike [.. sessions.Keys], this also works while others sign in or out.
        string[] online = [.. sessions.Select(static each => each.Key)];
        Chance.Source.Shuffle(online);
        return online.Take(count);
    }

    public bool IsOnline(string player) => sessions.ContainsKey(player);

    /// <summary>Whether a player is online on another device, and could still sign in there.</summary>
    public bool IsOnlineElsewhere(Database db, string player, string? device) =>
        sessions.TryGetValue(player, out Session? session) && session.Login.device_id != device && CanSignIn(db, session.Login);

    /// <summary>Registers a handler for a type of message. A <see cref="RefusedException"/> undoes its changes and becomes the error of the reply.</summary>
    public void Answer<TRequest, TReply>(Func<MessageContext, TRequest, TReply> answer)
        where TRequest : SocketProtoReqBase<TReply> where TReply : SocketProtoRespBase, new() =>
        answers.Add(typeof(TRequest), (context, request) =>
        {
            TReply reply;
            try
            {
                reply = context.Db.RunInSavepoint(() => answer(context, (TRequest)request));
                reply.isok = reply.error is null;
            }
            catch (Exception error)
            {
                if (error is not RefusedException) ServerLog.Fail($"The request '{request.action}' failed", $"{error}");
                context.Outbox.Clear();
                reply = new TReply();
                reply.Refuse((error as RefusedException)?.Status ?? RefusedException.Nonsense);
            }
            return reply;
        });

    /// <summary>Runs a job in the store and then sends the messages that it has created.</summary>
    public Task Do(Action<Database, Outbox> work) => store.Do(db =>
    {
        var outbox = new Outbox();
        work(db, outbox);
        return outbox;
    }, Deliver);

    /// <summary>Closes all channels.</summary>
    public void Dispose() => end.Cancel();

    /// <summary>Serves a game until it disconnects.</summary>
    public async Task Serve(HttpContext http)
    {
        using RateLimitLease channel = places.AttemptAcquire(RequestFilter.Client!);
        if (!channel.IsAcquired)
        {
            ServerLog.Fail("Too many players are online", $"some from {RequestFilter.Client} can't sign in. If that is a proxy, add it with --proxy");
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        using WebSocket socket = await http.WebSockets.AcceptWebSocketAsync();
        var session = new Session(socket, unsent, end.Token);
        Task writing = session.Write();
        try
        {
            while (await session.Receive() is { } text)
            {
                using IDisposable place = await store.Enter();
                if (ChannelMessages.ReadRequest(text) is { } message) await Answer(session, message);
            }
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or RetryLaterException)
        {
            // The connection was lost, or the store couldn't accept a change. The game will connect again.
        }
        catch (Exception error)
        {
            ServerLog.Fail("A channel failed", $"{error}");
        }
        finally
        {
            session.End();
            await writing;
            session.Dispose();
            if (session.Player is { } player && sessions.TryRemove(new(player, session)) && !end.IsCancellationRequested) Disconnected?.Invoke(player);
        }
    }

    async Task Answer(Session session, SocketProtoReqBase message)
    {
        switch (message)
        {
            case Proto_PingReq: session.Send(new Proto_PingResp { isok = true, ts = Now }); break;
            case Proto_LogoutSocketReq: session.End(); break;
            case Proto_LoginSocketReq login: await Login(session, login); break;
            case var _ when session.Player is { } player && answers.TryGetValue(message.GetType(), out var answer):
                await Do((db, outbox) =>
                {
                    if (CanSignIn(db, session.Login)) outbox.AddReply(player, answer(new MessageContext(db, player, outbox), message));
                    else session.End();
                });
                break;
        }
    }

    /// <summary>Signs in a player. A new channel replaces an earlier one of the same device, but not that of another device.</summary>
    async Task Login(Session session, Proto_LoginSocketReq login)
    {
        if (session.Player is { } current && current != login.user_id)
        {
            // To change the player, a game must connect again. Otherwise the first player would stay online forever.
            session.End();
            return;
        }
        if (login.user_id is not { Length: > 0 } player || !await store.Do(db =>
        {
            // The player may be online on another device, with an account whose password the operator has changed.
            if (sessions.TryGetValue(player, out Session? earlier) && !CanSignIn(db, earlier.Login)) earlier.End();
            return CanSignIn(db, login);
        }))
        {
            session.Send(new Proto_LoginSocketResp());
            return;
        }
        session.SetLogin(login);
        while (sessions.GetOrAdd(player, session) is var other && other != session)
        {
            if (other.Login.device_id != login.device_id && !other.HasEnded)
            {
                session.Send(new Proto_LoginSocketResp { error = new ErrorInfo { error_code = ErrorInfo.SignedInElsewhere } });
                return;
            }
            // Look again if the other channel has been replaced or closed in the meantime.
            if (!sessions.TryUpdate(player, session, other)) continue;
            other.End();
            break;
        }
        session.CompleteSignIn(player);
        await Do((db, outbox) =>
        {
            bool isUpToDate = Accounts.IsUpToDate(db, player, Accounts.DigestOf(login.device_id));
            var welcome = new Proto_LoginSocketResp { isok = true, cur_ts = Now, is_outdated = !isUpToDate };
            SignedIn?.Invoke(new MessageContext(db, player, outbox), login, welcome);
            outbox.AddReply(player, welcome);
        });
    }

    /// <summary>Whether a player can sign in like this. After the sign-in, this changes if the operator changes the password of the account.</summary>
    static bool CanSignIn(Database db, Proto_LoginSocketReq login) => Accounts.CurrentOf(db, login.device_id, login.social_token) == login.user_id;

    void Deliver(Outbox outbox)
    {
        foreach ((SocketProtoRespBase message, IReadOnlyList<string> players) in outbox.Messages)
        {
            byte[]? text = null;
            foreach (string player in players)
                if (sessions.TryGetValue(player, out Session? session)) session.Send(text ??= Pack(message));
        }
    }

    static byte[] Pack(SocketProtoRespBase message) => Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(message));

    static long Now => Clock.Now.ToUnixTimeMilliseconds();

    /// <summary>The channel of one game.</summary>
    sealed class Session : IDisposable
    {
        /// <summary>The time limit for sending one message.</summary>
        static readonly TimeSpan SendTime = TimeSpan.FromSeconds(30);

        readonly WebSocket socket;
        readonly string address = RequestFilter.Client!;
        readonly PartitionedRateLimiter<string> unsent;
        readonly Channel<(byte[] Text, IDisposable Place)> toSend = Channel.CreateUnbounded<(byte[], IDisposable)>(new() { SingleReader = true });
        readonly CancellationTokenSource end;

        public Session(WebSocket socket, PartitionedRateLimiter<string> unsent, CancellationToken endOfAll)
        {
            (this.socket, this.unsent) = (socket, unsent);
            end = CancellationTokenSource.CreateLinkedTokenSource(endOfAll);
            end.CancelAfter(TimeToSignIn);
        }

        /// <summary>The player, once signed in.</summary>
        public string? Player { get; private set; }

        /// <summary>The last valid request to sign in. Empty until then.</summary>
        public Proto_LoginSocketReq Login { get; private set; } = new();

        public bool HasEnded => end.IsCancellationRequested;

        /// <summary>Sets the verified sign-in. While the player is online elsewhere, the game must repeat its request to keep the channel open.</summary>
        public void SetLogin(Proto_LoginSocketReq login)
        {
            Login = login;
            if (Player is null) end.CancelAfter(TimeToSignIn);
        }

        /// <summary>Completes the sign-in of the player.</summary>
        public void CompleteSignIn(string player)
        {
            Player = player;
            end.CancelAfter(Timeout.InfiniteTimeSpan);
        }

        /// <summary>Receives the next message. Null if the game has disconnected or the message is too long.</summary>
        public async Task<string?> Receive()
        {
            // Wait without a buffer, so that idle channels use no memory for it.
            await socket.ReceiveAsync(Memory<byte>.Empty, end.Token);
            int most = Login.user_id is null ? MaxGreetingLength : MaxMessageLength, length = 0;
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
                string message = Encoding.UTF8.GetString(text, 0, length);
                return !JsonHelper.HasMoreTokens(message, MaxParts) ? message : null;
            }
            finally
            {
                ArrayPool<byte>.Shared.Return(text);
            }
        }

        public void Send(SocketProtoRespBase message) => Send(Pack(message));

        /// <summary>Queues a message. The game is disconnected if those at its address read too slowly.</summary>
        public void Send(byte[] message)
        {
            RateLimitLease place = unsent.AttemptAcquire(address, message.Length);
            if (!place.IsAcquired) ServerLog.Fail("Too many slow clients", $"some channels of {address} are closed");
            else if (toSend.Writer.TryWrite((message, place))) return;
            place.Dispose();
            End();
        }

        /// <summary>Sends the queued messages until the channel is closed.</summary>
        public async Task Write()
        {
            try
            {
                await foreach ((byte[] message, IDisposable place) in toSend.Reader.ReadAllAsync(end.Token))
                    using (place)
                    {
                        // Before the sign-in, its own time limit applies.
                        bool isSignedIn = Player is not null;
                        if (isSignedIn) end.CancelAfter(SendTime);
                        await socket.SendAsync(message, WebSocketMessageType.Text, endOfMessage: true, end.Token);
                        if (isSignedIn) end.CancelAfter(Timeout.InfiniteTimeSpan);
                    }
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException)
            {
                // The loop that receives messages notices it too.
            }
        }

        public void End()
        {
            toSend.Writer.TryComplete();
            try
            {
                end.Cancel();
            }
            catch (ObjectDisposedException)
            {
                // It has already ended.
            }
        }

        public void Dispose()
        {
            while (toSend.Reader.TryRead(out (byte[], IDisposable Place) left)) left.Place.Dispose();
            end.Dispose();
        }
    }
}

/// <summary>The context of a message from a player.</summary>
/// <param name="Db">The server's database.</param>
/// <param name="Player">The id of the player.</param>
/// <param name="Outbox">Collects the messages to other players.</param>
readonly record struct MessageContext(Database Db, string Player, Outbox Outbox);

/// <summary>The messages to players that a job has created. They are sent once its changes are safely stored, in the order of the jobs.</summary>
sealed class Outbox
{
    readonly List<(SocketProtoRespBase Message, IReadOnlyList<string> Players)> messages = [];

    public IReadOnlyList<(SocketProtoRespBase Message, IReadOnlyList<string> Players)> Messages => messages;

    /// <summary>Adds a message that the players haven't requested. Players who are offline don't get it.</summary>
    public void Add(IReadOnlyList<string> players, SocketBroadcastProtoBase message)
    {
        message.isok = true;
        messages.Add((message, players));
    }

    /// <summary>Adds the reply to a request, before all messages that result from it.</summary>
    internal void AddReply(string player, SocketProtoRespBase reply) => messages.Insert(0, (reply, [player]));

    internal void Clear() => messages.Clear();
}
