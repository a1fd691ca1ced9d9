namespace Engine;

/// <summary>The engine's log. By default it writes warnings and errors to the console. The game can replace the writer to keep more.</summary>
public static class Log
{
    /// <summary>Receives the level and text of every entry.</summary>
    public static Action<LogLevel, string> Writer { get; set; } = static (level, text) =>
    {
        if (level == LogLevel.Info) return;
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // The terminal was closed. The game must still be able to save.
        }
    };

    public static void Info(string text) => Writer(LogLevel.Info, text);
    public static void Warning(string text) => Writer(LogLevel.Warning, text);
    public static void Error(string text) => Writer(LogLevel.Error, text);
    public static void Error(string text, Exception error) => Writer(LogLevel.Error, $"{text}: {error}");
}

public enum LogLevel { Info, Warning, Error }
