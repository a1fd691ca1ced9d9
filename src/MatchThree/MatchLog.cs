namespace MatchThree;

/// <summary>Logs warnings about faulty level data and about searches that were cut short.</summary>
public static class MatchLog
{
    /// <summary>Receives the messages. The host replaces it with its own log.</summary>
    public static Action<string> Receiver = Console.Error.WriteLine;

    public static void warn(string message) => Receiver(message);
}
