using System.Buffers;
using System.Buffers.Binary;
using System.IO.Pipelines;

namespace Hedgerow.Server;

/// <summary>Passes on only complete TLS records of an encrypted connection. Decryption would allocate a large buffer for each record that has begun,
/// and a client that begins thousands would keep others waiting for the garbage collector.</summary>
sealed class TlsRecordReader(PipeReader encrypted) : PipeReader
{
    const int HeaderSize = 5, MaxContent = 16_384 + 2048, FirstType = 20, LastType = 23;

    /// <summary>What the last read returned. All of it belongs to complete records, except invalid data and the end of the connection.</summary>
    ReadOnlySequence<byte> passedOn;

    /// <summary>The number of bytes of complete records that haven't been consumed.</summary>
    long complete;

    public override async ValueTask<ReadResult> ReadAsync(CancellationToken cancellationToken = default)
    {
        while (true)
        {
            ReadResult arrived = await encrypted.ReadAsync(cancellationToken);
            ReadOnlySequence<byte> data = arrived.Buffer;
            while (complete < data.Length && SizeOf(data.Slice(complete)) is var size && complete + size <= data.Length) complete += size;
            if (complete > 0 || arrived.IsCompleted || arrived.IsCanceled)
            {
                passedOn = complete > 0 ? data.Slice(0, complete) : data;
                return new(passedOn, arrived.IsCanceled, arrived.IsCompleted && passedOn.Length == data.Length);
            }
            encrypted.AdvanceTo(data.Start, data.End);
        }
    }

    public override void AdvanceTo(SequencePosition consumed) => AdvanceTo(consumed, consumed);

    public override void AdvanceTo(SequencePosition consumed, SequencePosition examined)
    {
        complete = Math.Max(complete - passedOn.Slice(0, consumed).Length, 0);
        passedOn = default;
        encrypted.AdvanceTo(consumed, examined);
    }

    public override bool TryRead(out ReadResult result) => throw new NotSupportedException();
    public override void CancelPendingRead() => encrypted.CancelPendingRead();
    public override void Complete(Exception? exception = null) => encrypted.Complete(exception);

    /// <summary>The size of the first record. Invalid data counts as complete, so that decryption can reject it.</summary>
    static long SizeOf(ReadOnlySequence<byte> data)
    {
        if (data.Length < HeaderSize) return HeaderSize;
        Span<byte> header = stackalloc byte[HeaderSize];
        data.Slice(0, HeaderSize).CopyTo(header);
        int content = BinaryPrimitives.ReadUInt16BigEndian(header[3..]);
        return header[0] is >= FirstType and <= LastType && content <= MaxContent ? HeaderSize + content : data.Length;
    }
}
