using Engine;

namespace ContentBuilder;

/// <summary>
/// A cache of drawn units, by their keys. Nothing is stored twice: the bundles of the last build are the cache.
/// Newly drawn units wait in files of their own until the bundles are written, which an error elsewhere in the content may delay.
/// </summary>
sealed class UnitCache : IDisposable
{
    /// <summary>The asset in which a bundle lists its pieces with the keys of their sources.</summary>
    public const string ListName = "pieces";

    readonly string waiting;
    readonly List<Bundle> open = [];
    readonly Dictionary<string, string> lists = [];
    readonly Dictionary<string, Piece[]> units = [];

    public UnitCache(string bundles, string waiting)
    {
        this.waiting = waiting;
        foreach (string file in Directory.GetFiles(bundles))
            foreach (IGrouping<string, Piece> unit in Read(file).GroupBy(piece => piece.Key)) units.TryAdd(unit.Key, [.. unit]);
    }

    /// <summary>The list of pieces in a bundle of the last build, or null if the bundle must be rewritten anyway.</summary>
    public string? ListOf(string bundle) => lists.GetValueOrDefault(bundle);

    /// <summary>Returns all pieces of a unit, or an empty array if it has to be drawn.</summary>
    public Piece[] Find(string key) => units.GetValueOrDefault(key) ?? (File.Exists(FileOf(key)) ? Open(key) : []);

    /// <summary>Stores a newly drawn unit.</summary>
    public Piece[] Store(string key, BundleWriter drawn)
    {
        drawn.Save(FileOf(key));
        return Open(key);
    }

    /// <summary>Closes all files so that they can be replaced.</summary>
    public void Dispose() => open.ForEach(bundle => bundle.Close());

    /// <summary>Deletes the waiting files, including those of an aborted build, now that the bundles contain everything.</summary>
    public void Clear()
    {
        foreach (string file in Directory.GetFiles(waiting, "*.ab*")) File.Delete(file);
    }

    string FileOf(string key) => Path.Combine(waiting, $"{key}.ab");

    Piece[] Open(string key) => TryOpen(FileOf(key)) is not { } bundle ? []
        : [.. bundle.Pieces().Select(piece => new Piece("", piece.Kind, piece.Names, key, piece.Length, piece.Data))];

    /// <summary>Opens a bundle, or returns null if it is damaged or of another version, so that it is rewritten.</summary>
    Bundle? TryOpen(string file)
    {
        try
        {
            var bundle = Bundle.Open(file);
            lock (open) open.Add(bundle);
            foreach ((_, _, _, Func<byte[]> read) in bundle.Pieces()) read();
            return bundle;
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException)
        {
            return null;
        }
    }

    IEnumerable<Piece> Read(string file)
    {
        if (TryOpen(file) is not { } bundle || bundle.Load<DataAsset>(ListName)?.Text is not { } list) return [];
        lists[Path.GetFileName(file)] = list;
        Dictionary<string, string> keys = list.Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .ToDictionary(line => line[(line.IndexOf(' ') + 1)..], line => line[..line.IndexOf(' ')]);
        return from piece in bundle.Pieces()
               let what = Piece.Describe(piece.Kind, piece.Names)
               where keys.ContainsKey(what)
               select new Piece("", piece.Kind, piece.Names, keys[what], piece.Length, piece.Data);
    }
}
