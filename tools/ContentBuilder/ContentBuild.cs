using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using ContentBuilder.Art;
using Engine;

namespace ContentBuilder;

/// <summary>Turns the content folder into bundles, doing again only what changed.</summary>
sealed class ContentBuild(string content, string output, string? sources, bool missingIsWarning, string keyFile)
{
    /// <summary>Texts about all bundles, which the game reads before any other: the list, the map for development runs.</summary>
    const string BundleList = "ABconfig", PathMap = "resorcesmap";
    const string Manifest = "AssetBundles", ManifestAsset = "AssetBundleManifest", AssetMap = "asset2abmap";

    /// <summary>The bundle that stands ready before the game's own loading begins.</summary>
    const string Builtin = "builtin";

    readonly string bundles = Path.Combine(output, Manifest);
    readonly Problems problems = new(missingIsWarning);

    /// <summary>What it had to draw or render anew, and which bundles it wrote.</summary>
    public List<string> Renewed { get; } = [];

    /// <summary>Builds everything. False when something does not fit together; then the last good bundles stay as they are.</summary>
    public bool Run(TextWriter errors)
    {
        Directory.CreateDirectory(bundles);
        using FileStream mine = Wait(Path.Combine(output, "busy"));
        using var drawn = new Drawn(bundles, output);
        Action? write = null;
        problems.Try(() => write = Read(drawn));
        problems.Print(errors);
        if (write is null || problems.AreSerious) return false;
        write();
        return true;
    }

    /// <summary>Reads and checks everything. What it returns writes the bundles.</summary>
    Action Read(Drawn drawn)
    {
        var plan = new BundlePlan(Path.Combine(content, "bundles.txt"));
        var shelf = new Shelf(plan);
        problems.ReadLater(Path.Combine(content, "later.txt"));
        var sounds = Task.Run(() => SoundContent.Read(content, output, problems));
        var code = Task.Run(() => sources is null ? [] : SourceChecks.Parse(sources));
        AddUnits(shelf, drawn);
        foreach (Piece sound in sounds.Result) problems.Try(() => shelf.Add(sound));
        var texts = new TextContent(content, shelf, problems);
        texts.Read();
        new TableContent(content, shelf, texts, problems).Read(keyFile);
        var templates = new TemplateContent(content, shelf, plan, texts, problems);
        templates.Read();
        new SourceChecks(shelf, texts, templates, problems).Check(code.Result);
        problems.CheckLater();
        return () => WriteBundles(shelf, plan, templates, drawn);
    }

    /// <summary>Two builds at once would write the same files: the later one waits.</summary>
    static FileStream Wait(string file)
    {
        while (true)
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException)
            {
                Thread.Sleep(50);
            }
        }
    }

    void AddUnits(Shelf shelf, Drawn drawn)
    {
        Unit[] units = [.. ArtUnits.Find(Path.Combine(content, "art"))];
        // The long ones first: a background takes seconds, a group of sprites less than one.
        Parallel.ForEach(units.OrderByDescending(unit => unit.Size), unit => problems.Try(() =>
        {
            if (!unit.Build(drawn)) return;
            lock (Renewed) Renewed.Add(unit.Name);
        }));
        if (Array.Exists(units, unit => unit.Pieces.Length == 0)) problems.Doubt("sprite", "figure");
        foreach (Unit unit in units)
            foreach (Piece piece in unit.Pieces) problems.Try(() => shelf.Add(piece with { Place = unit.Name }));
    }

    void WriteBundles(Shelf shelf, BundlePlan plan, TemplateContent templates, Drawn drawn)
    {
        var byBundle = plan.Bundles.ToDictionary(bundle => bundle, _ => new List<Piece>());
        foreach (Piece piece in shelf.Pieces) byBundle[plan.Of(piece.Place)].Add(piece);
        var map = new SortedDictionary<string, string>(StringComparer.Ordinal);
        // A template and its motions often share a name and stand in different bundles: the template is meant.
        foreach ((string bundle, Piece piece) in byBundle.SelectMany(row => row.Value.Select(piece => (row.Key, piece))).OrderBy(found => found.piece.Kind))
            foreach (string name in piece.Names) map.TryAdd(name, FileOf(bundle));
        string manifest = string.Concat(plan.Bundles.Select(bundle =>
            string.Join(' ', templates.BundleNeeds.GetValueOrDefault(bundle, []).Select(FileOf).Prepend(FileOf(bundle))) + "\n"));
        byBundle[Manifest] = [Piece.Of("", AssetKind.Manifest, ManifestAsset, manifest)];
        byBundle[AssetMap] = [Piece.Of("", AssetKind.Data, AssetMap, JsonSerializer.Serialize(map))];
        byBundle[Builtin].Add(Piece.Of("", AssetKind.Data, PathMap,
            JsonSerializer.Serialize(map.ToDictionary(row => row.Key, row => $"{row.Value}/{row.Key}"))));
        byBundle[Builtin].Add(Piece.Of("", AssetKind.Data, BundleList, List(byBundle)));
        // All is read before the first file is written: much of it comes from the very bundles that are replaced.
        (string File, BundleWriter Content)[] changed =
            [.. byBundle.Where(row => drawn.ListOf(FileOf(row.Key)) != Piece.List(row.Value)).Select(row => (FileOf(row.Key), Pack(row.Value)))];
        drawn.Dispose();
        Parallel.ForEach(changed, bundle => bundle.Content.Save(Path.Combine(bundles, bundle.File)));
        Renewed.AddRange(changed.Select(bundle => bundle.File));
        foreach (string old in Directory.GetFiles(bundles).Where(old => !byBundle.Keys.Any(bundle => FileOf(bundle) == Path.GetFileName(old))))
            File.Delete(old);
        drawn.Clear();
    }

    static BundleWriter Pack(List<Piece> pieces)
    {
        var to = new BundleWriter();
        foreach (Piece piece in pieces) to.Add(piece.Kind, piece.Names, piece.Data());
        to.Add(AssetKind.Data, Drawn.ListName, Encoding.UTF8.GetBytes(Piece.List(pieces)));
        return to;
    }

    static string FileOf(string bundle) => bundle == Manifest ? bundle : $"{bundle}.ab";

    static string KeyOf(IEnumerable<Piece> pieces) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Bundle.Mark}\n{Piece.List(pieces)}")).AsSpan(0, 16));

    static string List(Dictionary<string, List<Piece>> bundles) => JsonSerializer.Serialize(new
    {
        AppVersion = "1.0",
        BundleInfoList = bundles.ToDictionary(row => FileOf(row.Key),
            row => new
            {
                bundleName = FileOf(row.Key),
                bundleHash128 = KeyOf(row.Value),
                size = MathF.Round(row.Value.Sum(piece => (float)piece.Length) / 1_000_000, 2),
            }),
    });
}
