using System.Diagnostics.CodeAnalysis;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading.Channels;
using System.Threading.RateLimiting;
using System.Threading.Tasks.Sources;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Connections.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;

namespace Hedgerow.Server;

/// <summary>Limits the number of open connections. Without a limit, anyone could use up the file descriptors, and .NET ends a process that has none left.
/// If there are too many, the address with the most connections loses the one that has been idle for longest, so that a client that opens many
/// only affects its own address. Games open a new one for their next request. The channels of signed-in players stay open.</summary>
sealed class ConnectionLimiter(SocketTransportOptions options, Settings settings, AddressQuota.OfAddresses quotas) : IConnectionListenerFactory
{
    /// <summary>The number of file descriptors that are reserved for the database, its backups and the runtime.</summary>
    const int Reserved = 256;

    /// <summary>The maximum number of descriptors to use, even if the system allows more.</summary>
    const int MaxFiles = 1 << 16;

    /// <summary>The maximum number of connections without a signed-in player per address.
    /// A school with a thousand players may share one. Each game opens about six when it starts, and closes most of them after a minute.</summary>
    public const int MaxOfAddress = 2000;

    /// <summary>The number of connections that an address can open at once and per second. More are closed before they cost much.</summary>
    const int NewAtOnce = MaxOfAddress, NewPerSecond = 100;

    /// <summary>The maximum number of unfinished handshakes per address. Each needs 80 KB, for ten seconds if the client stops in the middle.
    /// The C library doesn't return that memory to the system, and may keep several times as much, because each thread can have a pool of its own.
    /// A school only has some dozens of handshakes at once.</summary>
    const int MaxHandshakes = 200;

    /// <summary>How long to wait for a free place if no connection can be closed.</summary>
    static readonly TimeSpan ClosingTime = TimeSpan.FromMilliseconds(100);

    /// <summary>The maximum number of connections.</summary>
    public static int Capacity { get; } = Math.Max(FileLimit() - Reserved, Reserved);

    readonly SemaphoreSlim free = new(Capacity);

    readonly PartitionedRateLimiter<string> opening = RateLimits.PerKey(NewAtOnce, NewPerSecond, TimeSpan.FromSeconds(1));

    readonly PartitionedRateLimiter<string> handshakes = RateLimits.PlacesPerAddress(MaxHandshakes, maxWaiting: MaxOfAddress);

    /// <summary>The connections without a signed-in player, by address. The one that was used last is at the end.
    /// With a single list, each new connection of a busy address would have to search those of all players.</summary>
    readonly Dictionary<string, LinkedList<Connection>> idle = [];

    /// <summary>Records that a request has arrived on a connection.</summary>
    public static void RecordUse(HttpContext http) => http.Features.Get<Connection>()?.RecordUse();

    /// <summary>Keeps the connection of a signed-in player open.</summary>
    public static void KeepOpen(HttpContext http) => http.Features.Get<Connection>()?.KeepOpen();

    /// <summary>Waits until the client may start the handshake of an encrypted connection.</summary>
    public static ConnectionDelegate StartHandshake(ConnectionDelegate next) => async connection =>
    {
        using RateLimitLease? place = await connection.Features.Get<Connection>()!.StartHandshake();
        if (place is not { IsAcquired: false } && !connection.ConnectionClosed.IsCancellationRequested) await next(connection);
    };

    /// <summary>Ends the handshake, and passes on decrypted data in turns of the client as well.
    /// It can arrive in large parts that contain thousands of messages.</summary>
    public static ConnectionDelegate EndHandshake(ConnectionDelegate next) => connection =>
    {
        connection.Features.Get<Connection>()!.EndHandshake(connection);
        return next(connection);
    };

