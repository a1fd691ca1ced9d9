using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>Verifies and decrypts signed files. Thread-safe.</summary>
public static class FileDecoder
{
    const string RSA_PUBLIC_KEY_PATH = "PublicKey";

    static RsaKey? _rsa = ReadKey();
    static readonly Aes AES = SignedFile.CipherOf(GameConfig.Current.TableKeyText);

    /// <summary>Reads the public key for signatures again.</summary>
    public static void LoadRSA() => _rsa = ReadKey();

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
            if (RSAVerifySignature(MD5.HashData(cipherText), signature)) return SignedFile.Decrypt(AES, cipherText);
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
