using Microsoft.AspNetCore.Http.Features;

namespace Hedgerow.Server;

/// <summary>The connection of a channel. What follows after sending runs in a turn, even if the client has read slowly.
/// Otherwise, clients could send pings on thousands of full connections and then read from all of them at once.
/// .NET answers pings by itself, and everybody would wait for that.</summary>
sealed class TurnStream(Stream connection, AddressQuota quota) : Stream
{
    public override bool CanRead => true;
    public override bool CanWrite => true;
    public override bool CanSeek => false;
    public override long Length => throw new NotSupportedException();
    public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }

    public override async ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default)
    {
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

    /// <summary>Gives the channel of a request such a connection.</summary>
    public sealed class Upgrade(IHttpUpgradeFeature request) : IHttpUpgradeFeature
    {
        public bool IsUpgradableRequest => request.IsUpgradableRequest;

        public async Task<Stream> UpgradeAsync() => new TurnStream(await request.UpgradeAsync(), AddressQuota.Current!);
    }
}
