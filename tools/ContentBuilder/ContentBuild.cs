using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using ContentBuilder.Art;
using Engine;

namespace ContentBuilder;

/// <summary>Builds the content folder into bundles, redoing only what changed.</summary>
sealed class ContentBuild(string content, string output, string? sources, bool missingIsWarning, string keyFile)
{
    /// <summary>Texts about all bundles that the game reads before any other: the list, and the map for development runs.</summary>
    const string BundleList = "ABconfig", PathMap = "resorcesmap";
    const string Manifest = "AssetBundles", ManifestAsset = "AssetBundleManifest", AssetMap = "asset2abmap";

    /// <summary>The bundle that is available before the game starts loading.</summary>
    const string Builtin = "builtin";

    /// <summary>The ending of the files in each folder.</summary>
    static readonly Dictionary<string, string> Endings = new()
    {
        ["art"] = ".svg",
        ["figures"] = ".motions",
        ["levels"] = ".level",
        ["motions"] = ".motions",
        ["music"] = ".music",
        ["particles"] = ".fx",
        ["sounds"] = ".sounds",
        ["tables"] = ".txt",
        ["templates"] = ".xml",
        ["texts"] = ".txt",
    };

    /// <summary>Files with other endings that belong there.</summary>
    static readonly string[] Notes = ["README.md", "sprites.txt", "balance.txt", "MatchThreeConfig.yaml"];

    readonly string bundles = Path.Combine(output, Manifest);
    readonly Problems problems = new(missingIsWarning);

    /// <summary>The units that had to be drawn or rendered again, and the bundles that were written.</summary>
    public List<string> Rebuilt { get; } = [];

    /// <summary>Builds everything. Returns false if there are errors, and then keeps the last good bundles.</summary>
    public bool Run(TextWriter errors)
    {
        Directory.CreateDirectory(bundles);
        using FileStream mine = Wait(Path.Combine(output, "busy"));
        using var cache = new UnitCache(bundles, output);
        Action? write = null;
        problems.Try(() => write = Read(cache));
        problems.Print(errors);
        if (write is null || problems.HasErrors) return false;
        write();
        return true;
    }

    /// <summary>Reads and checks everything, and returns the action that writes the bundles.</summary>
    Action Read(UnitCache cache)
    {
        var plan = new BundlePlan(Path.Combine(content, "bundles.txt"));
        var assets = new AssetIndex(content, plan);
        CheckEndings();
        var sounds = Task.Run(() => SoundContent.Read(content, output));
        var code = Task.Run(() => sources is null ? [] : SourceChecks.Parse(sources));
        AddUnits(assets, cache);
        problems.Try(() => sounds.Result.ForEach(assets.Add));
        var texts = new TextContent(content, assets, problems);
        texts.Read();
        new TableContent(content, assets, texts, problems).Read(keyFile);
        var templates = new TemplateContent(content, assets, plan, texts, problems);
        templates.Read();
        new SourceChecks(assets, texts, templates, problems).Check(code.Result);
        return () => WriteBundles(assets, plan, templates, cache);
    }

    /// <summary>Reports files that are ignored because of their ending, such as "Level_101.level.txt".</summary>
    void CheckEndings()
    {
        foreach ((string folder, string ending) in Endings)
        {
            foreach (string file in ContentFiles.Find(Path.Combine(content, folder), "*"))
            {
                if (Path.GetExtension(file) != ending && !Notes.Contains(Path.GetFileName(file)))
                    problems.Add(file, 1, $"this file is ignored: the names of files in '{folder}' end with {ending}", isWarning: true);
            }
        }
    }

    /// <summary>Waits for other builds to finish, since two at once would write the same files.</summary>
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

    void AddUnits(AssetIndex assets, UnitCache cache)
    {
        Unit[] units = [.. ArtUnits.Find(Path.Combine(content, "art"))];
        // Slowest first: a background takes seconds, a group of sprites less than one.
        Parallel.ForEach(units.OrderByDescending(unit => unit.Size), unit => problems.Try(() =>
        {
            if (!unit.Build(cache)) return;
            lock (Rebuilt) Rebuilt.Add(unit.Name);
        }));
        foreach (Unit unit in units)
            foreach (Piece piece in unit.Pieces) problems.Try(() => assets.Add(piece with { Place = unit.Name }));
    }

