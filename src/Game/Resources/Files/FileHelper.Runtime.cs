using System.Text;

namespace Hedgerow;

/// <summary>Reads files from a path or a web address, while the caller waits.</summary>
public static partial class FileHelper
{
    static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(9);

    /// <summary>Reads a file. Logs an error and returns null if it can't be read within nine seconds.</summary>
    public static HttpReply? LoadFileRuntime(string path)
    {
        try
        {
            if (!Uri.TryCreate(path, UriKind.Absolute, out Uri? place) || place.IsFile)
                return new(EHttpRequestResult.Success, File.ReadAllBytes(place?.LocalPath ?? path));
            HttpReply reply = HttpTransport.Web.Get(path, MaxWait).GetAwaiter().GetResult();
            if (reply.Result == EHttpRequestResult.Success) return reply;
            LogUtil.LogError($"'{path}' can't be downloaded");
        }
        catch (Exception error)
        {
            LogUtil.LogError($"'{path}' can't be read: {error.Message}");
        }
        return null;
    }

    public static byte[]? LoadFileBytesRuntime(string path) => LoadFileRuntime(path)?.Data;

    public static string? LoadFileStringRuntime(string path) => LoadFileBytesRuntime(path) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    public static byte[]? ReadBytesFromFileRuntime(string path, bool isDecode = false)
    {
        byte[]? bytes = LoadFileBytesRuntime(path);
        return isDecode && bytes is not null ? Decode(bytes) : bytes;
    }

    /// <summary>The text of a file; empty if it can't be read.</summary>
    public static string ReadStringFromFileRuntime(string path, bool isDecode = false) =>
        ReadBytesFromFileRuntime(path, isDecode) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
}