    public ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancellationToken = default)
    {
        try
        {
            Socket socket = options.CreateBoundListenSocket(endpoint);
            socket.Listen(options.Backlog);
            var listener = new Listener(this, socket, new(OptionsOf(options), NullLogger.Instance));
            _ = Task.Run(listener.AcceptAll, CancellationToken.None);
            return new(listener);
        }
        catch (SocketException error) when (error.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            // Kestrel adds the address to this error.
            throw new AddressInUseException(error.Message, error);
        }
    }

    /// <summary>The options for accepted sockets. They contain Kestrel's pool of buffers, which the public constructor leaves out.
    /// Without it, each connection that receives something needs new memory.</summary>
    [UnsafeAccessor(UnsafeAccessorKind.Constructor)]
    static extern SocketConnectionFactoryOptions OptionsOf(SocketTransportOptions options);

    /// <summary>The quota for a new connection. Null for a proxy, because all its clients have the same address here.</summary>
    AddressQuota? QuotaOf(string address, EndPoint? client) => settings.IsProxy(client) ? null : quotas[address];

    /// <summary>Returns whether an address may open another connection.</summary>
    bool CanOpen(string address)
    {
        using RateLimitLease place = opening.AttemptAcquire(address);
        if (!place.IsAcquired) ServerLog.Fail("Too many new connections", $"some from {address} are closed. If that is a proxy, add it with --proxy");
        return place.IsAcquired;
    }

    void Add(Connection connection)
    {
        lock (idle)
        {
            if (connection.Place is not null) return;
            if (!idle.TryGetValue(connection.Address, out LinkedList<Connection>? others)) idle[connection.Address] = others = [];
            connection.Place = others.AddLast(connection);
            if (others.Count <= MaxOfAddress * Clock.RateLimitFactor || connection.IsFromProxy) return;
        }
        CloseOldest(connection.Address);
    }

    void Remove(Connection connection)
    {
        lock (idle)
        {
            if (connection.Place is not { List: { } others }) return;
            others.Remove(connection.Place);
            connection.Place = null;
            if (others.Count == 0) idle.Remove(connection.Address);
        }
    }

    /// <summary>Closes the connection of an address that has been idle for longest, and returns it. Null if there is none.</summary>
    /// <param name="address">The address. If it is null, this is the one with the most connections.</param>
    Connection? CloseOldest(string? address = null)
    {
        Connection? oldest;
        lock (idle)
        {
            oldest = (address is null ? idle.Values.MaxBy(static others => others.Count) : idle.GetValueOrDefault(address))?.First?.Value;
        }
        oldest?.Abort(new ConnectionAbortedException("Too many connections"));
        return oldest;
    }

    static int FileLimit()
    {
        // The numbers of RLIMIT_NOFILE in Linux and macOS.
        int files = OperatingSystem.IsMacOS() ? 8 : 7;
        return !OperatingSystem.IsWindows() && ReadLimit(files, out ResourceLimit limit) == 0 ? (int)Math.Min(limit.Current, MaxFiles) : MaxFiles;
    }

    [DllImport("libc", EntryPoint = "getrlimit")]
    static extern int ReadLimit(int resource, out ResourceLimit limit);

    [SuppressMessage("Style", "IDE0044", Justification = "The system sets the fields.")]
    struct ResourceLimit
    {
        public nuint Current, Maximum;
    }

    /// <summary>Accepts connections. Players who want to connect have to wait for all earlier ones, so only little is done for each here.
    /// The rest follows when it is the client's turn.</summary>
    sealed class Listener(ConnectionLimiter limiter, Socket listener, SocketConnectionContextFactory connections) : IConnectionListener
    {
        readonly CancellationTokenSource end = new();
        readonly Channel<Connection> opened = Channel.CreateUnbounded<Connection>();

        public EndPoint EndPoint { get; } = listener.LocalEndPoint!;

        /// <summary>Returns the next connection, or null when the server ends.</summary>
        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancellationToken = default) =>
            await opened.Reader.WaitToReadAsync(cancellationToken) && opened.Reader.TryRead(out Connection? next) ? next : null;

        public async Task AcceptAll()
        {
            try
            {
                while (true) await Accept();
            }
            catch (OperationCanceledException)
            {
                opened.Writer.TryComplete();
            }
        }

        /// <summary>Accepts the next connection once there is room for it. Until then, the system keeps it waiting.</summary>
        async Task Accept()
        {
            for (TimeSpan waiting = TimeSpan.Zero; !await limiter.free.WaitAsync(waiting, end.Token); waiting = ClosingTime)
                if (limiter.CloseOldest() is { RemoteEndPoint: IPEndPoint { Address: var client } })
                    ServerLog.Fail("Too many connections", $"this process can only open {Capacity}, so idle ones are closed. Most come from {client}");
            try
            {
                _ = Open(await listener.AcceptAsync(end.Token));
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // The client has already closed the connection, or the server is stopping.
                limiter.free.Release();
            }
        }

        /// <summary>Opens a connection, or closes it if the client has opened too many.</summary>
        async Task Open(Socket socket)
        {
            try
            {
                string address = RequestFilter.AddressOf((socket.RemoteEndPoint as IPEndPoint)?.Address);
                AddressQuota? quota = limiter.QuotaOf(address, socket.RemoteEndPoint);
                // Waiting connections can't be closed to make room for others, so they only wait while many more can be opened.
                if (quota is not null && limiter.free.CurrentCount > Capacity / 2) await quota.OpeningTurns.Next();
                if (quota is null || limiter.CanOpen(address))
                {
                    socket.NoDelay = true;
                    var connection = new Connection(limiter, connections.Create(socket), address, quota);
                    if (!opened.Writer.TryWrite(connection)) connection.Abort(new ConnectionAbortedException("The server has ended"));
                    return;
                }
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException)
            {
                // The client has closed the connection meanwhile, or .NET has just removed the unused limiter of its address.
            }
            socket.Dispose();
            limiter.free.Release();
        }

        public ValueTask UnbindAsync(CancellationToken cancellationToken = default)
        {
            end.Cancel();
            listener.Dispose();
            return default;
        }

        public ValueTask DisposeAsync()
        {
            end.Dispose();
            connections.Dispose();
            return default;
        }
    }

    /// <summary>A connection that reports when its descriptor is free again.</summary>
    sealed class Connection : ConnectionContext
    {
        readonly ConnectionLimiter limiter;
        readonly ConnectionContext socket;
        readonly AddressQuota? quota;
        readonly CancellationTokenSource closed = new();

        /// <summary>The permit for the handshake. Null for a proxy, because all its clients have the same address here.</summary>
        RateLimitLease? handshake;
        int isFree;

        /// <param name="quota">The quota of the address. Null for a proxy.</param>
        public Connection(ConnectionLimiter limiter, ConnectionContext socket, string address, AddressQuota? quota)
        {
            (this.limiter, this.socket, this.quota, Address) = (limiter, socket, quota, address);
            quota?.CountUser(1);
            socket.ConnectionClosed.UnsafeRegister(static connection => _ = ((Connection)connection!).ReportClosed(), this);
            Socket counted = socket.Features.Get<IConnectionSocketFeature>()!.Socket;
            socket.Transport = new Pipes(new Reader(socket.Transport.Input, quota, counted), socket.Transport.Output);
            socket.Features.Set(this);
            limiter.Add(this);
        }

        public string Address { get; }

        public bool IsFromProxy => quota is null;

        /// <summary>The place in the list of idle connections, or null if it isn't in it.</summary>
        public LinkedListNode<Connection>? Place { get; set; }

        public override string ConnectionId { get => socket.ConnectionId; set => socket.ConnectionId = value; }
        public override IFeatureCollection Features => socket.Features;
        public override IDictionary<object, object?> Items { get => socket.Items; set => socket.Items = value; }
        public override IDuplexPipe Transport { get => socket.Transport; set => socket.Transport = value; }
        public override EndPoint? LocalEndPoint { get => socket.LocalEndPoint; set => socket.LocalEndPoint = value; }
        public override EndPoint? RemoteEndPoint { get => socket.RemoteEndPoint; set => socket.RemoteEndPoint = value; }
        public override CancellationToken ConnectionClosed { get => closed.Token; set => throw new NotSupportedException(); }

        public void RecordUse()
        {
            lock (limiter.idle)
            {
                if (Place is not { List: { } others }) return;
                others.Remove(Place);
                others.AddLast(Place);
            }
        }

        public void KeepOpen() => limiter.Remove(this);

        public async ValueTask<RateLimitLease?> StartHandshake()
        {
            Transport = new Pipes(new TlsRecordReader(Transport.Input), Transport.Output);
            return handshake = IsFromProxy ? null : await limiter.handshakes.AcquireAsync(Address);
        }

        public void EndHandshake(ConnectionContext decrypted)
        {
            handshake?.Dispose();
            decrypted.Transport = new Pipes(new Reader(decrypted.Transport.Input, quota, connection: null), decrypted.Transport.Output);
        }

        public override void Abort(ConnectionAbortedException abortReason)
        {
            limiter.Remove(this);
            socket.Abort(abortReason);
            // A request may still be waiting, but the descriptor is free.
            Release();
        }

        public override async ValueTask DisposeAsync()
        {
            // This waits until the client has received everything, which may never happen. Meanwhile, the connection counts,
            // and it can be closed even if it was the channel of a signed-in player.
            if (isFree == 0) limiter.Add(this);
            await socket.DisposeAsync();
            limiter.Remove(this);
            Release();
        }

        void Release()
        {
            if (Interlocked.Exchange(ref isFree, 1) != 0) return;
            quota?.CountUser(-1);
            limiter.free.Release();
        }

        /// <summary>Reports in the client's turn that it has closed the connection. Closing thousands at once takes a while.</summary>
        async Task ReportClosed()
        {
            if (quota is not null) await quota.NextTurn();
            closed.Cancel();
        }

        sealed record Pipes(PipeReader Input, PipeWriter Output) : IDuplexPipe;

        /// <summary>Passes on what arrives when it is the client's turn. Everything that it causes runs in that turn, from decryption to errors.
        /// An async method would allocate memory for each arrival. If thousands came at once, everybody would wait for the garbage collector.</summary>
        sealed class Reader : PipeReader, IValueTaskSource<ReadResult>
        {
            readonly PipeReader socket;
            readonly AddressQuota? quota;
            readonly Socket? connection;
            readonly Action waitForTurn, startTurn;

            AddressQuota? sender;
            ValueTaskAwaiter<ReadResult> arrival;
            ManualResetValueTaskSourceCore<bool> turn;
            int packets;

            /// <param name="connection">The connection whose packets are counted. Null for decrypted data, which comes from another reader
            /// that has already counted them and waited for the turn.</param>
            public Reader(PipeReader socket, AddressQuota? quota, Socket? connection)
            {
                (this.socket, this.quota, this.connection) = (socket, quota, connection);
                startTurn = () => turn.SetResult(true);
                waitForTurn = () =>
                {
                    Turns.Turn next = sender!.NextTurn();
                    // If decrypted data waited for another turn, .NET would create new objects: it only keeps a few of those that it can reuse.
                    if (connection is null && next.IsCompleted) startTurn();
                    else next.UnsafeOnCompleted(startTurn);
                };
            }

            public override ValueTask<ReadResult> ReadAsync(CancellationToken cancellationToken = default)
            {
                ValueTask<ReadResult> next;
                try
                {
                    if (!CountPackets()) throw new ConnectionAbortedException("Too many packets");
                    next = socket.ReadAsync(cancellationToken);
                }
                catch (Exception error)
                {
                    // The connection is over its limit, or was already lost.
                    next = ValueTask.FromException<ReadResult>(error);
                }
                // During a request, this is the quota of its sender, who may be behind a proxy.
                sender = AddressQuota.Current ?? quota;
                if (sender is null || (next.IsCompleted && sender.NextTurn().IsCompleted)) return next;
                turn.Reset();
                arrival = next.GetAwaiter();
                if (arrival.IsCompleted) waitForTurn();
                else arrival.UnsafeOnCompleted(waitForTurn);
                return new(this, turn.Version);
            }

            /// <summary>Counts the packets since the last call. Thousands can arrive while a request waits for its turn.
            /// Returns false if the clients of the address have sent too many.</summary>
            bool CountPackets()
            {
                if (quota is null || connection is null) return true;
                int before = packets;
                packets = ReceivedPackets.Of(connection);
                return quota.UsePackets(Math.Max(packets - before, 1));
            }

            public ReadResult GetResult(short token) => arrival.GetResult();
            public ValueTaskSourceStatus GetStatus(short token) => turn.GetStatus(token);
            public void OnCompleted(Action<object?> continuation, object? state, short token, ValueTaskSourceOnCompletedFlags flags) =>
                turn.OnCompleted(continuation, state, token, flags);

            public override bool TryRead(out ReadResult result) => socket.TryRead(out result);
            public override void AdvanceTo(SequencePosition consumed) => socket.AdvanceTo(consumed);
            public override void AdvanceTo(SequencePosition consumed, SequencePosition examined) => socket.AdvanceTo(consumed, examined);
            public override void CancelPendingRead() => socket.CancelPendingRead();

            public override void Complete(Exception? exception = null)
            {
                CountPackets();
                socket.Complete(exception);
            }
        }
    }
}
