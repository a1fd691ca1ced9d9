using Engine;

namespace ContentBuilder;

/// <summary>Reads all templates, puts parts in their places and checks that everything they name exists.</summary>
sealed class TemplateContent(string root, Shelf shelf, BundlePlan plan, TextContent texts, Problems problems)
{
    readonly Dictionary<string, Element> written = [];
    readonly Dictionary<string, HashSet<string>> bundleNeeds = [];

    /// <summary>Every template as it is created, for checking the classes that bind to it.</summary>
    public Dictionary<string, Element> Ready { get; } = [];

    /// <summary>Which other bundles each bundle needs.</summary>
    public IReadOnlyDictionary<string, HashSet<string>> BundleNeeds => bundleNeeds;

    public void Read()
    {
        string folder = Path.Combine(root, "templates");
        var places = new Dictionary<string, string>();
        string[] files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.xml", SearchOption.AllDirectories) : [];
        foreach (string file in files.Order(StringComparer.Ordinal))
        {
            problems.Try(() =>
            {
                foreach (Element template in Element.ParseAll(File.ReadAllText(file), file))
                {
                    string name = template.Name ?? throw template.Error("a template needs a name");
                    if (!written.TryAdd(name, template)) throw template.Error($"there is a template '{name}' already, in {written[name].File}");
                    places[name] = Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/');
                }
            }, "template");
        }
        foreach (Piece piece in shelf.Pieces.Where(piece => piece.Kind is AssetKind.Particles or AssetKind.Figure))
            foreach (string name in piece.Names.Where(name => !written.ContainsKey(name))) AddThing(name, piece, places);
        foreach ((string name, Element template) in written) problems.Try(() => Add(name, template, places[name]), "template");
        foreach ((Template.Need need, string place) in texts.Needs) Check(need, plan.Of(place));
    }

    /// <summary>The game creates an effect or a figure like any other thing, by its name.</summary>
    void AddThing(string name, Piece piece, Dictionary<string, string> places)
    {
        string shows = piece.Kind == AssetKind.Figure ? $"""with="Figure" figure="{name}" """ : $"""with="Particles" effect="{name}" play="true" """;
        written[name] = Element.Parse($"""<Group name="{name}" {shows}/>""", piece.Place);
        places[name] = piece.Place;
    }

    void Add(string name, Element template, string place)
    {
        Element ready = template.Expand(written.GetValueOrDefault);
        Ready[name] = ready;
        var made = new Template(name, ready);
        using var data = new MemoryStream();
        using (var to = new BinaryWriter(data)) ready.Write(to);
        shelf.Add(Piece.Of(place, AssetKind.Template, [name], data.ToArray()));
        foreach (Template.Need need in made.Needs) Check(need, plan.Of(place));
        CheckMotions(ready);
        CheckClasses(ready);
    }

    void Check(Template.Need need, string bundle)
    {
        (string what, string name, Element.Attribute place) = need;
        switch (what)
        {
            case "text":
                if (!texts.Words.Contains(name)) Miss("text", "");
                break;
            case "style":
                if (TextStyles.Find(name) is null) Miss("style", "");
                break;
            case "sound": CheckAsset(AssetKind.Sound); break;
            case "motion":
                (string set, string motion) = (name[..name.IndexOf('/')], name[(name.IndexOf('/') + 1)..]);
                if (texts.Motions.TryGetValue(set, out MotionSet? motions) && !motions.Motions.ContainsKey(motion))
                    problems.Add(place.File, place.Line, $"'{set}' has no motion '{motion}' (it has {string.Join(", ", motions.Motions.Keys)})");
                break;
            default: CheckAsset(Enum.Parse<AssetKind>(what, ignoreCase: true)); break;
        }

        void CheckAsset(AssetKind kind)
        {
            if (shelf.BundleOf(kind, name) is not { } other) Miss(what, shelf.Near(kind, name));
            else if (other != bundle) Lean(bundle, other, need);
        }

        void Miss(string kind, string hint) => problems.Miss(kind, name, place.File, place.Line, hint);
    }

    /// <summary>Notes that a bundle needs another. Two that need each other could never be opened.</summary>
    void Lean(string bundle, string other, Template.Need need)
    {
        if (!plan.MayUse(bundle, other))
            problems.Add(need.Place.File, need.Place.Line,
                $"{need.What} '{need.Name}' is in bundle '{other}', which '{bundle}' may not use: move it, or change the order in bundles.txt");
        if (!bundleNeeds.TryGetValue(bundle, out HashSet<string>? needs)) bundleNeeds[bundle] = needs = [];
        needs.Add(other);
    }

    /// <summary>Components of the game find their nodes below the element that adds them.</summary>
    void CheckClasses(Element element)
    {
        // A class of the same name is checked where it is written.
        foreach (Type type in Elements.Of(element).Where(type => type.Name != element.Name))
            foreach ((string path, Type part) in NodeBinder.Needs(type))
                if (Find(element, path) is not { } found)
                    problems.Miss("node", $"{element.Name}/{path}", element.File, element.Line, $", which {type.Name} needs");
                else if (part != typeof(Node) && !Elements.Of(found).Exists(part.IsAssignableFrom))
                    problems.Miss(part.Name, $"{element.Name}/{path}", element.File, element.Line, $", which {type.Name} needs");
        foreach (Element child in element.Children) CheckClasses(child);
    }

    /// <summary>A motion that moves nothing is a screen that waits for ever, or a part that stays where it should not.</summary>
    void CheckMotions(Element element)
    {
        if (element["motions"] is { } name && texts.Motions.TryGetValue(name, out MotionSet? set))
        {
            foreach (Motion motion in set.Motions.Values)
                foreach (string path in motion.Tracks.Select(track => track.Path).Distinct())
                    if (Find(element, path) is null) problems.Add(element.Attributes["motions"].File, element.Attributes["motions"].Line,
                        $"motion '{motion.Name}' of '{name}' moves '{path}', which is not below '{element.Name}'");
        }
        foreach (Element child in element.Children) CheckMotions(child);
    }

    /// <summary>The element at a path of names, as the game will find it.</summary>
    public static Element? Find(Element from, string path)
    {
        Element? found = from;
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            found = found?.Children.Find(child => (child.Name ?? child.Kind).Trim() == name.Trim());
        return found;
    }
}
