namespace Hedgerow.Server;

/// <summary>The log for the operator of the server.
/// Games can't forge entries, because every entry stays on one line. Repeated failures are counted instead of being written each time.</summary>
public static class ServerLog
{
    static readonly TimeSpan Pause = TimeSpan.FromMinutes(1);

    static readonly Dictionary<string, (DateTimeOffset LoggedAt, int Since)> failures = [];

    /// <summary>Receives the lines. Null for a server inside a game, whose failures go to the game's log.</summary>
    public static Action<string>? Receiver { get; set; }

    public static void Write(string line) => Receiver?.Invoke($"{Clock.Now:yyyy-MM-dd HH:mm:ss}Z {Plain(line)}");

    /// <summary>Logs a failure, at most once per minute for each kind.</summary>
    /// <param name="what">The kind of failure. It must not contain anything that a game has sent.</param>
    public static void Fail(string what, string why)
    {
        int since;
        lock (failures)
        {
            (DateTimeOffset loggedAt, since) = failures.GetValueOrDefault(what);
            // Also log it if the clock was set back.
            if ((Clock.Now - loggedAt).Duration() < Pause)
            {
                failures[what] = (loggedAt, since + 1);
                return;
            }
            failures[what] = (Clock.Now, 0);
        }
        string line = since == 0 ? $"{what}: {why}" : $"{what} ({since} more since the last entry): {why}";
        if (Receiver is null) ProtocolLog.Receiver(line);
        else Write(line);
    }

    static string Plain(string line) => string.Concat(line.Select(static letter => char.IsControl(letter) || letter is '\u2028' or '\u2029' ? ' ' : letter));
}
