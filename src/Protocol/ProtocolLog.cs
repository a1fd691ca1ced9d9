namespace Hedgerow;

/// <summary>What there is to say about records that can't be read or written.</summary>
public static class ProtocolLog
{
    /// <summary>Where the lines go; game and server set their own logs.</summary>
    public static Action<string> Receiver { get; set; } = Console.Error.WriteLine;

    internal static void Error(string message) => Receiver(message);
}
