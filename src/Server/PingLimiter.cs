using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Hedgerow.Server;

/// <summary>Closes a WebSocket on which the client sends too many of the protocol's own pings.
/// .NET answers them itself, so they never arrive as messages that could be counted.</summary>
sealed class PingLimiter(IHttpUpgradeFeature connection) : IHttpUpgradeFeature
{
    public bool IsUpgradableRequest => connection.IsUpgradableRequest;

    /// <summary>Limits the pings of a request that will open a WebSocket.</summary>
    public static void Guard(HttpContext http)
    {
        if (http.Features.Get<IHttpUpgradeFeature>() is { IsUpgradableRequest: true } connection)
            http.Features.Set<IHttpUpgradeFeature>(new PingLimiter(connection));
    }

    public async Task<Stream> UpgradeAsync() => new Transport(await connection.UpgradeAsync());

    /// <summary>The data below the WebSocket, which writes each frame separately.</summary>
    sealed class Transport(Stream socket) : Stream
    {
        /// <summary>The lower half of a frame's first byte, if it is the answer to a ping.</summary>
        const int Pong = 10;

        MessageRate pongs;

        public override bool CanRead => true;
        public override bool CanSeek => false;
        public override bool CanWrite => true;
        public override long Length => throw new NotSupportedException();
        public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
            socket.ReadAsync(buffer, cancellationToken);

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default) =>
            !buffer.IsEmpty && (buffer.Span[0] & 15) == Pong && !pongs.Add()
                ? ValueTask.FromException(new IOException("Too many pings"))
                : socket.WriteAsync(buffer, cancellationToken);

        public override Task FlushAsync(CancellationToken cancellationToken) => socket.FlushAsync(cancellationToken);
        public override void Flush() => socket.Flush();
        public override int Read(byte[] buffer, int offset, int count) => socket.Read(buffer, offset, count);
        public override void Write(byte[] buffer, int offset, int count) => socket.Write(buffer, offset, count);
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();

        protected override void Dispose(bool disposing)
        {
            if (disposing) socket.Dispose();
            base.Dispose(disposing);
        }
    }
}

/// <summary>Counts what a client sends on its channel in the current second. A game sends a few messages per minute.</summary>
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
