namespace Engine;

/// <summary>The open bundles of a world. Finds assets by name in all of them.</summary>
public sealed class Assets
{
    // Always replaced as a whole, never modified, because worker threads read it too.
    Bundle[] open = [];
    MotionReader? presets;
    Dictionary<string, string>? texts;

    internal Assets()
    {
        FindText = key => (texts ??= ReadTexts("en")).GetValueOrDefault(key);
        ShowText = (label, key) => label.Text = FindText(key) ?? key;
    }

    public IReadOnlyList<Bundle> Open => open;

    /// <summary>Finds the text for a key.</summary>
    public Func<string, string?> FindText { get; set; }

    /// <summary>Shows the text for a key from markup. The game can replace this to use its own languages instead of the texts in the content.</summary>
    public Action<Label, string> ShowText { get; set; }

    /// <summary>Ready-made motions that any motion set may use, read from the asset "presets".</summary>
    internal MotionReader? Presets => presets ??= ReadPresets();

    /// <summary>Makes the assets of a bundle available. Bundles added later take precedence.</summary>
    public Bundle Add(Bundle bundle)
    {
        open = [bundle, .. open];
        texts = null;
        if (bundle.Load<DataAsset>("styles") is { } styles) TextStyles.Load(styles.Text, styles.Name);
        return bundle;
    }

    /// <summary>Opens all bundles in a folder, for tools and tests.</summary>
    public void OpenAll(string folder)
    {
        foreach (string file in Directory.GetFiles(folder, "*.ab").Order(StringComparer.Ordinal))
            if (!Array.Exists(open, bundle => bundle.Path == file)) Add(Bundle.Open(file));
    }

    /// <summary>Finds an asset by class and name in the open bundles, or returns null.</summary>
    public T? Find<T>(string name) where T : class => (T?)Find(typeof(T), name);

    public object? Find(Type type, string name)
    {
        foreach (Bundle bundle in open)
            if (bundle.Load(type, name) is { } asset) return asset;
        return null;
    }

    /// <summary>Creates a template's nodes under a parent. Logs an error and returns null if there is no such template.</summary>
    public Node? Create(string template, Node? parent = null)
    {
        if (Find<Template>(template) is { } found) return found.Create(parent);
        Log.Error($"No open bundle contains the template '{template}'");
        return null;
    }

    internal void ForgetPrepared()
    {
        foreach (Bundle bundle in open) bundle.ForgetPrepared();
    }

    internal void Prepare(Type type, string name) => Array.Find(open, bundle => bundle.Has(type, name))?.Prepare(type, name);

    internal void Remove(Bundle bundle)
    {
        // A worker may close bundles that were never added here.
        if (Array.IndexOf(open, bundle) >= 0) open = Array.FindAll(open, other => other != bundle);
    }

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
