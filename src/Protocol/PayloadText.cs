using System.IO.Compression;
using System.Text;

namespace Hedgerow;

/// <summary>JSON on its way between game and server: packed, and written with letters that need no care in texts and addresses.</summary>
public static class PayloadText
{
    const int MostBytes = 4 << 20;

    public static string GZipCompressString(string? text)
    {
        if (string.IsNullOrEmpty(text)) return "";
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true)) gzip.Write(Encoding.UTF8.GetBytes(text));
        return Convert.ToBase64String(packed.GetBuffer(), 0, (int)packed.Length).Replace('+', '-').Replace('/', '_').Replace('=', '.');
    }

    /// <summary>The text that was packed; an empty one, and a line in the log, for anything else.</summary>
    /// <param name="mostBytes">A text that unpacks to more is none: a few bytes could fill the memory.</param>
    public static string GZipDecompressString(string? zippedString, int mostBytes = MostBytes)
    {
        if (string.IsNullOrEmpty(zippedString)) return "";
        try
        {
            byte[] packed = Convert.FromBase64String(zippedString.Replace('-', '+').Replace('_', '/').Replace('.', '='));
            using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
            using var text = new MemoryStream();
            byte[] block = new byte[8192];
            for (int read; (read = gzip.Read(block)) > 0; text.Write(block, 0, read))
                if (text.Length > mostBytes) throw new InvalidDataException($"It holds more than {mostBytes} bytes");
            return Encoding.UTF8.GetString(text.GetBuffer(), 0, (int)text.Length);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            ProtocolLog.Error($"A packed text of {zippedString.Length} letters can't be read: {error.Message}");
            return "";
        }
    }
}

/// <summary>The body of a request.</summary>
public sealed record PayloadEnvelope(string payload);
