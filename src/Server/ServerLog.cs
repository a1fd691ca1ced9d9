namespace Hedgerow.Server;

/// <summary>What whoever runs the server reads.
/// Nobody else can write there: a line stays one line, whatever a game has sent, and a failure that comes again and again is counted.</summary>
public static class ServerLog
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(1);

    static readonly Dictionary<string, (DateTimeOffset Told, int Since)> failures = [];

    /// <summary>Gets the lines. The server inside a game has none, and its failures go into the game's log.</summary>
    public static Action<string>? Receiver { get; set; }

    public static void Tell(string line) => Receiver?.Invoke($"{Clock.Now:yyyy-MM-dd HH:mm:ss}Z {Plain(line)}");

    /// <summary>Tells what went wrong. Of each kind there is a line in a minute.</summary>
    /// <param name="what">The kind: nothing in it may come from a game.</param>
    public static void Fail(string what, string why)
    {
        int since;
        lock (failures)
        {
            (DateTimeOffset told, since) = failures.GetValueOrDefault(what);
            // A clock that was set back must not keep it silent.
            if ((Clock.Now - told).Duration() < Pause)
            {
                failures[what] = (told, since + 1);
                return;
            }
            failures[what] = (Clock.Now, 0);
        }
        string line = since == 0 ? $"{what}: {why}" : $"{what}, {since} times more since the last line: {why}";
        if (Receiver is null) ProtocolLog.Receiver(line);
        else Tell(line);
    }

    static string Plain(string line) => string.Concat(line.Select(static letter => char.IsControl(letter) || letter is '\u2028' or '\u2029' ? ' ' : letter));
}
