using System.Text;

namespace Hedgerow;

/// <summary>Writes the log of this run to a folder and keeps that of the previous run, as "log.txt" and "log.earlier.txt",
/// to help investigate a crash.</summary>
public sealed class LogFile : IDisposable
{
    /// <summary>The maximum file size in bytes. A longer log continues in a new file, and its oldest part is dropped.</summary>
    public const int MaxSize = 500_000;

    readonly Lock gate = new();
    readonly string path, earlier;
    FileStream? file;

    public LogFile(string folder, string name = "log")
    {
        path = Path.Combine(folder, $"{name}.txt");
        earlier = Path.Combine(folder, $"{name}.earlier.txt");
        Begin();
    }

    public void Write(LogLevel level, string text) => Write($"{Device.Clock.GetLocalNow():HH:mm:ss.fff} {(level == LogLevel.Info ? "" : $"{level}: ")}{text}");

    /// <summary>Writes a line without buffering, so that it survives a crash. Write errors are ignored.</summary>
    public void Write(string text)
    {
        byte[] line = Encoding.UTF8.GetBytes(text + "\n");
        lock (gate)
        {
            try
            {
                file?.Write(line);
            }
            catch (IOException)
            {
            }
            if (file?.Position > MaxSize) Begin();
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            file?.Dispose();
            file = null;
        }
    }

    void Begin()
    {
        file?.Dispose();
        file = null;
        try
        {
            if (File.Exists(path)) File.Move(path, earlier, overwrite: true);
            file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, bufferSize: 0);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Logging stopped: can't write {path} ({error.Message})");
        }
    }
}
