using System.Security.Cryptography;
using System.Text;

namespace Hedgerow;

/// <summary>What a server is called wherever it moves: the open half of a key. Whoever says to be that server signs with the other half.</summary>
public static class ServerName
{
    /// <summary>What Windows says of what it has not got.</summary>
    const int NotSupported = unchecked((int)0x80090029);

    /// <summary>Makes both halves of a new key; none where the system has no such keys, as under Wine.</summary>
    public static byte[]? MakeKey()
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

    /// <summary>The name of the server that has a key, and its signature below a text.</summary>
    public static (string Name, string Proof) Sign(byte[] key, string text)
    {
        using var own = ECDsa.Create();
        own.ImportPkcs8PrivateKey(key, out _);
        return (Convert.ToBase64String(own.ExportSubjectPublicKeyInfo()),
            Convert.ToBase64String(own.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256)));
    }

    /// <summary>Whether the server of that name has signed a text.</summary>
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
