using System.Globalization;

namespace Hedgerow;

/// <summary>How much of the log is let through. Each level adds a kind of line to those before it.</summary>
public enum E_LogLevel : byte { None, Exception, Error, Warning, Info }

/// <summary>The game's log: lets through what its level allows, from any thread, and never fails its caller.</summary>
public static class LogUtil
{
    public static E_LogLevel LogLevel { get; private set; } = E_LogLevel.Info;

    /// <summary>Whether to build costly texts for the log at all.</summary>
    public static bool CanShowLog() => LogLevel != E_LogLevel.None;

    public static void Log(string message) => Write(E_LogLevel.Info, message);

    public static void LogWarning(string message) => Write(E_LogLevel.Warning, message);

    public static void LogError(string message) => Write(E_LogLevel.Error, message);

    /// <summary>Writes an information line with its values put in for "{0}", "{1}" and so on.</summary>
    public static void LogFormat(string format, params ReadOnlySpan<object?> values)
    {
        if (LogLevel >= E_LogLevel.Info) LogLevelFormat(E_LogLevel.Info, GString.Format(format, values));
    }

    /// <summary>Writes a line whatever the level of the log is.</summary>
    public static void LogLevelFormat(E_LogLevel level, string message)
    {
        switch (level)
        {
            case E_LogLevel.Error: Engine.Log.Error(message); break;
            case E_LogLevel.Warning: Engine.Log.Warning(message); break;
            case E_LogLevel.Info: Engine.Log.Info(message); break;
        }
    }

    /// <summary>Sets the level by its name, unless the player's settings name another. An unknown name switches the log off.</summary>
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
        Engine.Log.Info($"SetLogLevel,logLevel = {level}");
        LogLevel = level;
    }

    static void Write(E_LogLevel level, string message)
    {
        if (LogLevel >= level) LogLevelFormat(level, message);
    }
}

/// <summary>Builds short texts, the same in every language of the machine.</summary>
public static class GString
{
    /// <summary>Puts values into a text. One with stray braces, as authored texts may have, comes back as it is.</summary>
    public static string Format(string format, params ReadOnlySpan<object?> values)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, values);
        }
        catch (FormatException)
        {
            return format;
        }
    }

    public static string Concat(string first, string second, string third = "") => string.Concat(first, second, third);
}
