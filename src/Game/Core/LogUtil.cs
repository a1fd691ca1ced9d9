namespace Hedgerow;

/// <summary>The log's verbosity. Each level adds a kind of message to those before it.</summary>
public enum E_LogLevel : byte { None, Exception, Error, Warning, Info }

/// <summary>The game's log. Thread-safe, and never throws. The console shows errors and warnings; log.txt in the game's folder contains everything
/// from the last run. Errors and warnings name the item at fault and the fix. Use <c>Log</c> at central points that all calls pass through, and for changes
/// to what the player owns, but not to trace that a method was entered.</summary>
public static class LogUtil
{
    public static E_LogLevel LogLevel { get; private set; } = E_LogLevel.Info;

    /// <summary>Whether logging is on. If not, callers can save the work of building a text.</summary>
    public static bool CanShowLog() => LogLevel != E_LogLevel.None;

    /// <summary>Logs an information message.</summary>
    public static void Log(string message)
    {
        if (LogLevel >= E_LogLevel.Info) LogLevelFormat(E_LogLevel.Info, message);
    }

    public static void LogWarning(string message)
    {
        if (LogLevel >= E_LogLevel.Warning) LogLevelFormat(E_LogLevel.Warning, message);
    }

    public static void LogError(string message)
    {
        if (LogLevel >= E_LogLevel.Error) LogLevelFormat(E_LogLevel.Error, message);
    }

    /// <summary>Logs an information message with numbered placeholders such as "{0}". If they don't match the values, logs it unformatted.</summary>
    public static void LogFormat(string format, params object?[] args)
    {
        if (LogLevel < E_LogLevel.Info) return;
        string message = format;
        try
        {
            message = GString.Format(format, args);
        }
        catch (FormatException)
        {
        }
        LogLevelFormat(E_LogLevel.Info, message);
    }

    /// <summary>Writes a message to the engine's log, whatever the log level is.</summary>
    public static void LogLevelFormat(E_LogLevel level, string message)
    {
        if (level == E_LogLevel.Error) Engine.Log.Error(message);
        if (level == E_LogLevel.Warning) Engine.Log.Warning(message);
        if (level == E_LogLevel.Info) Engine.Log.Info(message);
    }

    /// <summary>Sets the level by name, unless the player's settings name another. An unknown name turns logging off.</summary>
    public static void SetLogLevel(string name)
    {
        string stored = MemoryHelper.GetLogLevel();
        SetLogLevel((stored.Length > 0 ? stored : name) switch
        {
            nameof(E_LogLevel.Exception) => E_LogLevel.Exception,
            nameof(E_LogLevel.Error) => E_LogLevel.Error,
            nameof(E_LogLevel.Warning) => E_LogLevel.Warning,
            nameof(E_LogLevel.Info) => E_LogLevel.Info,
            _ => E_LogLevel.None,
        });
    }

    public static void SetLogLevel(E_LogLevel level)
    {
        Engine.Log.Info($"Log level: {level}");
        LogLevel = level;
    }
}
