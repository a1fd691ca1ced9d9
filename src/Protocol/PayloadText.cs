using System.IO.Compression;
using System.Text;
using System.Text.Unicode;

namespace Hedgerow;

/// <summary>Encodes the JSON that game and server exchange: compressed, and in characters that need no escaping in strings and URLs.</summary>
public static class PayloadText
{
    const int MaxBytes = 4 << 20;

    public static string GZipCompressString(string? text) => string.IsNullOrEmpty(text) ? ""
        : Convert.ToBase64String(Compress(Encoding.UTF8.GetBytes(text))).Replace('+', '-').Replace('/', '_').Replace('=', '.');

    /// <summary>Decompresses a text. Logs an error and returns an empty text if it is invalid.</summary>
    /// <param name="mostBytes">The most bytes that the text may have when decompressed: without a limit, a few bytes could fill the memory.</param>
    public static string GZipDecompressString(string? zippedString, int mostBytes = MaxBytes)
    {
        if (string.IsNullOrEmpty(zippedString)) return "";
        try
        {
            byte[] packed = Convert.FromBase64String(StandardBase64(zippedString));
            return ReadUtf8(Decompress(packed, mostBytes));
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            ProtocolLog.Error($"Can't read a compressed text of {zippedString.Length} characters: {error.Message}");
            return "";
        }
    }

    /// <summary>Reads a text. Logs an error and returns an empty one if it is invalid: replacing each invalid byte would take long.</summary>
    public static string ReadUtf8(ReadOnlySpan<byte> text)
    {
        if (Utf8.IsValid(text)) return Encoding.UTF8.GetString(text);
        ProtocolLog.Error($"Can't read a text of {text.Length} bytes: it isn't UTF-8");
        return "";
    }

    public static byte[] Compress(byte[] data)
    {
        using var packed = new MemoryStream();
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true)) gzip.Write(data);
        return packed.ToArray();
    }

    /// <summary>Decompresses data. Throws an <see cref="InvalidDataException"/> if it is invalid or has more than <paramref name="mostBytes"/>.</summary>
    public static byte[] Decompress(byte[] packed, int mostBytes = MaxBytes)
    {
        using var gzip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var data = new MemoryStream();
        byte[] block = new byte[8192];
        for (int read; (read = gzip.Read(block)) > 0; data.Write(block, 0, read))
            if (data.Length + read > mostBytes) throw new InvalidDataException($"It has more than {mostBytes} bytes");
        return data.ToArray();
    }

    static string StandardBase64(string text) => text.Replace('-', '+').Replace('_', '/').Replace('.', '=');
}

/// <summary>The body of a request.</summary>
public sealed record PayloadEnvelope(string payload);
