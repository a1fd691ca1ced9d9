using Engine;

namespace ContentBuilder;

/// <summary>
/// Finds what was drawn before, by the key of its unit. Nothing lies on the disk twice: the bundles of the last build are the store.
/// What is drawn now waits in files of its own until the bundles are written, which a mistake elsewhere in the content may put off.
/// </summary>
sealed class Drawn : IDisposable
{
    /// <summary>The asset in which a bundle tells what each of its pieces was made of.</summary>
    public const string ListName = "pieces";

    readonly string waiting;
    readonly List<Bundle> open = [];
    readonly Dictionary<string, string> lists = [];
    readonly Dictionary<string, Piece[]> units = [];

    public Drawn(string bundles, string waiting)
    {
        this.waiting = waiting;
        foreach (string file in Directory.GetFiles(bundles))
            foreach (IGrouping<string, Piece> unit in Read(file).GroupBy(piece => piece.Key)) units.TryAdd(unit.Key, [.. unit]);
    }

    /// <summary>What a bundle of the last build says of its pieces; none when it has to be written anew in any case.</summary>
    public string? ListOf(string bundle) => lists.GetValueOrDefault(bundle);

    /// <summary>All pieces of a unit, or none when it has to be drawn.</summary>
    public Piece[] Find(string key) => units.GetValueOrDefault(key) ?? (File.Exists(FileOf(key)) ? Open(key) : []);

    /// <summary>Keeps what has just been drawn.</summary>
    public Piece[] Keep(string key, BundleWriter drawn)
    {
        drawn.Save(FileOf(key));
        return Open(key);
    }

    /// <summary>Lets go of all files, so that they can be replaced.</summary>
    public void Dispose() => open.ForEach(bundle => bundle.Close());

    /// <summary>Deletes what waited, and what a stopped build left: the bundles have it all now.</summary>
    public void Clear()
    {
        foreach (string file in Directory.GetFiles(waiting, "*.ab*")) File.Delete(file);
    }

    string FileOf(string key) => Path.Combine(waiting, $"{key}.ab");

    Piece[] Open(string key) => Whole(FileOf(key)) is not { } bundle ? []
        : [.. bundle.Pieces().Select(piece => new Piece("", piece.Kind, piece.Names, key, piece.Length, piece.Data))];

    /// <summary>Opens a bundle. None of another version, and no damaged one: it is written anew.</summary>
    Bundle? Whole(string file)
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
        if (Whole(file) is not { } bundle || bundle.Load<DataAsset>(ListName)?.Text is not { } list) return [];
        lists[Path.GetFileName(file)] = list;
        Dictionary<string, string> keys = list.Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .ToDictionary(line => line[(line.IndexOf(' ') + 1)..], line => line[..line.IndexOf(' ')]);
        return from piece in bundle.Pieces()
               let what = Piece.Describe(piece.Kind, piece.Names)
               where keys.ContainsKey(what)
               select new Piece("", piece.Kind, piece.Names, keys[what], piece.Length, piece.Data);
    }
}
