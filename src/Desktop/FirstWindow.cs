using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Hedgerow;

/// <summary>How a second start of the game reaches the window that is open already.</summary>
static class FirstWindow
{
    /// <summary>Milliseconds for a window that may be busy; one that hangs never answers.</summary>
    const int Patience = 2000;

    /// <summary>Each player's files have a game, and so a pipe, of their own.</summary>
    static string Pipe => $"hedgerow-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Device.HomeFolder)).AsSpan(0, 8))}";

    /// <summary>Brings the window to the front whenever the game is started again.</summary>
    public static async Task Listen(GameWindow window)
    {
        while (true)
        {
            using var pipe = new NamedPipeServerStream(Pipe, PipeDirection.Out, 1,
                PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.WaitForConnectionAsync();
            window.ComeToFront();
            try
            {
                pipe.WriteByte(1);
            }
            catch (IOException)
            {
                // Whoever called has not waited. The next one is heard all the same.
            }
        }
    }

    /// <summary>Calls the open window. False when none answers.</summary>
    public static bool Call()
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", Pipe, PipeDirection.In, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(Patience);
            return pipe.ReadAsync(new byte[1]).AsTask().Wait(Patience);
        }
        catch (Exception error) when (error is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
