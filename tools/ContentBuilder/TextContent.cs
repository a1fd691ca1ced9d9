using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using ContentBuilder.Art;
using Engine;
using Levels.Check;
using Levels.Play;
using Levels.Text;

namespace ContentBuilder;

/// <summary>Reads the content that is stored as text: motions, figures, effects, texts, styles, levels and data.</summary>
sealed class TextContent(string root, AssetIndex assets, Problems problems)
{
    const string Presets = "presets", English = "en";

    /// <summary>The JSON extensions that the game accepts.</summary>
    public static readonly JsonDocumentOptions Json = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    bool hasTuning = true;

    /// <summary>All motion sets and figures by name, for checking the code and templates that play them.</summary>
    public Dictionary<string, MotionSet> Motions { get; } = [];

    /// <summary>All keys that have an English text.</summary>
    public HashSet<string> Words { get; } = [];

    /// <summary>All texts by language and key.</summary>
    public Dictionary<string, Dictionary<string, string>> Languages { get; } = [];

    /// <summary>All levels by file name.</summary>
    public Dictionary<string, LevelInfo> Levels { get; } = [];

    /// <summary>The sprites that motions, figures and effects use, with the content path of the file that names them.</summary>
    public List<(Template.Reference Reference, string Place)> References { get; } = [];

    public void Read()
    {
        var presets = new MotionReader();
        ReadPresets(presets);
        foreach (string file in Files("motions", "*.motions")) problems.Try(() => AddMotions(file, File.ReadAllText(file), Place(file), presets));
        foreach (Piece figure in assets.Pieces.Where(piece => piece.Names[0].EndsWith(".figure", StringComparison.Ordinal)).ToList())
            problems.Try(() => AddDrawnFigure(figure, presets));
        foreach (string file in Files("figures", "*.motions"))
            if (!assets.Has(AssetKind.Data, ArtUnits.FigureText(Path.GetFileNameWithoutExtension(file))))
                problems.Try(() => AddMotions(file, File.ReadAllText(file), Place(file), presets));
        foreach (string file in Files("particles", "*.fx")) problems.Try(() => AddEffects(file));
        foreach (string file in Files("texts", "*.txt").OrderByDescending(file => Path.GetFileNameWithoutExtension(file) == English))
            problems.Try(() => AddWords(file));
        foreach (string file in Files("data", "*"))
        {
            if (Path.GetExtension(file) == ".json") problems.Try(() => CheckJson(file));
            AddData(file, Path.GetFileNameWithoutExtension(file));
        }
        foreach (string file in Files("levels", "*.yaml")) problems.Try(() => AddTuning(file));
        foreach (string file in Files("server", "*.json")) problems.Try(() => CheckJson(file));
        string[] levels = Files("levels", "*.level");
        CheckNames(levels);
        foreach (string file in levels) problems.Try(() => AddLevel(file));
        string styles = Path.Combine(root, "styles.txt");
        if (!File.Exists(styles)) return;
        problems.Try(() => TextStyles.Load(File.ReadAllText(styles), styles));
        AddData(styles, "styles");
    }

    /// <summary>Reads the set "presets", whose motions all others may use. It can be spread over several files.</summary>
    void ReadPresets(MotionReader presets)
    {
        var all = new StringBuilder();
        foreach (string file in Files("motions", "*.motions").OrderByDescending(file => Path.GetFileName(file) == "presets.motions"))
        {
            string text = File.ReadAllText(file);
            if (!text.Contains($"set {Presets}", StringComparison.Ordinal)) continue;
            problems.Try(() => presets.Read(text, file));
            all.AppendLine(text);
        }
        assets.Add(Piece.Of("motions", AssetKind.Data, Presets, all.ToString()));
    }

    /// <summary>Adds a figure drawn as SVG, which defines its own parts. Its motions are in a separate file.</summary>
    void AddDrawnFigure(Piece drawn, MotionReader presets)
    {
        string name = Path.GetFileNameWithoutExtension(drawn.Names[0]), text = Encoding.UTF8.GetString(drawn.Data());
        string file = Path.Combine(root, "figures", $"{name}.motions");
        if (!File.Exists(file))
        {
            AddMotions(drawn.Place, text, drawn.Place, presets);
            return;
        }
        // Read the files separately first, so that errors have the line numbers of the motions file.
        var check = new MotionReader(presets);
        check.Read(text, drawn.Place);
        check.Read(File.ReadAllText(file), file);
        AddMotions(file, text + File.ReadAllText(file), drawn.Place, presets);
    }

    void AddMotions(string file, string text, string place, MotionReader presets)
    {
        var reader = new MotionReader(presets);
        reader.Read(text, file);
        byte[] data = Encoding.UTF8.GetBytes(text);
        reader.Sets.Remove(Presets);
        if (reader.Sets.Count > 0) assets.Add(Piece.Of(place, AssetKind.Motions, [.. reader.Sets.Keys], data));
        if (reader.Figures.Count > 0) assets.Add(Piece.Of(place, AssetKind.Figure, [.. reader.Figures.Keys], data));
        foreach ((string name, MotionSet set) in reader.Sets) Motions[name] = set;
        foreach ((string name, FigureData figure) in reader.Figures)
        {
            Motions[name] = figure.Motions;
            foreach (string sprite in figure.Parts.Select(part => part.Sprite).Concat(figure.Skins.Values.SelectMany(skin => skin.Values)))
                NeedSprite(sprite, file, place, text);
        }
        foreach (Motion motion in reader.Sets.Values.Concat(reader.Figures.Values.Select(figure => figure.Motions)).SelectMany(set => set.Motions.Values))
            foreach (string? sprite in motion.Tracks.Where(track => track.Kind == TrackKind.Sprite).SelectMany(track => track.Keys).Select(key => key.Name))
                if (sprite is not null) NeedSprite(sprite, file, place, text);
    }