    void WriteBundles(AssetIndex assets, BundlePlan plan, TemplateContent templates, UnitCache cache)
    {
        var byBundle = plan.Bundles.ToDictionary(bundle => bundle, _ => new List<Piece>());
        foreach (Piece piece in assets.Pieces) byBundle[plan.Of(piece.Place)].Add(piece);
        var map = new SortedDictionary<string, string>(StringComparer.Ordinal);
        // A template and its motions often share a name but are in different bundles: the name refers to the template.
        foreach ((string bundle, Piece piece) in byBundle.SelectMany(row => row.Value.Select(piece => (row.Key, piece))).OrderBy(found => found.piece.Kind))
            foreach (string name in piece.Names) map.TryAdd(name, FileOf(bundle));
        string manifest = string.Concat(plan.Bundles.Select(bundle =>
            string.Join(' ', templates.BundleNeeds.GetValueOrDefault(bundle, []).Select(FileOf).Prepend(FileOf(bundle))) + "\n"));
        byBundle[Manifest] = [Piece.Of("", AssetKind.Manifest, ManifestAsset, manifest)];
        byBundle[AssetMap] = [Piece.Of("", AssetKind.Data, AssetMap, JsonSerializer.Serialize(map))];
        byBundle[Builtin].Add(Piece.Of("", AssetKind.Data, PathMap,
            JsonSerializer.Serialize(map.ToDictionary(row => row.Key, row => $"{row.Value}/{row.Key}"))));
        string list = List(byBundle, VersionOf(assets));
        byBundle[Builtin].Add(Piece.Of("", AssetKind.Data, BundleList, list));
        // Read everything before writing the first file: much of it comes from the bundles being replaced.
        (string File, BundleWriter Content)[] changed =
            [.. byBundle.Where(row => cache.ListOf(FileOf(row.Key)) != Piece.List(row.Value)).Select(row => (FileOf(row.Key), Pack(row.Value)))];
        cache.Dispose();
        string published = Path.Combine(bundles, $"{BundleList}.json");
        // If this build is interrupted, the next one must write the list again.
        if (changed.Length > 0) File.Delete(published);
        Parallel.ForEach(changed, bundle => bundle.Content.Save(Path.Combine(bundles, bundle.File)));
        Rebuilt.AddRange(changed.Select(bundle => bundle.File));
        if (!File.Exists(published)) Publish(list, published);
        string[] used = [published, .. byBundle.Keys.Select(bundle => Path.Combine(bundles, FileOf(bundle)))];
        foreach (string old in Directory.GetFiles(bundles).Except(used)) File.Delete(old);
        cache.Clear();
    }

    /// <summary>Writes the list for games that download these bundles. It also has the hash of each file, which a list inside a bundle can't contain.</summary>
    void Publish(string list, string file)
    {
        JsonNode all = JsonNode.Parse(list)!;
        foreach ((string name, JsonNode? bundle) in all["BundleInfoList"]!.AsObject())
        {
            using FileStream content = File.OpenRead(Path.Combine(bundles, name));
            bundle!["fileHash"] = Convert.ToHexStringLower(SHA256.HashData(content));
        }
        File.WriteAllText(file + ".half", all.ToJsonString());
        File.Move(file + ".half", file, overwrite: true);
    }

    /// <summary>The version of the game that the bundles are made for.</summary>
    static string VersionOf(AssetIndex assets) => assets.Find(AssetKind.Data, "gameconfig") is { } settings
        ? (string?)JsonNode.Parse(settings.Data(), documentOptions: TextContent.Json)?["VersionName"] ?? "" : "";

    static BundleWriter Pack(List<Piece> pieces)
    {
        var to = new BundleWriter();
        foreach (Piece piece in pieces) to.Add(piece.Kind, piece.Names, piece.Data());
        to.Add(AssetKind.Data, UnitCache.ListName, Encoding.UTF8.GetBytes(Piece.List(pieces)));
        return to;
    }

    static string FileOf(string bundle) => bundle == Manifest ? bundle : $"{bundle}.ab";

    static string KeyOf(IEnumerable<Piece> pieces) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Bundle.Mark}\n{Piece.List(pieces)}")).AsSpan(0, 16));

    static string List(Dictionary<string, List<Piece>> bundles, string version) => JsonSerializer.Serialize(new
    {
        AppVersion = version,
        BundleInfoList = bundles.ToDictionary(row => FileOf(row.Key),
            row => new
            {
                bundleName = FileOf(row.Key),
                bundleHash128 = KeyOf(row.Value),
                size = MathF.Round(row.Value.Sum(piece => (float)piece.Length) / 1_000_000, 2),
            }),
    });
}
