using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Hedgerow;

/// <summary>Lets a second start of the game bring the open window to the front. Listens until it is disposed.</summary>
sealed class SingleInstance : IDisposable
{
    /// <summary>How long a call waits for the window, which may be busy.</summary>
    static readonly TimeSpan CallTimeout = TimeSpan.FromSeconds(0.25);

    readonly CancellationTokenSource end = new();

    public SingleInstance(GameWindow window) => _ = Listen(window);

    /// <summary>The pipe's name depends on the player's folder, because each folder can have one running game.</summary>
    static string Pipe => $"hedgerow-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Device.HomeFolder)).AsSpan(0, 8))}";

    /// <summary>Calls the open window. Returns false if there is no reply.</summary>
    public static bool Call()
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", Pipe, PipeDirection.In, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(CallTimeout);
            return pipe.ReadAsync(new byte[1]).AsTask().WaitAsync(CallTimeout).GetAwaiter().GetResult() == 1;
        }
        catch (Exception error) when (error is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Dispose() => end.Cancel();

    /// <summary>Brings the window to the front whenever the game is started again.</summary>
    async Task Listen(GameWindow window)
    {
        while (!end.IsCancellationRequested)
        {
            using var pipe = new NamedPipeServerStream(Pipe, PipeDirection.Out, 1,
                PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            try
            {
                await pipe.WaitForConnectionAsync(end.Token);
                window.BringToFront();
                pipe.WriteByte(1);
            }
            catch (Exception error) when (error is IOException or OperationCanceledException)
            {
                // The caller did not wait, or the game is ending. Keep listening for the next call.
            }
        }
    }
}
