using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>Verifies and decrypts signed files. Thread-safe.</summary>
public static class FileDecoder
{
    const string RSA_PUBLIC_KEY_PATH = "PublicKey";

    static RsaKey? _rsa;
    static Aes AES = null!;

    static FileDecoder()
    {
        LoadRSA();
        LoadAES();
    }

    /// <summary>Reads the public key for signatures again.</summary>
    public static void LoadRSA() => _rsa = ReadKey();

    /// <summary>Creates the cipher from the configured text again.</summary>
    public static void LoadAES() => AES = SignedFile.CipherOf(GameConfig.Current.TableKeyText);

    /// <summary>Same as <see cref="Decode"/>, for a file that contains text.</summary>
    public static string? Decode2String(byte[]? data) => Decode(data) is { Length: > 0 } plain ? Encoding.UTF8.GetString(plain) : null;

    /// <summary>The MD5 digest that a signature covers.</summary>
    public static byte[] GetFileHash(ReadOnlySpan<byte> data) => MD5.HashData(data);

    public static byte[] AESDecrypt(ReadOnlySpan<byte> data) => SignedFile.Decrypt(AES, data);

    /// <summary>Decrypts a signed file, or returns null if it was not signed with the game's key.</summary>
    public static byte[]? Decode(byte[]? data)
    {
        if (data is not { Length: > 0 })
        {
            Log.Error("A signed file is empty: build the content again");
            return null;
        }
        if (data.Length >= SignedFile.SignatureSize)
        {
            ReadOnlySpan<byte> signature = data.AsSpan(0, SignedFile.SignatureSize), cipherText = data.AsSpan(SignedFile.SignatureSize);
            if (RSAVerifySignature(GetFileHash(cipherText), signature)) return AESDecrypt(cipherText);
        }
        Log.Error("A signed file was changed, or signed with another key: build the content again");
        return null;
    }

    static bool RSAVerifySignature(ReadOnlySpan<byte> digest, ReadOnlySpan<byte> signature) => _rsa is { } key && SignedFile.IsSigned(digest, signature, key);

    static RsaKey? ReadKey()
    {
        if (GameManager.BuiltIn.Load<DataAsset>(RSA_PUBLIC_KEY_PATH) is { } text) return new RsaKey(text.Text);
        Log.Error($"There is no '{RSA_PUBLIC_KEY_PATH}' among the built-in resources: no table can be read. Build the content again.");
        return null;
    }
}
