using System.Text;

namespace Hedgerow;

/// <summary>Keeps what this run tells and what the one before told in a folder, like "log.txt" and "log.earlier.txt":
/// what is left to look at when a game ended badly.</summary>
public sealed class LogFile : IDisposable
{
    /// <summary>Bytes of a file. A longer story goes on in a new one, and its beginning is forgotten.</summary>
    public const int Most = 500_000;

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

    /// <summary>Writes a line at once, so that it outlives a crash. A disk that takes nothing disturbs nobody.</summary>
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
            if (file?.Position > Most) Begin();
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
            Console.Error.WriteLine($"The log of this run ends: {path} can't be written ({error.Message})");
        }
    }
}
