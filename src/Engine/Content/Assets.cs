namespace Engine;

/// <summary>The open bundles of a world: finds what has a name, wherever it stands.</summary>
public sealed class Assets
{
    // Replaced as a whole, because workers look through it too.
    Bundle[] open = [];
    MotionReader? presets;
    Dictionary<string, string>? texts;

    internal Assets()
    {
        FindText = key => (texts ??= ReadTexts("en")).GetValueOrDefault(key);
        ShowText = (label, key) => label.Text = FindText(key) ?? key;
    }

    public IReadOnlyList<Bundle> Open => open;

    /// <summary>Finds the words for a key.</summary>
    public Func<string, string?> FindText { get; set; }

    /// <summary>Shows the words for a key that markup names. The game may put its own languages in place of the texts of the content.</summary>
    public Action<Label, string> ShowText { get; set; }

    /// <summary>Ready-made motions that all others may use, from the set "presets".</summary>
    internal MotionReader? Presets => presets ??= ReadPresets();

    /// <summary>Makes the assets of a bundle known. One that came later goes before those that were there.</summary>
    public Bundle Add(Bundle bundle)
    {
        open = [bundle, .. open];
        texts = null;
        if (bundle.Load<DataAsset>("styles") is { } styles) TextStyles.Load(styles.Text, styles.Name);
        return bundle;
    }

    /// <summary>Opens all bundles of a folder, for tools and tests.</summary>
    public void OpenAll(string folder)
    {
        foreach (string file in Directory.GetFiles(folder, "*.ab").Order(StringComparer.Ordinal))
            if (!Array.Exists(open, bundle => bundle.Path == file)) Add(Bundle.Open(file));
    }

    /// <summary>The asset of a class and a name in any open bundle, or none.</summary>
    public T? Find<T>(string name) where T : class => (T?)Find(typeof(T), name);

    public object? Find(Type type, string name)
    {
        foreach (Bundle bundle in open)
            if (bundle.Load(type, name) is { } asset) return asset;
        return null;
    }

    /// <summary>Creates a template's nodes under a parent. Says so and gives none where there is no such template.</summary>
    public Node? Create(string template, Node? parent = null)
    {
        if (Find<Template>(template) is { } found) return found.Create(parent);
        Log.Error($"There is no template '{template}' in an open bundle");
        return null;
    }

    /// <summary>Gives back all memory that nobody uses. The game stands still for some milliseconds: call it when nobody sees that.</summary>
    public void FreeUnused()
    {
        foreach (Bundle bundle in open) bundle.ForgetPrepared();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    internal void Prepare(Type type, string name) => Array.Find(open, bundle => bundle.Has(type, name))?.Prepare(type, name);

    internal void Remove(Bundle bundle) => open = Array.FindAll(open, other => other != bundle);

    MotionReader? ReadPresets()
    {
        if (Array.Find(open, bundle => bundle.Has(typeof(DataAsset), "presets")) is not { } bundle) return null;
        var reader = new MotionReader();
        reader.Read(bundle.Load<DataAsset>("presets")!.Text, "presets");
        return reader;
    }

    Dictionary<string, string> ReadTexts(string language)
    {
        var found = new Dictionary<string, string>();
        foreach (Bundle bundle in open)
            if (bundle.Load<DataAsset>($"texts_{language}") is { } data)
                foreach ((string key, string words, _) in TextFile.Read(data.Text, data.Name)) found.TryAdd(key, words);
        return found;
    }
}
