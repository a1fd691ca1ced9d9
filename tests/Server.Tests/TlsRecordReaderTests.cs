/*
 * Feeds a TlsRecordReader through a pipe in pieces that cut records at awkward places, and checks
 * after each piece what has come out. Send writes bytes and compares at once, while Receive runs
 * beside it and collects into the shared builder. Invalid data must end Receive's loop although
 * the pipe's writer is never completed.
 */
using System.IO.Pipelines;
using System.Text;
using Hedgerow.Server;

namespace Hedgerow.Tests;

public sealed class TlsRecordReaderTests
{
    /// <summary>
    /// Five bytes of header, whose last two give the length 4, then four letters: nine characters,
    /// one byte each in Latin-1.
    /// </summary>
    const string Rose = "\u0017\u0003\u0003\0\u0004rose", Fern = "\u0017\u0003\u0003\0\u0004fern";

    /// <param name="taken">The number of bytes that decryption takes at once.</param>
    [Theory]
    [InlineData(100, "GET / HTTP/1.1")]
    [InlineData(6, "\u0017\u0003\u0003\u00FF\u00FF")]
    public async Task Only_complete_records_are_passed_on_until_invalid_data_arrives(int taken, string invalid)
    {
        // With the inline scheduler, a waiting Receive runs inside WriteAsync, so the text is up
        // to date when Send compares it.
        var pipe = new Pipe(new(readerScheduler: PipeScheduler.Inline, useSynchronizationContext: false));
        var reader = new TlsRecordReader(pipe.Reader);
        var received = new StringBuilder();
        Task all = Receive();
        await Send(Rose[..3], "");
        await Send(Rose[3..8], "");
        await Send($"{Rose[8..]}{Fern}{Rose[..7]}", $"{Rose}{Fern}");
        await Send(Rose[7..], $"{Rose}{Fern}{Rose}");
        await Send(invalid, $"{Rose}{Fern}{Rose}");
        await all.WaitAsync(TimeSpan.FromSeconds(5));

        async Task Send(string data, string expected)
        {
            await pipe.Writer.WriteAsync(Encoding.Latin1.GetBytes(data));
            Assert.Equal(expected, received.ToString());
        }

        async Task Receive()
        {
            // Continue on the sender's thread, because Send checks the result immediately.
            while (await reader.ReadAsync().ConfigureAwait(false) is { IsCompleted: false, Buffer: var data })
            {
                data = data.Slice(0, Math.Min(taken, data.Length));
                received.Append(Encoding.Latin1.GetString(data));
                reader.AdvanceTo(data.End);
            }
        }
    }
}
