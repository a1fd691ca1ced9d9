using Microsoft.AspNetCore.Http.Features;

namespace Hedgerow.Server;

/// <summary>The stream of a channel. After a write that had to wait for a slow client, the caller continues in a turn of that client.
/// Otherwise, everybody would wait if clients first sent pings on thousands of full connections, and then read from all of them at once:
/// .NET answers pings by itself.</summary>
sealed class TurnStream(Stream connection, AddressQuota quota) : Stream
{
    public override bool CanRead => true;
    public override bool CanWrite => true;
    public override bool CanSeek => false;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override async ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default)
    {
        // Messages from other addresses are sent in a turn of theirs. Replies to pings that waited for an earlier write have none.
        if (!Turns.IsRunning) await quota.NextTurn();
        try
        {
            await connection.WriteAsync(buffer, cancellationToken);
        }
        finally
        {
            if (!Turns.IsRunning) await quota.NextTurn();
        }
    }

    public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) =>
        connection.ReadAsync(buffer, cancellationToken);

    public override Task FlushAsync(CancellationToken cancellationToken) => connection.FlushAsync(cancellationToken);
    public override void Flush() => connection.Flush();
    public override int Read(byte[] buffer, int offset, int count) => connection.Read(buffer, offset, count);
    public override void Write(byte[] buffer, int offset, int count) => connection.Write(buffer, offset, count);
    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing) connection.Dispose();
        base.Dispose(disposing);
    }

    /// <summary>Makes a request that becomes a channel continue on such a stream.</summary>
    public sealed class Upgrade(IHttpUpgradeFeature request) : IHttpUpgradeFeature
    {
        public bool IsUpgradableRequest => request.IsUpgradableRequest;

        public async Task<Stream> UpgradeAsync() => new TurnStream(await request.UpgradeAsync(), AddressQuota.Current!);
    }
}
