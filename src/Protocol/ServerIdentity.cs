using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>Identifies a server by its public key, whatever its address is. The server proves its identity by signing with the private key.</summary>
public static class ServerIdentity
{
    /// <summary>The error code of Windows for an unsupported feature (NTE_NOT_SUPPORTED).</summary>
    const int NotSupported = unchecked((int)0x80090029);

    /// <summary>Creates a new key pair. Returns null where the system doesn't support this kind of key, as under Wine.</summary>
    public static byte[]? CreateKey()
    {
        try
        {
            using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
            return key.ExportPkcs8PrivateKey();
        }
        catch (CryptographicException error) when (error.HResult == NotSupported)
        {
            return null;
        }
    }

    /// <summary>Signs a text. Returns the server's name, which is its public key, and the signature.</summary>
    public static (string Name, string Proof) Sign(byte[] key, string text)
    {
        using var own = ECDsa.Create();
        own.ImportPkcs8PrivateKey(key, out _);
        return (Convert.ToBase64String(own.ExportSubjectPublicKeyInfo()),
            Convert.ToBase64String(own.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256)));
    }

    /// <summary>Whether the server with this name has signed a text.</summary>
    public static bool IsSigned(string? name, string? proof, string text)
    {
        try
        {
            using var known = ECDsa.Create();
            known.ImportSubjectPublicKeyInfo(Convert.FromBase64String(name ?? ""), out _);
            return known.VerifyData(Encoding.UTF8.GetBytes(text), Convert.FromBase64String(proof ?? ""), HashAlgorithmName.SHA256);
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            return false;
        }
    }
}