    void AddEffects(string file)
    {
        string text = File.ReadAllText(file), place = Place(file);
        var effects = new Dictionary<string, Effect>();
        EffectReader.Read(text, file, effects);
        assets.Add(Piece.Of(place, AssetKind.Particles, [.. effects.Keys], Encoding.UTF8.GetBytes(text)));
        foreach (string sprite in effects.Values.SelectMany(effect => effect.Emitters).SelectMany(emitter => emitter.Sprites))
            NeedSprite(sprite, file, place, text);
    }

    /// <summary>Reads the texts of a language. Keys without an English text are reported; missing translations fall back to English.</summary>
    void AddWords(string file)
    {
        string language = Path.GetFileNameWithoutExtension(file), text = File.ReadAllText(file);
        var words = new Dictionary<string, string>();
        foreach ((string key, string said, int line) in TextFile.Read(text, file))
        {
            if (!words.TryAdd(key, said)) throw new ContentException(file, line, $"duplicate key '{key}'");
            if (Languages.ContainsKey(English) && !Words.Contains(key)) problems.Add(file, line, $"there is no English text '{key}'", isWarning: true);
        }
        Languages[language] = words;
        if (language != English) return;
        Words.UnionWith(words.Keys);
        assets.Add(Piece.Of(Place(file), AssetKind.Data, $"texts_{language}", text));
    }

    /// <summary>Adds the tuning of the rules, which the levels are checked with.</summary>
    void AddTuning(string file)
    {
        AddData(file, Path.GetFileNameWithoutExtension(file));
        try
        {
            ShippedTuning.Apply(file);
        }
        catch (InvalidDataException error)
        {
            hasTuning = false;
            throw new ContentException(file, 1, error.Message);
        }
    }

    /// <summary>
    /// Reports levels that the game would never reach, because it counts from Level_1 to the first missing number.
    /// Names without a number only cause a warning: copies and drafts hide no other level.
    /// </summary>
    void CheckNames(string[] files)
    {
        string[] names = [.. files.Select(file => Path.GetFileNameWithoutExtension(file))];
        string[] reached = [.. Enumerable.Range(1, files.Length).Select(number => $"Level_{number}")];
        foreach ((string name, string free) in names.Except(reached).Zip(reached.Except(names)))
        {
            problems.Add(files[Array.IndexOf(names, name)], 1, $"rename this file to {free}.level: levels are numbered without gaps",
                isWarning: !int.TryParse(name.AsSpan(name.LastIndexOf('_') + 1), out _));
        }
    }

    void AddLevel(string file)
    {
        try
        {
            string name = Path.GetFileNameWithoutExtension(file);
            LevelInfo level = Levels[name] = LevelText.Read(file, File.ReadAllText(file));
            // Without valid tuning, boards would seem to have faults.
            List<LevelTextException> faults = hasTuning ? LevelCheck.FindBoardFaults(level) : [];
            foreach (LevelTextException fault in faults) problems.Add(fault.File, fault.Line, fault.What, fault.IsWarning);
            assets.Add(Piece.Of(Place(file), AssetKind.Data, name, level.Json));
        }
        catch (LevelTextException error)
        {
            throw new ContentException(error.File, error.Line, error.What);
        }
    }

    static void CheckJson(string file)
    {
        try
        {
            JsonNode? content = JsonNode.Parse(File.ReadAllText(file), documentOptions: Json);
            if (Path.GetFileName(file) == "gameconfig.json") CheckUpdates(file, content!);
        }
        catch (JsonException error)
        {
            throw new ContentException(file, (int)(error.LineNumber ?? 0) + 1, error.Message);
        }
    }

    /// <summary>Rejects games that can require an update but don't know where to get it: their players would be locked out.</summary>
    static void CheckUpdates(string file, JsonNode settings)
    {
        const string Check = "EnableUpdateCheck";
        if ((bool?)settings[Check] != true || $"{settings["StoreUrl"]}".StartsWith("http", StringComparison.Ordinal)) return;
        throw new ContentException(file, LineOf(Check, File.ReadAllText(file)),
            $"{Check} needs a StoreUrl, the address of the page where players get the update");
    }

    void AddData(string file, string name) => assets.Add(Piece.Of(Place(file), AssetKind.Data, [name], File.ReadAllBytes(file)));

    void NeedSprite(string name, string file, string place, string text)
    {
        References.Add((new Template.Reference("sprite", name, new Element.Attribute(name, file, LineOf(name, text))), place));
    }

    /// <summary>The number of the first line that contains a name, or 1 if there is none.</summary>
    static int LineOf(string name, string text) => text.AsSpan(0, Math.Max(text.IndexOf(name, StringComparison.Ordinal), 0)).Count('\n') + 1;

    string[] Files(string folder, string pattern) => ContentFiles.Find(Path.Combine(root, folder), pattern);

    /// <summary>Returns the path of a file within the content, without its extension.</summary>
    string Place(string file) => Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/');
}
