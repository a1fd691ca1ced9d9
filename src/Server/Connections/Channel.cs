using System.Buffers;
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Runtime.CompilerServices;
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

    /// <summary>The maximum number of channels per address whose players haven't signed in yet, and the time limit for signing in.</summary>
    const int MaxSigningIn = ConnectionLimiter.MaxOfAddress;
    static readonly TimeSpan TimeToSignIn = TimeSpan.FromSeconds(10);

    /// <summary>The minimum time after which a silent channel is pinged.</summary>
    static readonly TimeSpan PingInterval = TimeSpan.FromSeconds(10);

    /// <summary>The maximum number of players per address who are online at once: a large school.
    /// If thousands of them sent something at the same moment, all others would have to wait.</summary>
    const int MaxOnline = 1250;

    /// <summary>The minimum number of pairs of addresses at which those that aren't in use are removed.</summary>
    const int MaxPairs = 10_000;

    readonly PartitionedRateLimiter<string> signInLimiter = RateLimits.PlacesPerAddress(MaxSigningIn);

    /// <summary>Limits the players who are online at once: in total, so that there are connections left for their other requests,
    /// and per address, so that even two clients can't take all places.</summary>
    readonly PartitionedRateLimiter<string> onlineLimiter = PartitionedRateLimiter.CreateChained(
        RateLimits.PlacesInTotal(ConnectionLimiter.Capacity * 3 / 4),
        RateLimits.PlacesPerAddress(Math.Min(ConnectionLimiter.Capacity / 4, MaxOnline) * Clock.RateLimitFactor));

    /// <summary>The bytes that one address causes at another, so that strangers in the teams of a school can't fill its connection.
    /// Messages to a team that are over this limit aren't sent, and the members see the changes when they next load it or sign in.</summary>
    readonly Dictionary<(string From, string To), Allowance> broadcastTraffic = [];

    readonly ConcurrentDictionary<string, Session> sessions = [];
    readonly Dictionary<Type, (Func<MessageContext, SocketProtoReqBase, SocketProtoRespBase> Answer, bool IsBroadcast)> answers = [];
    readonly CancellationTokenSource end = new();

    /// <summary>Called when a player has signed in, to complete the reply.</summary>
    public Action<MessageContext, Proto_LoginSocketReq, Proto_LoginSocketResp>? SignedIn { get; set; }

    /// <summary>Called with the id of a player who has disconnected.</summary>
    public Action<string>? Disconnected { get; set; }

    /// <summary>The number of players who are online.</summary>
    public int Count => sessions.Count;

    /// <summary>Chooses some of the players who are online. Half of them are at different addresses if possible,
    /// so that one client with many invented players can't displace all others.</summary>
    public IEnumerable<string> SomePlayers(int count)
    {
        // Unlike [.. sessions], this also works while others sign in or out.
        KeyValuePair<string, Session>[] online = sessions.ToArray();
        Chance.Source.Shuffle(online);
        return online.DistinctBy(static each => each.Value.Address).Take(count / 2).Concat(online).Select(static each => each.Key).Distinct().Take(count);
    }

    public bool IsOnline(string player) => sessions.ContainsKey(player);

    /// <summary>Whether a player is online on another device, and could still sign in there.</summary>
    public bool IsOnlineElsewhere(Database db, string player, string? device) =>
        sessions.TryGetValue(player, out Session? session) && session.Login.device_id != device && CanSignIn(db, session.Login);

    /// <summary>Registers a handler for a type of message. A <see cref="RefusedException"/> undoes its changes and becomes the error of the reply.</summary>
    /// <param name="isBroadcast">Whether the handler sends messages to other players.</param>
    public void Answer<TRequest, TReply>(Func<MessageContext, TRequest, TReply> answer, bool isBroadcast = false)
        where TRequest : SocketProtoReqBase<TReply> where TReply : SocketProtoRespBase, new() =>
        answers.Add(typeof(TRequest), ((context, request) =>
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
        }, isBroadcast));

    /// <summary>Runs a job in the store and then sends the messages that it has created.</summary>
    /// <param name="isBroadcast">Whether some are for other players. The job waits while its address has caused too many.</param>
    public async Task Do(Action<Database, Outbox> work, bool isBroadcast = false)
    {
        AddressQuota? cause = AddressQuota.Current;
        using IDisposable? place = isBroadcast && cause is not null ? await cause.EnterWithBroadcast() : null;
        await store.Do(db =>
        {
            var outbox = new Outbox();
            work(db, outbox);
            // Packing can take longer than the rest, so it counts as a part of the job.
            return outbox.Messages.Select(static each => (Pack(each.Message), each.Players)).ToList();
        }, messages => Deliver(messages, cause));
    }

    /// <summary>Returns what is sent for a message.</summary>
    public static byte[] Pack(SocketProtoRespBase message) => Encoding.UTF8.GetBytes(JsonHelper.SerializeObject(message));

    /// <summary>Closes all channels.</summary>
    public void Dispose() => end.Cancel();

    /// <summary>Serves a game until it disconnects.</summary>
    public async Task Serve(HttpContext http)
    {
        using RateLimitLease signInPermit = signInLimiter.AttemptAcquire(AddressQuota.Current!.Address);
        if (!signInPermit.IsAcquired)
        {
            http.Response.StatusCode = StatusCodes.Status429TooManyRequests;
            return;
        }
        var pings = new WebSocketAcceptContext { KeepAliveInterval = Chance.Spread(PingInterval) };
        using WebSocket socket = await http.WebSockets.AcceptWebSocketAsync(pings);
        // Otherwise, the headers would stay in memory as long as the channel is open.
        http.Request.Headers.Clear();
        var session = new Session(http, socket, signInPermit, end.Token);
        Task writing = session.Write();
        try
        {
            while (await session.Receive() is { } text)
                if (ChannelMessages.ReadRequest(text) is { } message) await Answer(session, message);
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or RetryLaterException)
        {
            // The connection was lost, or the store couldn't accept a change. The game will connect again.
        }
        finally
        {
            session.End();
            await writing;
            // A client can close thousands of channels at once.
            await AddressQuota.Current!.NextTurn();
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
            case var _ when session.Player is { } player && answers.TryGetValue(message.GetType(), out var handler):
                await Do((db, outbox) =>
                {
                    if (CanSignIn(db, session.Login)) outbox.AddReply(player, handler.Answer(new MessageContext(db, player, outbox), message));
                    else session.End();
                }, handler.IsBroadcast);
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
        if (login.user_id is not { Length: > 0 } player || login.device_id?.Length > Accounts.MaxIdLength || !await store.Do(db =>
        {
            // The player may be online on another device, with an account whose password the operator has changed.
            if (sessions.TryGetValue(player, out Session? earlier) && !CanSignIn(db, earlier.Login)) earlier.End();
            return CanSignIn(db, login);
        }))
        {
            session.Send(new Proto_LoginSocketResp());
            return;
        }
        if (!session.TakePlace(onlineLimiter))
        {
            ServerLog.Fail("Too many players are online", $"some from {AddressQuota.Current!.Address} can't sign in. "
                + $"If that is a proxy, add it with --proxy. This server can open {ConnectionLimiter.Capacity} connections");
            session.End();
            return;
        }
        session.SetLogin(login);
        while (sessions.GetOrAdd(player, session) is var other && other != session)
        {
            if (other.Login.device_id != login.device_id && !other.HasEnded)
            {
                session.LeavePlace();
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

    void Deliver(List<(byte[] Text, IReadOnlyList<string> Players)> messages, AddressQuota? cause)
    {
        foreach ((byte[] text, IReadOnlyList<string> players) in messages)
            foreach (string player in players)
                // Games need the messages for one player only, such as that the player has been accepted.
                if (sessions.TryGetValue(player, out Session? session)
                    && (players.Count == 1 || cause is null || CountBroadcast(cause.Address, session.Address, text.Length))) session.Send(text, cause);
    }

    /// <summary>Counts a message that the clients of one address cause at another. Returns false if that one already gets too much from them.
    /// Only the store's thread may call this.</summary>
    internal bool CountBroadcast(string from, string to, int size)
    {
        if (from == to) return true;
        if (!broadcastTraffic.TryGetValue((from, to), out Allowance? limit))
        {
            if (broadcastTraffic.Count >= MaxPairs)
                foreach (((string, string) pair, Allowance unused) in broadcastTraffic)
                    if (!unused.IsInUse) broadcastTraffic.Remove(pair);
            broadcastTraffic[(from, to)] = limit = new(atOnce: 1e6, perSecond: 0.25e6);
        }
        if (limit.Excess > TimeSpan.Zero) return false;
        limit.Use(size);
        return true;
    }

    static long Now => Clock.Now.ToUnixTimeMilliseconds();

    /// <summary>The channel of one game.</summary>
    sealed class Session : IDisposable
    {
        /// <summary>The time limit for sending one message.</summary>
        static readonly TimeSpan SendTime = TimeSpan.FromSeconds(30);

        readonly HttpContext http;
        readonly WebSocket socket;
        readonly IDisposable signInPermit;
        readonly AddressQuota quota = AddressQuota.Current!;
        readonly Channel<(byte[] Text, AddressQuota Cause)> toSend = Channel.CreateUnbounded<(byte[], AddressQuota)>(new() { SingleReader = true });
        readonly CancellationTokenSource end;
        RateLimitLease? place;
        MessageRate messages;

        /// <summary>The number of queued messages that the clients at this address have caused, such as replies.</summary>
        int own;

        /// <summary>Completed in the turn in which the next message that others have caused is sent.</summary>
        TaskCompletionSource? turn;

        /// <param name="signInPermit">The permit that the channel occupies until its player has signed in.</param>
        public Session(HttpContext http, WebSocket socket, IDisposable signInPermit, CancellationToken endOfAll)
        {
            (this.http, this.socket, this.signInPermit) = (http, socket, signInPermit);
            end = CancellationTokenSource.CreateLinkedTokenSource(endOfAll);
            end.CancelAfter(Chance.Spread(TimeToSignIn));
        }

        public string Address => quota.Address;

        /// <summary>The player, once signed in.</summary>
        public string? Player { get; private set; }

        /// <summary>The ids and the account token of the last valid request to sign in. Empty until then.</summary>
        public Proto_LoginSocketReq Login { get; private set; } = new();

        public bool HasEnded => end.IsCancellationRequested;

        /// <summary>Takes one of the places for players who are online. Returns whether there was one.</summary>
        public bool TakePlace(PartitionedRateLimiter<string> places) => (place ??= places.AttemptAcquire(quota.Address)).IsAcquired;

        /// <summary>Gives the place back. A channel that waits for the player's other device doesn't need one, and a client can open many.</summary>
        public void LeavePlace()
        {
            place?.Dispose();
            place = null;
        }

        /// <summary>Sets the verified sign-in. While the player is online elsewhere, the game must repeat its request to keep the channel open.</summary>
        public void SetLogin(Proto_LoginSocketReq login)
        {
            // The rest can be long, and would stay in memory as long as the channel is open.
            Login = new() { user_id = login.user_id, device_id = login.device_id, social_token = login.social_token };
            if (Player is null) end.CancelAfter(Chance.Spread(TimeToSignIn));
        }

        /// <summary>Completes the sign-in of the player.</summary>
        public void CompleteSignIn(string player)
        {
            Player = player;
            end.CancelAfter(Timeout.InfiniteTimeSpan);
            signInPermit.Dispose();
            ConnectionLimiter.KeepOpen(http);
        }

        /// <summary>Receives the next message. Null if the game has disconnected or the message is too long.</summary>
        // TlsRecordReader explains this attribute.
        [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
        public async ValueTask<string?> Receive()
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
                if (!messages.Add()) await Task.Delay(TimeSpan.FromSeconds(1), end.Token);
                // The client's turn ends during this pause, and also if it has sent many messages at once.
                await quota.NextTurn();
                return !JsonHelper.HasMoreTokens(message, MaxParts) ? message : null;
            }
            finally
            {
                ArrayPool<byte>.Shared.Return(text);
            }
        }

        public void Send(SocketProtoRespBase message) => Send(Pack(message));

        /// <summary>Queues a message. The game is disconnected if those at its address read too slowly.</summary>
        /// <param name="cause">The quota of the client that has caused the message. If it is null, the message only counts for the receiver.</param>
        public void Send(byte[] message, AddressQuota? cause = null)
        {
            cause ??= quota;
            if (cause == quota) Interlocked.Increment(ref own);
            else cause.UseBroadcast(message.Length);
            if (!quota.StartSending(message.Length)) _ = EndInTurn();
            else if (!toSend.Writer.TryWrite((message, cause))) quota.EndSending(message.Length);
            else if (turn is { Task.IsCompleted: false } earlier) _ = Complete(earlier, cause == quota ? quota.NextTurn() : cause.BroadcastTurns.Next());
        }

        /// <summary>Sends the queued messages until the channel is closed.</summary>
        public async Task Write()
        {
            try
            {
                await foreach ((byte[] message, AddressQuota cause) in toSend.Reader.ReadAllAsync())
                {
                    try
                    {
                        if (cause == quota)
                        {
                            Interlocked.Decrement(ref own);
                            await quota.UseTraffic(message.Length, end.Token);
                        }
                        // Before the sign-in, its own time limit applies.
                        bool isSignedIn = Player is not null;
                        if (isSignedIn) end.CancelAfter(Chance.Spread(SendTime));
                        for (int start = 0, next; start < message.Length; start = next)
                        {
                            if (cause == quota) await quota.NextTurn();
                            // Otherwise, each of many waiting messages would need a turn of its own.
                            else if (!Turns.CanContinue) await TurnOf(cause);
                            next = Math.Min(start + GameServer.SentAtOnce, message.Length);
                            await socket.SendAsync(message.AsMemory(start..next), WebSocketMessageType.Text, endOfMessage: next == message.Length, end.Token);
                        }
                        if (isSignedIn) end.CancelAfter(Timeout.InfiniteTimeSpan);
                    }
                    finally
                    {
                        quota.EndSending(message.Length);
                    }
                }
            }
            catch (Exception error) when (error is WebSocketException or OperationCanceledException)
            {
                // The loop that receives messages notices it too.
            }
        }

        /// <summary>Waits until a message that others have caused may be sent: in their next turn, or in that of a client whose message is queued behind it
        /// if that comes first. Otherwise, players would wait for replies and the lines of friends if strangers cause many messages.</summary>
        Task TurnOf(AddressQuota others)
        {
            var next = new TaskCompletionSource();
            // Send first counts its message and then reads this field. In the reverse order here, at least one of them notices the other.
            Interlocked.Exchange(ref turn, next);
            _ = Complete(next, others.BroadcastTurns.Next());
            if (own > 0 && !next.Task.IsCompleted) _ = Complete(next, quota.NextTurn());
            return next.Task;
        }

        static async Task Complete(TaskCompletionSource waiting, Turns.Turn turn)
        {
            await turn;
            waiting.TrySetResult();
        }

        /// <summary>Closes the channel in the client's next turn. If the store closed thousands at once, everybody would wait.</summary>
        async Task EndInTurn()
        {
            await quota.NextTurn();
            End();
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
            LeavePlace();
            while (toSend.Reader.TryRead(out (byte[] Text, AddressQuota) unsent)) quota.EndSending(unsent.Text.Length);
            end.Dispose();
        }
    }
}

/// <summary>Counts the messages on a channel in the current second. A game sends a few per minute.</summary>
struct MessageRate
{
    const int MaxPerSecond = 20;

    int count;
    long second;

    /// <summary>Counts a message. Returns whether the client is still within the limit.</summary>
    public bool Add()
    {
        if (Clock.Now.ToUnixTimeSeconds() is var now && now != second) (second, count) = (now, 0);
        return ++count <= MaxPerSecond;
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
