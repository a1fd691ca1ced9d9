using System.Runtime.CompilerServices;

namespace Hedgerow;

/// <summary>How much of the log is let through. Each level adds a kind of line to those before it.</summary>
public enum E_LogLevel : byte { None, Exception, Error, Warning, Info }

/// <summary>The game's log, which takes lines from any thread and never fails its caller. The console shows what is wrong,
/// log.txt in the game's folder the whole story of the last run. An error or a warning names the thing and what to do. <c>Log</c> is for the gates
/// through which everything passes and for what the player owns; no method tells that it was entered.</summary>
public static class LogUtil
{
    public static E_LogLevel LogLevel { get; private set; } = E_LogLevel.Info;

    /// <summary>Tells a step in the story of a game.</summary>
    public static void Log(string message)
    {
        if (LogLevel >= E_LogLevel.Info) Engine.Log.Info(message);
    }

    /// <summary>Tells a step in the story of a game. While the log takes no such lines the text is never put together.</summary>
    public static void Log(ref LogLine line)
    {
        if (LogLevel >= E_LogLevel.Info) Engine.Log.Info(line.ToText());
    }

    public static void LogWarning(string message)
    {
        if (LogLevel >= E_LogLevel.Warning) Engine.Log.Warning(message);
    }

    public static void LogError(string message)
    {
        if (LogLevel >= E_LogLevel.Error) Engine.Log.Error(message);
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

    public static void SetLogLevel(E_LogLevel level) => LogLevel = level;
}

/// <summary>A "$" text that is put together only while the log takes information lines.</summary>
[InterpolatedStringHandler]
public ref struct LogLine
{
    DefaultInterpolatedStringHandler text;

    public LogLine(int literalLength, int formattedCount, out bool isWanted)
    {
        isWanted = LogUtil.LogLevel >= E_LogLevel.Info;
        if (isWanted) text = new(literalLength, formattedCount);
    }

    public void AppendLiteral(string value) => text.AppendLiteral(value);

    public void AppendFormatted<T>(T value, string? format = null) => text.AppendFormatted(value, format);

    internal string ToText() => text.ToStringAndClear();
}
