using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder;

/// <summary>A part of the content that is built separately, and only if its files changed.</summary>
sealed class Unit(string name, IReadOnlyList<string> files, Action<BundleWriter> build)
{
    /// <summary>Increase this whenever the same files should produce different output: everything is then rebuilt.</summary>
    const int Version = 8;

    /// <summary>The path within the content, such as "art/board".</summary>
    public string Name => name;

    /// <summary>The assets built from this unit.</summary>
    public Piece[] Pieces { get; private set; } = [];

    /// <summary>The total size of its files in bytes, as an estimate of the build time.</summary>
    public long Size { get; } = files.Sum(file => new FileInfo(file).Length);

    /// <summary>Builds the unit, or reuses what was built from the same files before. Returns whether it had to be built.</summary>
    public bool Build(UnitCache cache)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{Version} {Bundle.Mark} {name}"));
        foreach (string file in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        string key = Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 12));
        Pieces = cache.Find(key);
        if (Pieces.Length > 0) return false;
        var to = new BundleWriter();
        build(to);
        Pieces = cache.Store(key, to);
        return true;
    }
}
