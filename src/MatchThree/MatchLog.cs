namespace MatchThree;

/// <summary>What the rules have to say about odd level data and searches that they had to cut short.</summary>
public static class MatchLog
{
    /// <summary>Where the lines go; the host sets its own log.</summary>
    public static Action<string> Receiver = Console.Error.WriteLine;

    public static void warn(string message) => Receiver(message);
}
