namespace Engine;

/// <summary>Which bundles there are and which others each needs. One line a bundle: its name, then what it needs directly.</summary>
public sealed class BundleManifest
{
    readonly Dictionary<string, string[]> direct = [];

    public BundleManifest(string text)
    {
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] names = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            direct[names[0]] = names[1..];
        }
    }

    public IReadOnlyCollection<string> Bundles => direct.Keys;

    /// <summary>What a bundle itself needs.</summary>
    public string[] DirectDependencies(string bundle) => direct.GetValueOrDefault(bundle, []);

    /// <summary>What it needs, and what those need.</summary>
    public string[] AllDependencies(string bundle)
    {
        var all = new List<string>();
        Add(bundle);
        return [.. all];

        void Add(string name)
        {
            foreach (string needed in DirectDependencies(name))
            {
                if (all.Contains(needed)) continue;
                all.Add(needed);
                Add(needed);
            }
        }
    }
}
