namespace Engine;

/// <summary>The engine's own log. The console shows what is wrong; the game may put a writer that keeps more in its place.</summary>
public static class Log
{
    /// <summary>Takes every line: its weight and its text.</summary>
    public static Action<LogLevel, string> Writer { get; set; } = static (level, text) =>
    {
        if (level > LogLevel.Info) Console.Error.WriteLine(text);
    };

    public static void Info(string text) => Writer(LogLevel.Info, text);
    public static void Warning(string text) => Writer(LogLevel.Warning, text);
    public static void Error(string text) => Writer(LogLevel.Error, text);
    public static void Error(string text, Exception error) => Writer(LogLevel.Error, $"{text}: {error}");
}

public enum LogLevel { Info, Warning, Error }
