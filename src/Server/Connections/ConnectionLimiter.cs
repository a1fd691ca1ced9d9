using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Runtime.InteropServices;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Connections;

namespace Hedgerow.Server;

/// <summary>Limits the open connections of each address, so that a single client can't use up the memory or the file descriptors of the server.</summary>
sealed class ConnectionLimiter(Settings settings)
{
    /// <summary>The maximum number of connections. .NET ends a process that has no file descriptors left,
    /// and connections above the limit also need one until they are closed.</summary>
    public static int Max { get; } = Math.Min(FileLimit() / 2, 30_000);

    /// <summary>The maximum number of connections of an address. A school with a thousand players may share one.
    /// Each game opens about seven when it starts, and closes most of them after a minute.
    /// After a network failure, the lost ones still count for a while.</summary>
    static int MaxOfAddress { get; } = Math.Min(Max * 9 / 10, 9500);

    /// <summary>The time limit for the last data of a connection that the server has closed.</summary>
    static readonly TimeSpan ClosingTime = TimeSpan.FromSeconds(10);

    readonly PartitionedRateLimiter<string> places = RateLimits.PlacesPerAddress(MaxOfAddress * Clock.RateLimitFactor);

    /// <summary>Serves a connection if there is a place for it. All clients of a proxy have the same address here.</summary>
    public ConnectionDelegate Limit(ConnectionDelegate serve) => async connection =>
    {
        string address = RequestFilter.AddressOf((connection.RemoteEndPoint as IPEndPoint)?.Address);
        using RateLimitLease? place = settings.IsProxy(connection.RemoteEndPoint) ? null : places.AttemptAcquire(address);
        if (place is { IsAcquired: false })
        {
            ServerLog.Fail("Too many connections", $"some from {address} are closed. If that is a proxy, add it with --proxy");
            connection.Abort();
            return;
        }
        await serve(connection);
        // This waits until the client has received everything, which may never happen.
        using var timeout = new CancellationTokenSource(ClosingTime);
        using CancellationTokenRegistration end = timeout.Token.Register(connection.Abort);
        await connection.DisposeAsync();
    };

    static int FileLimit()
    {
        // The numbers of RLIMIT_NOFILE in Linux and macOS.
        int files = OperatingSystem.IsMacOS() ? 8 : 7;
        return !OperatingSystem.IsWindows() && ReadLimit(files, out ResourceLimit limit) == 0 ? (int)Math.Min(limit.Current, int.MaxValue) : int.MaxValue;
    }

    [DllImport("libc", EntryPoint = "getrlimit")]
    static extern int ReadLimit(int resource, out ResourceLimit limit);

    [SuppressMessage("Style", "IDE0044", Justification = "The system sets the fields.")]
    struct ResourceLimit
    {
        public nuint Current, Maximum;
    }
}
