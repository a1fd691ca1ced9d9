using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder;

/// <summary>A piece of the content that is built by itself, and only when its files changed.</summary>
sealed class Unit(string name, IReadOnlyList<string> files, Action<BundleWriter> build)
{
    /// <summary>Raise it whenever the same files shall come out differently: all is built anew then.</summary>
    const int Version = 8;

    /// <summary>Its place within the content, like "art/board".</summary>
    public string Name => name;

    /// <summary>What was drawn.</summary>
    public Piece[] Pieces { get; private set; } = [];

    /// <summary>Bytes of its files, as a guess at the time it takes.</summary>
    public long Size { get; } = files.Sum(file => new FileInfo(file).Length);

    /// <summary>Builds it, or takes what was built of the same files before. Says whether it had work to do.</summary>
    public bool Build(Drawn drawn)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{Version} {Bundle.Mark} {name}"));
        foreach (string file in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        string key = Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 12));
        Pieces = drawn.Find(key);
        if (Pieces.Length > 0) return false;
        var to = new BundleWriter();
        build(to);
        Pieces = drawn.Keep(key, to);
        return true;
    }
}
