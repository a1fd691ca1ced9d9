using System.Security.Cryptography;
using System.Text;
using Engine;

namespace ContentBuilder;

/// <summary>An asset to be written into a bundle, with the names it is found by. Its key changes with its sources.</summary>
sealed record Piece(string Place, AssetKind Kind, string[] Names, string Key, int Length, Func<byte[]> Data)
{
    /// <summary>Creates a piece that is cheap enough to be rebuilt every time.</summary>
    public static Piece Of(string place, AssetKind kind, string[] names, byte[] data) =>
        new(place, kind, names, Convert.ToHexStringLower(SHA256.HashData(data).AsSpan(0, 12)), data.Length, () => data);

    public static Piece Of(string place, AssetKind kind, string name, string text) => Of(place, kind, [name], Encoding.UTF8.GetBytes(text));

    public static string Describe(AssetKind kind, string[] names) => $"{kind} {string.Join(' ', names)}";

    /// <summary>Lists pieces with their keys. Equal lists always mean equal bundles.</summary>
    public static string List(IEnumerable<Piece> pieces) => string.Join('\n', pieces.Select(piece => $"{piece.Key} {Describe(piece.Kind, piece.Names)}"));
}

/// <summary>All assets of the content, by kind and name.</summary>
sealed class AssetIndex(string root, BundlePlan plan)
{
    readonly Dictionary<(AssetKind, string), Piece> byName = [];

    public List<Piece> Pieces { get; } = [];

    public void Add(Piece piece)
    {
        Pieces.Add(piece);
        foreach (string name in piece.Names)
            if (!byName.TryAdd((piece.Kind, name), piece))
                throw new ContentException(FileOf(piece), 1,
                    $"duplicate {piece.Kind.ToString().ToLowerInvariant()} '{name}': it is also in {byName[(piece.Kind, name)].Place}");
    }

    /// <summary>The file of a piece, or the folder if many files are drawn together.</summary>
    string FileOf(Piece piece)
    {
        string place = Path.Combine(root, piece.Place);
        return Directory.Exists(place) ? place : Directory.GetFiles(Path.GetDirectoryName(place)!, $"{Path.GetFileName(place)}.*").FirstOrDefault(place);
    }

    public Piece? Find(AssetKind kind, string name) => byName.GetValueOrDefault((kind, name));

    public bool Has(AssetKind kind, string name) => byName.ContainsKey((kind, name));

    /// <summary>Returns the bundle that contains an asset, or null if there is no such asset.</summary>
    public string? BundleOf(AssetKind kind, string name) => byName.TryGetValue((kind, name), out Piece? piece) ? plan.Of(piece.Place) : null;

    /// <summary>Suggests existing names that are similar to a missing one.</summary>
    public string Suggest(AssetKind kind, string name)
    {
        string[] near = [.. byName.Keys.Where(key => key.Item1 == kind).Select(key => (Name: key.Item2, Distance: Distance(key.Item2, name)))
            .Where(other => other.Distance <= Math.Max(2, name.Length / 4)).OrderBy(other => other.Distance).Take(3).Select(other => other.Name)];
        return near.Length == 0 ? "" : $" (there is {string.Join(", ", near)})";
    }

    static int Distance(string a, string b)
    {
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int corner = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int change = corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[b.Length];
    }
}
