using System.Buffers;
using System.Buffers.Binary;
using System.IO.Pipelines;
using System.Runtime.CompilerServices;

namespace Hedgerow.Server;

/// <summary>Passes on only complete TLS records of an encrypted connection. Decryption would allocate a large buffer for each record that has begun,
/// and a client that begins thousands would keep others waiting for the garbage collector.</summary>
sealed class TlsRecordReader(PipeReader encrypted) : PipeReader
{
    const int HeaderSize = 5, MaxContent = 16_384 + 2048, FirstType = 20, LastType = 23, MajorVersion = 3;

    /// <summary>What the last read returned. All of it belongs to complete records.</summary>
    ReadOnlySequence<byte> passedOn;

    /// <summary>The number of bytes of complete records that haven't been consumed.</summary>
    long complete;

    // With this attribute, .NET reuses the objects that wait for data. If thousands of connections needed new ones at the same moment,
    // everybody would wait for the garbage collector.
    [AsyncMethodBuilder(typeof(PoolingAsyncValueTaskMethodBuilder<>))]
    public override async ValueTask<ReadResult> ReadAsync(CancellationToken cancellationToken = default)
    {
        while (true)
        {
            ReadResult arrived = await encrypted.ReadAsync(cancellationToken);
            ReadOnlySequence<byte> data = arrived.Buffer;
            long size = HeaderSize;
            while (complete < data.Length && (size = SizeOf(data.Slice(complete))) > 0 && complete + size <= data.Length) complete += size;
            // Invalid data ends the connection. Decryption would wait for up to 64 KB of it.
            bool isEnd = complete == 0 && (arrived.IsCompleted || size == 0);
            if (complete > 0 || isEnd || arrived.IsCanceled)
            {
                passedOn = data.Slice(0, complete);
                return new(passedOn, arrived.IsCanceled, isEnd);
            }
            encrypted.AdvanceTo(data.Start, data.End);
        }
    }

    public override void AdvanceTo(SequencePosition consumed) => AdvanceTo(consumed, consumed);

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined)
    {
        complete -= passedOn.Slice(0, consumed).Length;
        passedOn = default;
        encrypted.AdvanceTo(consumed, examined);
    }

    public override bool TryRead(out ReadResult result) => throw new NotSupportedException();
    public override void CancelPendingRead() => encrypted.CancelPendingRead();
    public override void Complete(Exception? exception = null) => encrypted.Complete(exception);

    /// <summary>The size of the first record, or 0 if the data is invalid.</summary>
    static long SizeOf(ReadOnlySequence<byte> data)
    {
        if (data.Length < HeaderSize) return HeaderSize;
        Span<byte> header = stackalloc byte[HeaderSize];
        data.Slice(0, HeaderSize).CopyTo(header);
        int content = BinaryPrimitives.ReadUInt16BigEndian(header[3..]);
        return header[0] is >= FirstType and <= LastType && header[1] == MajorVersion && content <= MaxContent ? HeaderSize + content : 0;
    }
}
