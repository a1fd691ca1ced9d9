using System.Security.Cryptography;

namespace Hedgerow;

/// <summary>The private key that signs the tables. Publishers of the game keep their own; otherwise the first build creates one.</summary>
public static partial class FileEncoder
{
    internal static RsaKey ReadKey(string file)
    {
        if (!File.Exists(file)) Make(file);
        return new RsaKey(File.ReadAllText(file));
    }

    static void Make(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var rsa = RSA.Create(SignedFile.SignatureSize * 8);
        string mine = $"{file}.{Environment.ProcessId}";
        using (var to = new StreamWriter(mine, PrivateFiles.NewFile())) to.Write(rsa.ToXmlString(includePrivateParameters: true));
        try
        {
            File.Move(mine, file, overwrite: false);
        }
        catch (IOException) when (File.Exists(file))
        {
            // Another build was faster: use its key.
            File.Delete(mine);
        }
    }
}
