using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>
/// The file format of configuration tables: a signature of 128 bytes, followed by the signed data, which is encrypted with AES.
/// The build tool for the tables includes this file too, so that both always use the same format.
/// </summary>
static class SignedFile
{
    public const int SignatureSize = 128;

    /// <summary>The ASN.1 prefix that marks an MD5 digest in a signature.</summary>
    static readonly byte[] DigestMark = [0x30, 0x20, 0x30, 0x0c, 0x06, 0x08, 0x2a, 0x86, 0x48, 0x86, 0xf7, 0x0d, 0x02, 0x05, 0x05, 0x00, 0x04, 0x10];

    /// <summary>Creates the cipher from a short text: its bytes, padded with zeros, are the key.</summary>
    public static Aes CipherOf(string keyText)
    {
        byte[] text = Encoding.UTF8.GetBytes(keyText), key = new byte[16];
        Array.Copy(text, key, Math.Min(text.Length, key.Length));
        Aes aes = Aes.Create();
        aes.Key = key;
        return aes;
    }

    public static byte[] Decrypt(Aes cipher, ReadOnlySpan<byte> data) => cipher.DecryptCbc(data, new byte[16]);

    public static bool IsSigned(ReadOnlySpan<byte> digest, ReadOnlySpan<byte> signature, RsaKey key) => key.Open(signature).SequenceEqual(SignedBlock(digest));

    /// <summary>The exact block of bytes that is signed for a digest. A signature with any other content is invalid.</summary>
    public static byte[] SignedBlock(ReadOnlySpan<byte> digest)
    {
        byte[] block = new byte[SignatureSize];
        block.AsSpan().Fill(0xff);
        int start = SignatureSize - DigestMark.Length - digest.Length;
        (block[0], block[1], block[start - 1]) = (0, 1, 0);
        DigestMark.CopyTo(block, start);
        digest.CopyTo(block.AsSpan(start + DigestMark.Length));
        return block;
    }
}

/// <summary>
/// The 1024-bit RSA key of the tables. Some systems no longer allow MD5 signatures and refuse to verify them,
/// so the calculation is done here.
/// </summary>
sealed class RsaKey
{
    readonly BigInteger modulus, exponent, secret;

    /// <summary>Reads a key from XML. The public form has no private exponent and can't sign.</summary>
    public RsaKey(string xml)
    {
        modulus = Part(xml, "Modulus");
        exponent = Part(xml, "Exponent");
        secret = Part(xml, "D");
        if (modulus.IsZero || exponent.IsZero) throw new FormatException("The text contains no RSA key");
    }

    /// <summary>The public key as XML.</summary>
    public string PublicXml => $"<RSAKeyValue><Modulus>{Text(modulus)}</Modulus><Exponent>{Text(exponent)}</Exponent></RSAKeyValue>";

    public byte[] Sign(byte[] block) => Power(block, secret);

    public byte[] Open(ReadOnlySpan<byte> signature) => Power(signature, exponent);

    byte[] Power(ReadOnlySpan<byte> number, BigInteger power)
    {
        byte[] result = BigInteger.ModPow(new BigInteger(number, isUnsigned: true, isBigEndian: true), power, modulus)
            .ToByteArray(isUnsigned: true, isBigEndian: true);
        return [.. new byte[SignedFile.SignatureSize - result.Length], .. result];
    }

    static string Text(BigInteger number) => Convert.ToBase64String(number.ToByteArray(isUnsigned: true, isBigEndian: true));

    static BigInteger Part(string xml, string name)
    {
        int start = xml.IndexOf($"<{name}>", StringComparison.Ordinal), end = xml.IndexOf($"</{name}>", StringComparison.Ordinal);
        return start < 0 || end < 0
            ? BigInteger.Zero
            : new BigInteger(Convert.FromBase64String(xml[(start + name.Length + 2)..end]), isUnsigned: true, isBigEndian: true);
    }
}
