namespace Hedgerow;

/// <summary>Reports records that can't be read or written.</summary>
public static class ProtocolLog
{
    /// <summary>Receives the messages. Game and server replace it with their own logs.</summary>
    public static Action<string> Receiver { get; set; } = Console.Error.WriteLine;

    internal static void Error(string message) => Receiver(message);
}
