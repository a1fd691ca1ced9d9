using System.Collections.Concurrent;
using System.Text;

namespace Hedgerow;

/// <summary>Reads and writes local files. A file is replaced as a whole: whatever happens meanwhile, the old content or the new one is there.</summary>
public static partial class FileHelper
{
    const int WindowsDiskFull = 112, UnixDiskFull = 28, LinuxQuota = 122, MacQuota = 69;

    static readonly ConcurrentDictionary<string, Target> Targets = new();

    /// <summary>What keeps a file from being written, if that has failed more than once; none while all is well.</summary>
    public static Exception? Fault => Targets.Values.FirstOrDefault(target => target.Failures > 1)?.Fault;

    /// <summary>The plain bytes of a signed file; none when its signature is wrong.</summary>
    public static byte[]? Decode(byte[]? data) => FileDecoder.Decode(data);

    public static byte[]? ReadBytesFromFile(string path, bool isDecode = false)
    {
        if (!File.Exists(path)) return null;
        byte[] bytes = File.ReadAllBytes(path);
        return isDecode ? Decode(bytes) : bytes;
    }

    /// <summary>The text of a file; none where there is no file or nothing in it.</summary>
    public static string? ReadStringFromFile(string path, bool isDecode = false) =>
        ReadBytesFromFile(path, isDecode) is { Length: > 0 } bytes ? Encoding.UTF8.GetString(bytes) : null;

    /// <summary>Where the content before the newest lies, for files that are written with it.</summary>
    public static string LastPath(string path) => path + ".last";

    /// <summary>Writes a file now. What goes wrong reaches the caller.</summary>
    /// <param name="keepLast">Whether the content before this one stays beside it.</param>
    public static void WriteBytesToFile(string path, byte[] bytes, bool keepLast = false) => For(path, bytes, keepLast).Write();

    /// <summary>Writes a text now; an empty one leaves the file as it is.</summary>
    public static void WriteStringToFile(string path, string? content, bool keepLast = false)
    {
        if (!string.IsNullOrEmpty(path) && !string.IsNullOrEmpty(content)) WriteBytesToFile(path, Encoding.UTF8.GetBytes(content), keepLast);
    }

    /// <summary>Has a worker write a file and calls back on the main thread when it, or something newer, is written.
    /// What goes wrong is logged, and tried again with <see cref="WriteAgain"/>.</summary>
    public static void WriteBytesToFileAsync(string path, byte[] bytes, Action? onComplete = null, bool keepLast = false)
    {
        Target target = For(path, bytes, keepLast);
        World? world = World.Current;
        Task.Run(() =>
        {
            if (target.TryWrite() && onComplete is not null) world?.Post(onComplete);
        });
    }

    public static void WriteStringToFileAsync(string path, string? content, Action? onComplete = null, bool keepLast = false)
    {
        if (!string.IsNullOrEmpty(path) && !string.IsNullOrEmpty(content)) WriteBytesToFileAsync(path, Encoding.UTF8.GetBytes(content), onComplete, keepLast);
    }

    /// <summary>Has workers write what could not be written until now.</summary>
    public static void WriteAgain()
    {
        foreach (Target target in Targets.Values)
            if (target.Failures > 0) Task.Run(target.TryWrite);
    }

    /// <summary>Writes what workers have not written yet, for the end of the game.</summary>
    public static void FinishWriting()
    {
        foreach (Target target in Targets.Values) target.TryWrite();
        Targets.Clear();
    }

    /// <summary>Writes one file now if a worker has not written it yet. What can't be written stays for <see cref="WriteAgain"/>.</summary>
    public static void FinishWriting(string path)
    {
        if (Targets.TryGetValue(Path.GetFullPath(path), out Target? target)) target.TryWrite();
    }

    /// <summary>Whether a file can't be written because there is no room for it.</summary>
    public static bool IsDiskFull(Exception error) => error is IOException
        && (error.HResult & 0xFFFF) is WindowsDiskFull or UnixDiskFull or LinuxQuota or MacQuota;

    /// <summary>Reads something that was shipped with the game; none when it can't be read, which is logged.</summary>
    public static byte[]? ReadBytesFromFileRuntime(string path, bool isDecode = false)
    {
        try
        {
            byte[] bytes = File.ReadAllBytes(path);
            return isDecode ? Decode(bytes) : bytes;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            LogUtil.LogError($"'{path}' can't be read: {error.Message}");
            return null;
        }
    }

    static Target For(string path, byte[] bytes, bool keepLast)
    {
        Target target = Targets.GetOrAdd(Path.GetFullPath(path), path => new Target(path, keepLast));
        target.Take(bytes);
        return target;
    }

    /// <summary>A file that is written by one at a time. Of all that is to be written the last content wins.</summary>
    sealed class Target(string path, bool keepLast)
    {
        readonly Lock turn = new();
        byte[]? next;

        /// <summary>How often it could not be written since it could be, and why.</summary>
        public int Failures { get; private set; }
        public Exception? Fault { get; private set; }

        string Half => path + ".half";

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
                    // Not lost yet: it has another turn unless something newer waits.
                    Interlocked.CompareExchange(ref next, bytes, null);
                    // What was written of it takes room that other files may need.
                    if (File.Exists(Half)) File.Delete(Half);
                    throw;
                }
            }
        }

        void Replace(byte[] bytes)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = new FileStream(Half, OwnerOnly.NewFile()))
            {
                file.Write(bytes);
                file.Flush(flushToDisk: true);
            }
            if (keepLast && File.Exists(path)) File.Replace(Half, path, LastPath(path));
            else File.Move(Half, path, overwrite: true);
        }
    }
}
