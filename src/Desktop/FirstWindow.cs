using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Hedgerow;

/// <summary>How a second start of the game reaches the window that is open already. It answers until it is disposed of.</summary>
sealed class FirstWindow : IDisposable
{
    /// <summary>How long a call waits for a window that may be busy.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.25);

    readonly CancellationTokenSource end = new();

    public FirstWindow(GameWindow window) => _ = Listen(window);

    /// <summary>Each player's files have a game, and so a pipe, of their own.</summary>
    static string Pipe => $"hedgerow-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Device.HomeFolder)).AsSpan(0, 8))}";

    /// <summary>Calls the open window. False when none answers.</summary>
    public static bool Call()
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", Pipe, PipeDirection.In, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(Patience);
            return pipe.ReadAsync(new byte[1]).AsTask().WaitAsync(Patience).GetAwaiter().GetResult() == 1;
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
                window.ComeToFront();
                pipe.WriteByte(1);
            }
            catch (Exception error) when (error is IOException or OperationCanceledException)
            {
                // Whoever called has not waited, or the game ends. The next one is heard all the same.
            }
        }
    }
}
