using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>Encrypts and signs files in the format that the game verifies. Only the build has the private key for this, and includes this file too.</summary>
public static partial class FileEncoder
{
    static RsaKey? _rsa;
    static Aes? AES;

    /// <summary>Creates a signed file, or returns null without a private key.</summary>
    public static byte[]? Encode(byte[] data)
    {
        byte[] cipherText = AESEncrypt(data);
        return CreateRSASignature(MD5.HashData(cipherText)) is { } signature ? [.. signature, .. cipherText] : null;
    }

    /// <summary>Signs an MD5 digest, or returns null without a private key.</summary>
    public static byte[]? CreateRSASignature(byte[] digest)
    {
        if (_rsa is not null) return _rsa.Sign(SignedFile.SignedBlock(digest));
        Engine.Log.Error("Only the build of the content can sign files, because it has the private key");
        return null;
    }

    static byte[] AESEncrypt(byte[] data) => AES?.EncryptCbc(data, new byte[16]) ?? [];

    /// <summary>Sets the private key and the cipher, or removes them.</summary>
    internal static void Use(RsaKey? key, Aes? cipher) => (_rsa, AES) = (key, cipher);
}
