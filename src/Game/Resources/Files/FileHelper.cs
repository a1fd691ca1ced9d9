using System.Collections.Concurrent;
using System.Text;

namespace Hedgerow;

/// <summary>Reads and writes local files. Writes are atomic: after a crash, a file has either its old or its new content.</summary>
public static partial class FileHelper
{
    const int WindowsDiskFull = 112, UnixDiskFull = 28, LinuxQuota = 122, MacQuota = 69;

    static readonly ConcurrentDictionary<string, Target> Targets = new();

    /// <summary>The error that prevents a file from being written, if it occurred more than once in a row; null if there is none.</summary>
    public static Exception? Fault => Targets.Values.FirstOrDefault(target => target.Failures > 1)?.Fault;

    /// <summary>Decrypts a signed file, or returns null if its signature is invalid.</summary>
    public static byte[]? Decode(byte[]? data) => FileDecoder.Decode(data);

    /// <summary>Encrypts and signs data. Returns null in the game, because only the build has the private key.</summary>
    public static byte[]? Encode(byte[] data) => FileEncoder.Encode(data);

    public static byte[]? ReadBytesFromFile(string path, bool isDecode = false)
    {
        if (!File.Exists(path)) return null;
        byte[] bytes = File.ReadAllBytes(path);
        return isDecode ? Decode(bytes) : bytes;
    }

    /// <summary>The text of a file; null if the file is missing or empty.</summary>
    public static string? ReadStringFromFile(string path, bool isDecode = false) =>
        ReadBytesFromFile(path, isDecode) is { Length: > 0 } bytes ? Encoding.UTF8.GetString(bytes) : null;

    /// <summary>The path of the previous content, for files that are written with keepLast.</summary>
    public static string PreviousPath(string path) => path + ".last";

    /// <summary>Writes a file synchronously. Throws on failure.</summary>
    /// <param name="keepLast">Whether to keep the previous content in a second file.</param>
    /// <param name="isEncode">Whether to sign the file. Writes nothing if that fails.</param>
    public static void WriteBytesToFile(string path, byte[] bytes, bool keepLast = false, bool isEncode = false)
    {
        if ((isEncode ? Encode(bytes) : bytes) is { } content) For(path, content, keepLast).Write();
    }

    /// <summary>Writes a text synchronously. An empty text leaves the file unchanged.</summary>
    public static void WriteStringToFile(string path, string? content, bool keepLast = false, bool isEncode = false)
    {
        if (!string.IsNullOrEmpty(path) && !string.IsNullOrEmpty(content)) WriteBytesToFile(path, Encoding.UTF8.GetBytes(content), keepLast, isEncode);
    }

    /// <summary>Writes a file on a worker and calls back on the main thread when this content, or newer content, has been written.
    /// Errors are logged, and <see cref="RetryFailedWrites"/> retries.</summary>
    public static void WriteBytesToFileAsync(string path, byte[] bytes, Action? onComplete = null, bool keepLast = false, bool isEncode = false)
    {
        if ((isEncode ? Encode(bytes) : bytes) is not { } content) return;
        Target target = For(path, content, keepLast);
        World? world = World.Current;
        Task.Run(() =>
        {
            if (target.TryWrite() && onComplete is not null) world?.Post(onComplete);
        });
    }

    public static void WriteStringToFileAsync(string path, string? content, Action? onComplete = null, bool keepLast = false, bool isEncode = false)
    {
        if (string.IsNullOrEmpty(path) || string.IsNullOrEmpty(content)) return;
        WriteBytesToFileAsync(path, Encoding.UTF8.GetBytes(content), onComplete, keepLast, isEncode);
    }

    /// <summary>Retries all failed writes on workers.</summary>
    public static void RetryFailedWrites()
    {
        foreach (Target target in Targets.Values)
            if (target.Failures > 0) Task.Run(target.TryWrite);
    }

    /// <summary>Completes all pending writes before it returns. Called at the end of the game.</summary>
    public static void FlushWrites()
    {
        foreach (Target target in Targets.Values) target.TryWrite();
        Targets.Clear();
    }

    /// <summary>Completes a pending write of one file before it returns. If it fails, <see cref="RetryFailedWrites"/> can retry it.</summary>
    public static void FlushWrites(string path)
    {
        if (Targets.TryGetValue(Path.GetFullPath(path), out Target? target)) target.TryWrite();
    }

    /// <summary>Whether a write failed because the disk or the user's quota is full.</summary>
    public static bool IsDiskFull(Exception error) => error is IOException
        && (error.HResult & 0xFFFF) is WindowsDiskFull or UnixDiskFull or LinuxQuota or MacQuota;

    static Target For(string path, byte[] bytes, bool keepLast)
    {
        Target target = Targets.GetOrAdd(Path.GetFullPath(path), path => new Target(path, keepLast));
        target.Take(bytes);
        return target;
    }

    /// <summary>Ensures that only one thread writes a file at a time. Of several pending contents, only the latest is written.</summary>
    sealed class Target(string path, bool keepLast)
    {
        readonly Lock turn = new();
        byte[]? next;

        /// <summary>The number of failed writes since the last successful one, and the last error.</summary>
        public int Failures { get; private set; }
        public Exception? Fault { get; private set; }

        string TempPath => path + ".half";

        public void Take(byte[] bytes) => Interlocked.Exchange(ref next, bytes);

        public bool TryWrite()
        {
            try
            {
                Write();
                return true;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                if (Failures == 1) LogUtil.LogError($"'{path}' can't be written: {error.Message}");
                return false;
            }
        }

        public void Write()
        {
            lock (turn)
            {
                if (Interlocked.Exchange(ref next, null) is not { } bytes) return;
                try
                {
                    Replace(bytes);
                    (Failures, Fault) = (0, null);
                }
                catch (Exception error)
                {
                    (Failures, Fault) = (Failures + 1, error);
                    // Queue the content again for a retry, unless newer content is waiting.
                    Interlocked.CompareExchange(ref next, bytes, null);
                    // The incomplete file takes up space that other files may need.
                    if (File.Exists(TempPath)) File.Delete(TempPath);
                    throw;
                }
            }
        }

        void Replace(byte[] bytes)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = new FileStream(TempPath, PrivateFiles.NewFile()))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            if (keepLast && File.Exists(path)) File.Replace(TempPath, path, PreviousPath(path));
            else File.Move(TempPath, path, overwrite: true);
        }
    }
}
