using Engine;

namespace ContentBuilder;

/// <summary>Reads all templates, expands the parts they use, and checks that everything they name exists.</summary>
sealed class TemplateContent(string root, AssetIndex assets, BundlePlan plan, TextContent texts, Problems problems)
{
    readonly Dictionary<string, Element> written = [];
    readonly Dictionary<string, HashSet<string>> bundleNeeds = [];

    /// <summary>All templates after expansion, for checking the classes that bind to them.</summary>
    public Dictionary<string, Element> Ready { get; } = [];

    /// <summary>The other bundles that each bundle depends on.</summary>
    public IReadOnlyDictionary<string, HashSet<string>> BundleNeeds => bundleNeeds;

    public void Read()
    {
        var places = new Dictionary<string, string>();
        bool areAllRead = true;
        foreach (string file in ContentFiles.Find(Path.Combine(root, "templates"), "*.xml"))
        {
            areAllRead &= problems.Try(() =>
            {
                foreach (Element template in Element.ParseAll(File.ReadAllText(file), file))
                {
                    string name = template.Name ?? throw template.Error("a template needs a name");
                    if (!written.TryAdd(name, template)) throw template.Error($"template '{name}' is already defined in {written[name].File}");
                    places[name] = Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/');
                }
            });
        }
        foreach (Piece piece in assets.Pieces.Where(piece => piece.Kind is AssetKind.Particles or AssetKind.Figure))
            foreach (string name in piece.Names.Where(name => !written.ContainsKey(name))) AddObjectTemplate(name, piece, places);
        // Templates can't be expanded without those that they use.
        if (!areAllRead) return;
        foreach ((string name, Element template) in written) problems.Try(() => Add(name, template, places[name]));
        foreach ((Template.Reference reference, string place) in texts.References) Check(reference, plan.Of(place));
    }

    /// <summary>Adds a template for an effect or a figure, so that the game can create it by name like any other object.</summary>
    void AddObjectTemplate(string name, Piece piece, Dictionary<string, string> places)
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
        assets.Add(Piece.Of(place, AssetKind.Template, [name], data.ToArray()));
        foreach (Template.Reference reference in made.References) Check(reference, plan.Of(place));
        CheckMotions(ready);
        CheckClasses(ready);
    }

    void Check(Template.Reference reference, string bundle)
    {
        (string what, string name, Element.Attribute place) = reference;
        switch (what)
        {
            case "text":
                if (!texts.Words.Contains(name)) ReportMissing("text", "");
                break;
            case "style":
                if (TextStyles.Find(name) is null) ReportMissing("style", "");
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
            if (assets.BundleOf(kind, name) is not { } other) ReportMissing(what, assets.Suggest(kind, name));
            else if (other != bundle) AddDependency(bundle, other, reference);
        }

        void ReportMissing(string kind, string hint) => problems.ReportMissing(kind, name, place.File, place.Line, hint);
    }

    /// <summary>Records that a bundle depends on another. Bundles that depend on each other could never be loaded.</summary>
    void AddDependency(string bundle, string other, Template.Reference reference)
    {
        if (!plan.MayUse(bundle, other))
            problems.Add(reference.Place.File, reference.Place.Line,
                $"{reference.What} '{reference.Name}' is in bundle '{other}', which '{bundle}' may not use: move it, or change the order in bundles.txt");
        if (!bundleNeeds.TryGetValue(bundle, out HashSet<string>? needs)) bundleNeeds[bundle] = needs = [];
        needs.Add(other);
    }

    /// <summary>Checks that the game's components find their nodes below the element that adds them.</summary>
    void CheckClasses(Element element)
    {
        // A class with the template's name is checked in its source code.
        foreach (Type type in Elements.Of(element).Where(type => type.Name != element.Name))
            foreach ((string path, Type part) in NodeBinder.Needs(type))
                if (Find(element, path) is not { } found)
                    problems.ReportMissing("node", $"{element.Name}/{path}", element.File, element.Line, $", which {type.Name} needs");
                else if (part != typeof(Node) && !Elements.Of(found).Exists(part.IsAssignableFrom))
                    problems.ReportMissing(part.Name, $"{element.Name}/{path}", element.File, element.Line, $", which {type.Name} needs");
        foreach (Element child in element.Children) CheckClasses(child);
    }

    /// <summary>Finds motions without a target: a screen would wait for them forever, or a part would stay in the wrong place.</summary>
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

    /// <summary>Finds the element at a path of names in the same way as the game.</summary>
    public static Element? Find(Element from, string path)
    {
        Element? found = from;
        foreach (string name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            found = found?.Children.Find(child => (child.Name ?? child.Kind).Trim() == name.Trim());
        return found;
    }
}
