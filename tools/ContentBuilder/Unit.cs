using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder;

/// <summary>A piece of the content that is built by itself, and only when its files changed.</summary>
sealed class Unit(string name, IReadOnlyList<string> files, Action<BundleWriter> build)
{
    /// <summary>Raise it whenever the same files shall come out differently: all is built anew then.</summary>
    const int Version = 6;

    /// <summary>Its place within the content, like "art/board".</summary>
    public string Name => name;

    /// <summary>Tells its result apart from all others: the same files always give the same key.</summary>
    public string Key { get; private set; } = "";

    /// <summary>What was built, as a bundle of its own.</summary>
    public Bundle? Result { get; private set; }

    /// <summary>Bytes of its files, as a guess at the time it takes.</summary>
    public long Size { get; } = files.Sum(file => new FileInfo(file).Length);

    /// <summary>Builds it, or takes what was built of the same files before. Says whether it had work to do.</summary>
    public bool Build(string cache)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{Version} {name}"));
        foreach (string file in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        Key = Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 12));
        string built = Path.Combine(cache, $"{name.Replace('/', '-')}-{Key}.ab");
        bool isNew = !File.Exists(built);
        if (isNew)
        {
            var to = new BundleWriter();
            build(to);
            to.Save(built);
        }
        else File.SetLastWriteTimeUtc(built, DateTime.UtcNow);
        Result = Bundle.Open(built);
        return isNew;
    }
}
